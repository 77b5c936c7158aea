"""Shows how many coins players who never pay have every evening, over 28 days."""
import random
import sys
from collections import Counter
from multiprocessing import Pool
from content import Content
import events
import rivals
from player import BOOSTERS, PRE_BOOSTERS, Player

PLAYERS, DAYS = 96, 28
SHOWN = [1, 2, 3, 4, 5, 7, 10, 14, 17, 21, 24, 28]
RIGHT = 100, 1200

# The players: how many of 100 levels they win at the first attempt
PEOPLE = {
    '80': dict(skill=0.8), '65': dict(skill=0.65), '50': dict(skill=0.5),
    '80, no island': dict(skill=0.8, builds=False), '65, no island': dict(skill=0.65, builds=False), '50, no island': dict(skill=0.5, builds=False),
    '80, 3 levels a day': dict(skill=0.8, levels_a_day=3), '80, all videos': dict(skill=0.8, videos=6),
}
# On how many evenings the purse should be right; whoever watches every video may be richer
MEANT = {**dict.fromkeys(PEOPLE, 0.9), '80, all videos': 0.75}


def play(name):
    players = [Player(Content(), random.Random(seed), **PEOPLE[name]) for seed in range(PLAYERS)]
    for player in players:
        for day in range(DAYS):
            player.day(day)
        player.content, player.economy, player.game, player.levels, player.memories = None, None, None, None, None
    return players


def mean(numbers):
    numbers = list(numbers)
    return sum(numbers) / len(numbers)


def curve(name, players):
    evenings = [coins for player in players for coins in player.evenings[2:]]
    right = mean(RIGHT[0] <= coins <= RIGHT[1] for coins in evenings)
    medians = (sorted(player.evenings[day - 1] for player in players)[PLAYERS // 2] for day in SHOWN)
    print(f'{name:19}', *(f'{coins:5}' for coins in medians), f'{right:7.0%}', *(f'{mean(each):8.1f}' for each in (
        (sum(won['coins'] for won in player.income.values()) for player in players), (sum(player.spent.values()) for player in players),
        (player.played_on for player in players), (player.losses for player in players), (player.waits for player in players), (player.islands for player in players),
        (player.first_days['coins'] for player in players), (sum(player.first_days[kind] for kind in (*BOOSTERS, *PRE_BOOSTERS.values())) for player in players))))
    return right


def sources(players):
    total = Counter()
    for player in players:
        for source, won in player.income.items():
            for kind, amount in won.items():
                total[source, kind] += amount / PLAYERS
    kinds = ['coins', *BOOSTERS, *PRE_BOOSTERS.values(), 'life minutes']
    print(f'\n{"":24}', *(f'{kind:>9}' for kind in kinds))
    for source in sorted({source for source, _ in total}, key=lambda source: -total[source, 'coins']):
        print(f'{source:24}', *(f'{total[source, kind]:9.0f}' for kind in kinds))
    spent = sum((player.spent for player in players), Counter())
    print('spent on ' + ', '.join(f'{purpose} {coins / PLAYERS:.0f}' for purpose, coins in spent.most_common()))


if __name__ == '__main__':
    asked = sys.argv[1:]
    if unknown := set(asked) - set(PEOPLE):
        sys.exit(f'purse: {unknown.pop()!r} is none of {", ".join(map(repr, PEOPLE))}')
    rivals.check()
    print(f'{"evening of day":19}', *(f'{day:5}' for day in SHOWN), '  right', *(f'{title:>8}' for title in ('earned', 'spent', 'play on', 'lost', 'waits', 'islands', '3 days', 'boosters')))
    with Pool() as pool:
        results = dict(zip(PEOPLE, pool.map(play, PEOPLE)))
    rights = {name: curve(name, players) for name, players in results.items()}
    if off := [name for name, right in rights.items() if round(right, 2) < MEANT[name]]:
        print(f'\nright on too few evenings: {"; ".join(off)}')
    for name in asked:
        sources(results[name])
    if missing := events.unknown(Content()):
        print(f'\nnobody has played {", ".join(missing)}: give each a function in .ci/simulation/events.py')
