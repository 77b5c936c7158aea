"""The shipped content. Prizes have one format here, however their file writes them."""
import functools
import json
import pathlib

BOOSTERS = {0: 'compass', 1: 'freeze', 2: 'shrink', 4: 'magnet'}
PRE_BOOSTERS = {1: 'lightning', 2: 'hourglass', 3: 'xp'}
NUMBERS = {'Booster': 0, 'LimitlessLife': 2, 'Coin': 4, 'NewPrebooster': 12, 'VanityTokenCurrency': 14, 'Pack': 17, 'Hammer': 18, 'DynamicCurrency': 19}


class Content(dict):
    """Reads each file when it is first needed."""
    def __missing__(self, name):
        with open(f'content/{name}.json', encoding='utf-8-sig') as file:
            self[name] = json.load(file)
        return self[name]

    def event(self, name):
        return self[f'events/{name}']

    @functools.cached_property
    def events(self):
        return sorted(file.stem for file in pathlib.Path('content/events').glob('*.json'))

    @functools.cached_property
    def albums(self):
        return [event for event in map(self.event, self.events) if event['eventType'] == 'seasonal_album']

    def section(self, name):
        return self[f'configuration/sections/{name}']


def prizes(items):
    """Returns everything in a list of rewards and its chests, as pairs of a kind and an amount."""
    found = []
    for item in items or []:
        if 'giftItems' in item:
            found += prizes(item['giftItems'])
        elif item.get('type') == 'pack':
            found.append((f"pack {item['name'].lower()}", item.get('amount', 1)))
        else:
            found.append(prize(item))
    return found


def prize(item):
    if item.get('type') in ('basic', 'dynamic'):
        kind, which = item['subType'], item['rewardType']
    else:
        kind, which = item['giftType'], item.get('type', 0)
    kind, amount = NUMBERS.get(kind, kind), item['amount']
    if kind == 0:
        return BOOSTERS[which], amount
    if kind == 12:
        return PRE_BOOSTERS[which], amount
    if kind == 17:
        return f'pack {which}', amount
    if kind == 2:
        return 'life minutes', amount / 60
    return {4: 'coins', 14: 'tokens', 18: 'hammers', 19: 'energy'}[kind], amount
