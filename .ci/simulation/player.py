"""A player who never pays money: plays, loses, uses boosters, and joins every event."""
import datetime
import math
from collections import Counter, defaultdict
import events
from album import Album
from content import PRE_BOOSTERS, prizes

# Assumptions about players, which no content file has
EATEN = 0.8           # of the coins and packs on a board
NEARLY = 0.5          # of lost levels, one thing or a few seconds are missing
SAVED = 0.8           # of those, playing on wins
BOOSTERS = {'compass': 'superUndoPrice', 'freeze': 'shufflePrice', 'shrink': 'undoPrice', 'magnet': 'magnetPrice'}
COINS_ON_BOARDS, PACKS_ON_BOARDS = ([0, 4, 6, 11], [5, 3, 2, 1]), ([None, 'silver'], [11, 1])     # src/Backend/Topics/BoardRewards.cs

FIRST_DAY, EPOCH = datetime.date(2020, 1, 1), (datetime.date(2020, 1, 1) - datetime.date(1970, 1, 1)).days
BEGINS = (datetime.date(2027, 1, 1) - FIRST_DAY).days


def days(text):
    """Of "7.12:00:00"."""
    whole, hours = text.split('.') if text else ('0', '00')
    return int(whole) + int(hours.split(':')[0]) / 24


class Player:
    def __init__(self, content, rng, skill, levels_a_day=8, videos=0, builds=True):
        self.content, self.rng, self.skill, self.levels_a_day, self.videos, self.builds = content, rng, skill, levels_a_day, videos, builds
        self.economy, self.game = content.section('economy'), content['configuration/game']
        self.levels, self.first_repeated = content['levels/catalogue']['levelData'], content['levels/catalogue']['firstRepeated']
        self.coins = self.economy['LevelBasedEconomyDataModel']['initialCoinCount']
        self.level, self.masters_round, self.stage, self.logins, self.islands = 0, None, 0, 0, 0
        self.endless_lives_until, self.streak, self.puzzles = 0, 0, Counter()
        self.income, self.spent, self.used = defaultdict(Counter), Counter(), Counter()
        self.losses = self.played_on = self.waits = 0
        self.evenings, self.first_days = [], None
        self.memories, self.kept = {}, {}
        self.begins = BEGINS + rng.randrange(280)
        self.now = self.begins
        defaults = content['configuration/toggles']['gameplayDefaults']
        self.bag = Counter({kind: int(defaults[f'booster_{name}_initial_inventory'])
                            for kind, name in (('freeze', 'timefreeze'), ('compass', 'compass'), ('magnet', 'magnet'), ('shrink', 'sizeincrease'))})
        self.bag.update({kind: int(defaults[f'prebooster_{"xpextra" if kind == "xp" else kind}_initial_inventory']) for kind in PRE_BOOSTERS.values()})

    # The purse

    def get(self, source, won):
        for kind, amount in won:
            self.income[source][kind] += amount
            if kind == 'coins':
                self.coins += amount
            elif kind == 'life minutes':
                self.endless_lives_until = max(self.endless_lives_until, self.now) + amount / 1440
            elif kind.startswith('pack '):
                self.open_pack(kind[5:])
            else:
                self.bag[kind] += amount

    def pay(self, purpose, price, keeps=0):
        if self.coins - price < keeps:
            return False
        self.coins -= price
        self.spent[purpose] += price
        return True

    def buy(self, name):
        """Buys what an event needs. Keeps enough coins to play on twice."""
        offer = self.content.event(name)['data']['offers'][0]
        return prizes(offer['rewardsV2'])[0][1] if self.pay(name, offer['payment']['price'], keeps=self.playing_on[0]['cost'] * 2) else 0

    @property
    def riches(self):
        """Players with more coins spend more."""
        return max(self.coins / 500, 1)

    @property
    def playing_on(self):
        return self.economy['LevelBasedEconomyDataModel']['playOnOutOfTime']

    @property
    def prices(self):
        if self.masters_round is not None:
            return self.content.section('masters')['NelvoMasterEconomyDataModel']['nelvoMasterModel']
        return self.economy['LevelBasedEconomyDataModel']['loopingModelStep']

    def open_pack(self, name):
        if album := self.album():
            self.get('album', album.open(self.rng, name))

    def album(self):
        """Returns this season's, if the player has come that far. Each season begins with some packs."""
        albums = self.content.albums
        if not self.knows(albums[0]):
            return None
        season = int((self.now + EPOCH - days(albums[0]['after'])) // days(albums[0]['every']))
        event = next(album for album in albums if season % album['turns'] == album['turn'])
        is_new = ('album', season) not in self.memories
        album = self.memory('album', season, lambda: Album(event))
        if is_new:
            for pack in event['data']['config']['seasonStartPacks']:
                self.get('album', album.open(self.rng, pack['name'].lower()))
        return album

    # Events

    def knows(self, plan):
        return self.level >= plan.get('fromLevel', 0) and self.now - self.begins >= plan.get('fromDay', 1) - 1

    def memory(self, name, began, make):
        if (name, began) not in self.memories:
            self.memories[name, began] = make()
        return self.memories[name, began]

    def running(self, name):
        """Returns the event with its beginning and its end, if it runs now."""
        event = self.content.event(name)
        if not self.knows(event):
            return None
        every, lasts, after = days(event['every']), days(event['lasts']), days(event.get('after'))
        since = self.now + EPOCH - after
        began = math.floor(since / every) * every
        return (event, began + after - EPOCH, began + after - EPOCH + lasts) if since - began < lasts else None

    def tell(self, listeners, *what):
        for name, listener in listeners.items():
            if running := self.running(name):
                listener(self, *running, *what)

    def weekly(self, kind):
        """Returns the plan that runs on this day of the week, and when it began."""
        weekday = (int(self.now) + 3) % 7
        for plan in self.content['configuration/weekly'][kind]:
            for times in plan['times']:
                since = (weekday - times['startedDays']) % 7 + self.now % 1
                if since < int(times['duration']) / 24 and self.level >= plan['firstLevelToShow']:
                    return plan, round(self.now - since)
        return None, None

    def of_difficulty(self, rows):
        return rows[0][('regularLevel', 'hardLevel', 'superHardLevel')[self.difficulty]]

    # Levels

    @property
    def difficulty(self):
        marks = self.content.section('levels')['LevelDifficultyConfigDataModel']
        if self.masters_round is not None:
            return 0
        return 1 if self.level in marks['hardProgressList'] else 2 if self.level in marks['superHardProgressList'] else 0

    def use(self, kinds):
        """Returns the booster that the player has most of."""
        have = [kind for kind in kinds if self.bag[kind] > 0]
        if not have:
            return False
        kind = max(have, key=lambda kind: self.bag[kind])
        self.bag[kind] -= 1
        self.used[kind] += 1
        return True

    def buy_booster(self, keeps):
        price = self.prices[BOOSTERS[self.rng.choice(list(BOOSTERS))]]
        return self.pay('boosters', price, keeps=price * keeps)

    def wins(self, attempt):
        chance = self.skill
        if attempt > 1 or self.difficulty > 0 and self.level > 10:
            if self.use(PRE_BOOSTERS.values()):
                chance += 0.3 * (1 - chance)
            if self.use(BOOSTERS) or self.level >= 9 and self.buy_booster(keeps=1 if attempt > 2 else 3):
                chance += 0.4 * (1 - chance)
        if self.rng.random() < chance:
            return True
        if self.level < 2:
            return False
        nearly = self.rng.random() < NEARLY
        if nearly and self.level >= 4 and (self.use(BOOSTERS) or self.buy_booster(keeps=2)) and self.rng.random() < 0.6:
            return True
        # Most players pay the first time. Only rich ones pay a third time, or for a hopeless level.
        for step, keeps in zip(self.playing_on, (0, 1, 3) if nearly else (3, 5, 9)):
            if not self.pay('playing on', step['cost'], keeps=step['cost'] * keeps):
                return False
            self.played_on += 1
            if self.rng.random() < (SAVED if nearly else 0.5):
                return True
        return False

    def win(self):
        earnings = self.game['holeGameplayGameSettings']['LevelEarnings']['Main']
        self.get('levels', [('coins', earnings[('RegularLevelCoins', 'HardLevelCoins', 'SuperHardLevelCoins')[self.difficulty]])])
        self.find_on_board()
        self.tell(events.AFTER_A_WIN)
        self.tell(events.AFTER_EACH_LEVEL, True)
        self.go_on_with_streak()
        self.collect_tiles()
        if self.masters_round is None:
            self.level += 1
            self.reach()
        else:
            self.masters_round += 1

    def find_on_board(self):
        number = self.level
        if self.masters_round is not None:
            number = self.first_repeated + self.masters_round % (len(self.levels) - self.first_repeated)
        if self.levels[number]['uniqTileBoardModels'][0]['isBonusLevel']:
            values = {item['id']: item.get('reward', {}).get('coins', 0) for item in self.content['configuration/items']}
            board = self.content[f'levels/Level_{number + 1}']['board']
            self.get('bonus levels', [('coins', round(EATEN * sum(values.get(item['configurations'][0]['itemId'], 0) for item in board)))])
        elif number >= 10:
            self.get('coins on boards', [('coins', round(self.rng.choices(*COINS_ON_BOARDS)[0] * EATEN))])
            if (pack := self.rng.choices(*PACKS_ON_BOARDS)[0]) and self.rng.random() < EATEN:
                self.get('packs on boards', [(f'pack {pack}', 1)])

    def go_on_with_streak(self):
        plan, began = self.weekly('calendricFortunePathEvents')
        if not plan:
            return
        if self.kept.get('streak') != began:
            self.kept['streak'], self.streak = began, 0
        self.streak += 1
        steps = plan['calendricFortunePathSteps']
        last, before = steps[-1]['streakStep'], steps[-2]['streakStep']
        for step in steps:
            if step['streakStep'] == self.streak:
                self.get('win streak', prizes(step['gifts']))
        if self.streak > last and (self.streak - last) % (last - before) == 0:
            self.get('win streak', prizes(steps[-1]['gifts']))

    def collect_tiles(self):
        plan, began = self.weekly('improvedGae')
        if not plan:
            return
        quest = plan['goldenTileQuest']
        state = self.memory('tiles', began, lambda: {'tiles': 0, 'step': 0})
        on_board = [row for row in quest['gaeItems'] if row['fromLevel'] <= self.level][-1]
        state['tiles'] += sum(item['amount'] for item in on_board['items'])
        steps = quest['goldenTileQuestSteps']
        while state['tiles'] >= (step := steps[state['step'] % len(steps)])['targetGoldenTileCount']:
            state['tiles'] -= step['targetGoldenTileCount']
            state['step'] += 1
            self.get('golden tiles', prizes(step['rewardsV2']))

    def reach(self):
        """Gives the prizes along the way through the levels."""
        chest = self.game['improveLevelChest']
        chests, looping = chest['levelChestRewards'], chest['loopingLastChestCount']
        start, last = chests[-looping - 1]['level'], chests[-1]['level']
        level = self.level if self.level <= last else start + 1 + (self.level - start - 1) % (last - start)
        for each in chests:
            if each['level'] == level:
                self.get('level chest', prizes(each['gifts']))
        if self.level % 15 == 0:
            area = self.level // 15 - 1
            self.get('areas', prizes(self.content['configuration/additional/additionalConfig']['ContentPacksRewards'][area]['Rewards']))
            blocks = list(self.content.section('masters')['NelvoMasterConfigDataModel']['nelvoBlocks'].values())
            self.get('areas', prizes(blocks[area]['collectableReward']['giftList']))
        if self.level == len(self.levels):
            self.masters_round = 0

    # Days

    def day(self, number):
        self.now = self.begins + number + 0.5
        daily = self.economy['DailyLoginRewardDataModelConfig']
        if self.level + 1 >= daily['firstLevelToShow']:
            self.logins += 1
            self.get('daily gift', prizes(daily['giftDataDictionary'][str((self.logins - 1) % 7 + 1)]))
        done = self.visit(number + 0.5, (self.levels_a_day + 1) // 2)
        self.visit(number + 0.83, self.levels_a_day - done)
        if self.level >= self.content.section('calendar')['dailyPuzzle']['DailyQuestUnlockAfter']:
            self.play_puzzle()
        rescue = self.content['configuration/additional/secondaryProgression']
        stages = rescue['SecondaryProgression']['Stages']
        if self.stage < len(stages) and self.knows(rescue) and self.level >= stages[self.stage]['Meta']['MinLevel']:
            self.get('piggy rescue', prizes(stages[self.stage]['Rewards']))
            self.stage += 1
        self.watch_videos()
        self.album()
        self.evenings.append(self.coins)
        if number == 2:
            self.first_days = Counter()
            for won in self.income.values():
                self.first_days.update(won)

    def visit(self, when, levels):
        """Plays until this many levels are won, or no lives are left."""
        self.now, lives, done, attempt = self.begins + when, 5, 0, 1
        while done < levels:
            if lives == 0 and self.endless_lives_until < self.now:
                self.waits += 1
                break
            self.now += 0.0015
            if self.wins(attempt):
                self.win()
                done, attempt = done + 1, 1
            else:
                attempt, self.losses, self.streak = attempt + 1, self.losses + 1, 0
                self.tell(events.AFTER_EACH_LEVEL, False)
                self.tell({'balloonTrip': events.lose_balloon})
                if self.endless_lives_until < self.now:
                    lives -= 1
        return done

    def play_puzzle(self):
        puzzle, date = self.content['configuration/dailyPuzzle'], FIRST_DAY + datetime.timedelta(int(self.now))
        if self.rng.random() >= min(self.skill + 0.15, 0.95):
            return
        month = date.year, date.month
        self.puzzles[month] += 1
        self.get('daily puzzle', prizes(puzzle['rewardsOfEachSeventhDay'] if date.day % 7 == 0 else puzzle['rewards']))
        for mission in puzzle['missions']:
            if mission['days'] == self.puzzles[month]:
                self.get('daily puzzle', prizes(mission['rewardsV2']))

    def watch_videos(self):
        data = self.content['configuration/additional/triggersRv']['data']
        if self.level >= data['settings']['minLevelLobby']:
            for _ in range(min(self.videos, data['lobby'][0]['capLimit'])):
                self.get('videos', prizes(data['lobby'][0]['rewards']))
        if self.videos > 3:
            if self.level >= data['settings']['minLevelWinScreen']:
                self.get('videos', prizes(data['winScreen'][0]['rewards']))
            self.get('videos', [('coins', 10 * self.game['rewardedAdsV2']['placementConfig']['levelWon']['capLimit'])])
