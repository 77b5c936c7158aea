"""What each timed event needs from a player, and what it pays. Each event is told of every won level."""
import math
from content import prizes
import rivals

# Assumptions about players, which no content file has
DUG = 0.61            # of a wall's tiles, until its goal is reached: 0.57 for who digs beside the last find, 0.69 for who digs anywhere
GROWN = 1.25          # merges for each seed, with what stands in the garden already
NEAR = 20, 100        # hammers, energy: whoever lacks no more than this for the next prize buys them; who is rich buys more


def island(player, event, began, end):
    data = event['data']
    store, state = data['store'], player.memory('island', began, lambda: {'tokens': data['settings']['initialTokens'], 'built': 0})
    houses = store['products']
    state['tokens'] += player.of_difficulty(data['tokensPerLevel'])

    def build():
        while state['built'] < len(houses) and state['tokens'] >= houses[state['built']]['price']:
            state['tokens'] -= houses[state['built']]['price']
            state['built'] += 1
            if state['built'] % 3 == 0:
                player.get('island', prizes(store['stageRewards'][state['built'] // 3 - 1]))
            if state['built'] == len(houses):
                player.get('island', prizes(store['grandPrize']))
                player.islands += 1

    build()
    while player.builds and state['built'] < len(houses) and (bought := player.buy('islandTokens')):
        state['tokens'] += bought
        build()


def treasure_dig(player, event, began, end):
    config = event['data']['config']
    settings, walls = config['generalSettings'], config['miniGameConfig']['stages']
    state = player.memory('dig', began, lambda: {'hammers': max(settings['initialCurrency'], player.kept.get('hammers', 0)), 'wall': 0})
    state['hammers'] += player.of_difficulty(settings['currencyPerLevel'])
    while state['wall'] < len(walls):
        wall = walls[state['wall']]
        needed = math.ceil(wall['boardWidth'] * wall['boardHeight'] * DUG)
        while 0 < needed - state['hammers'] <= NEAR[0] * player.riches and (bought := player.buy('hammers')):
            state['hammers'] += bought
        if state['hammers'] < needed:
            break
        state['hammers'] -= needed
        player.get('treasure dig', prizes(settings['stages'][state['wall']]['rewards']))
        state['wall'] += 1
    player.kept['hammers'] = state['hammers']


def garden(player, event, began, end):
    config = event['data']['config']
    settings, game = config['generalSettings'], config['miniGameConfig']
    state = player.memory('garden', began, lambda: {'energy': settings['initialCurrency'], 'wish': 0})
    state['energy'] += player.of_difficulty(settings['currencyPerLevel'])
    plants = [plant['itemId'] for plant in game['chains']['garden']]
    wishes = [(2 ** plants.index(wish['items'][0]), prizes(wish.get('rewards'))) for wish in game['orders']['orders'] if wish['items'][0] in plants]

    def lacking():
        return sum(seeds for seeds, _ in wishes[:state['wish'] + 1]) - state['energy'] * GROWN

    while state['wish'] < len(wishes) and 0 < lacking() <= NEAR[1] * player.riches and (bought := player.buy('gardenEnergy')):
        state['energy'] += bought
    while state['wish'] < len(wishes) and lacking() <= 0:
        player.get('garden', wishes[state['wish']][1])
        state['wish'] += 1


def balloon_trip(player, event, began, end):
    missions = event['data']['config']['missions']
    state = trip_of(player, began)
    if state['way'] < missions[-1]['targetPoint']:
        state['way'] += 1
        while state['paid'] < len(missions) and missions[state['paid']]['targetPoint'] <= state['way']:
            player.get('balloon trip', prizes(missions[state['paid']]['rewardsV2']))
            state['paid'] += 1
            state['balloons'] = 3


def trip_of(player, began):
    return player.memory('trip', began, lambda: {'way': 0, 'paid': 0, 'balloons': 3})


def lose_balloon(player, event, began, end):
    state = trip_of(player, began)
    state['balloons'] -= 1
    safe = max([0] + [mission['startPoint'] for mission in event['data']['config']['missions'] if mission['startPoint'] <= state['way']])
    if state['way'] == safe or state['balloons'] <= 0:
        state['way'], state['balloons'] = safe, 3


def earned_offers(name):
    """Some are won in levels, others cost coins."""
    def play(player, event, began, end):
        state = player.memory(name, began, lambda: {'wins': 0, 'has': set()})
        state['wins'] += 1
        for offer in event['data']['offers']:
            if offer['id'] in state['has']:
                continue
            if 'mission' in offer:
                gets = offer['mission']['targetProgress'] <= state['wins']
            else:
                price = offer['payment'].get('price')
                gets = offer['payment'].get('currency') == 'Coins' and player.pay('offers', price, keeps=price)
            if gets:
                state['has'].add(offer['id'])
                player.get(name, prizes(offer['rewardsV2']))
    return play


def market(player, event, began, end):
    state = player.memory('market', began, lambda: {'has': set(), 'points': 0, 'paid': 0})
    for offer in event['data']['offers']:
        if offer['id'] in state['has'] or offer['payment']['type'] == 'Real':
            continue
        price = offer['payment']['price']
        if price == 0 or player.pay('offers', price, keeps=price):
            state['has'].add(offer['id'])
            state['points'] += offer['milestonePoints']
            player.get('market', prizes(offer['rewardsV2']))
    for milestone in event['data']['eventProgressBar']['milestones'][state['paid']:]:
        if state['points'] < milestone['target']:
            break
        state['paid'] += 1
        player.get('market', prizes(milestone['rewards']))


def opening_gifts(player, event, began, end):
    """Takes the offers one after the other, up to the first one that costs money."""
    state, offers = player.memory('gifts', began, lambda: {'next': 0}), event['data']['offers']
    while (payment := offers[state['next']]['payment'])['type'] != 'Real' and (payment['price'] == 0 or player.pay('offers', payment['price'], keeps=20)):
        player.get('opening gifts', prizes(offers[state['next']]['rewardsV2']))
        state['next'] += 1


def season_pass(player, event, began, end):
    """Takes only what is free."""
    state, missions = player.memory('pass', began, lambda: {'shells': 0, 'next': 0}), event['data']['config']['missions']
    state['shells'] += 100
    while state['next'] < len(missions) and missions[state['next']]['targetPoint'] <= state['shells']:
        player.get('season pass, free road', prizes(missions[state['next']].get('freeRewards')))
        state['next'] += 1


def contest(event):
    data = event['data']
    return data['Settings'], data['state']['LeaderboardStateAndConfig']['Data']['roundsConfig']


def beanstalk(player, event, began, end, has_won):
    settings, rounds = contest(event)
    state = player.memory('beanstalk', began, lambda: {'steps': 0, 'is_over': False, 'climbs_from': 0})
    if state['is_over'] or player.now < state['climbs_from'] or player.now >= end - settings['RewardExpirationHours'] / 24:
        return
    if not has_won:
        state.update(steps=0, climbs_from=player.now + settings['CooldownMinutes'] / 1440)
        return
    state['steps'] += 1
    goal = rounds[0]['pointGoal']
    if state['steps'] >= goal:
        state['is_over'] = True
        others = sum(player.rng.randrange(100) < 100 * 0.75 ** goal for _ in range(rounds[0]['LeaderboardSize'] - 1))
        prize = prizes(rounds[0]['winsData'][0]['Rewards'])[0][1]
        player.get('beanstalk', [('coins', max(prize // (others + 1) // 10 * 10, 10))])


def race(player, event, began, end, has_won):
    settings, rounds = contest(event)
    state = player.memory('race', began, lambda: {'round': 0, 'others': None})
    end -= settings['RewardExpirationHours'] / 24
    if player.now >= end:
        return
    plan = rounds[min(state['round'], len(rounds) - 1)]
    lasts = plan['FixedDurationMinutes'] / 1440
    if state['others'] is None:
        state.update(others=rivals.meet(player.rng, plan['LeaderboardSize'] - 1, player.now, min(end, player.now + lasts)), wins=0, since=player.now)
    if player.now > state['since'] + lasts or any(int(other.won(player.now) * settings['RivalPace'] / 2.5) >= plan['pointGoal'] for other in state['others']):
        state['others'] = None
    elif has_won:
        state['wins'] += 1
        if state['wins'] >= plan['pointGoal']:
            player.get('race', prizes(plan['winsData'][0]['Rewards']))
            state.update(round=state['round'] + 1, others=None)


def cup(player, event, began, end, has_won):
    settings, rounds = contest(event)
    state = player.memory('cup', began, lambda: {'round': 0, 'others': None, 'points': 0, 'streak': 0})
    end -= settings['RewardExpirationHours'] / 24
    factors = [mission['pointsMultiplier'] for mission in event['data']['state']['StreakStateAndConfig']['Config']['Missions']]
    plan = rounds[min(state['round'], len(rounds) - 1)]
    if state['others'] is not None and player.now >= (over := min(end, state['since'] + state['lasts'])):
        rank = 1 + sum(int(other.won(over) * settings['RivalPace'] / 5) * 5 > state['points'] for other in state['others'])
        for prize in plan['winsData']:
            if prize['Rank'] == rank:
                player.get('cup', prizes(prize['Rewards']))
        state.update(round=state['round'] + 1, others=None, points=0)
    if player.now >= end:
        return
    if not has_won:
        state['streak'] = 0
        return
    if state['others'] is None:
        state.update(since=player.now, lasts=rounds[min(state['round'], len(rounds) - 1)]['FixedDurationMinutes'] / 1440)
        state['others'] = rivals.meet(player.rng, rounds[0]['LeaderboardSize'] - 1, player.now, min(end, player.now + state['lasts']))
    earned = {row['Value']: row['Earn'] for row in settings['ClientPayTable']['AttemptWin']}
    state['points'] += earned[player.rng.choices([1, 2, 3], [2, 4, 4])[0]] * factors[state['streak']]
    state['streak'] = min(state['streak'] + 1, len(factors) - 1)


AFTER_A_WIN = {
    'sunnyIsland': island,
    'treasureDig': treasure_dig,
    'mergeGarden': garden,
    'balloonTrip': balloon_trip,
    'daysOfAdventure': earned_offers('daysOfAdventure'),
    'twoBaskets': earned_offers('twoBaskets'),
    'summerMarket': market,
    'openingGifts': opening_gifts,
    'treasureCove': season_pass,
}
AFTER_EACH_LEVEL = {'beanstalk': beanstalk, 'meadowDash': race, 'starCup': cup}

# What the player buys for an event, and what only friends bring
OTHERS = {'islandTokens', 'hammers', 'gardenEnergy', 'inviteFriends', 'friendsWeek', 'partners'}


def unknown(content):
    """Lists the events without a function here. Popups pay nothing, and events without "every" only run when started by hand."""
    known = {*AFTER_A_WIN, *AFTER_EACH_LEVEL, *OTHERS}
    return [name for name in content.events if name not in known and 'every' in (event := content.event(name)) and event['eventType'] not in ('genericPopup', 'seasonal_album')]
