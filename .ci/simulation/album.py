"""Which cards are in a pack. Must draw them in the same way as src/Backend/Rewards/CardPacks.cs."""
from content import prizes

WEIGHTS = [40, 27, 18, 10, 5]
NAMES = {'1': 'bronze', '3': 'silver', '4': 'gold'}


class Album:
    def __init__(self, event):
        self.config, self.rounds, self.round = event['data']['config'], event['rounds'], 1
        self.begin()

    def begin(self):
        self.cards = [(card['id'], card['rarity']) for each in self.config['sets'] for card in each['cards']]
        self.owned, self.paid, self.old_ones = set(), set(), 0

    def open(self, rng, name):
        pack, drawn = self.config['packs'][NAMES.get(name, name)], set()
        known = set(self.owned)
        is_young = len(known) * 2 < len(self.cards)
        for place in range(pack['size']):
            is_rare = any(rarity >= pack['tooltip'] for card, rarity in self.cards if card in drawn)
            self.draw(rng, drawn, must_be_new=place < pack['newCards'] or is_young and not drawn.isdisjoint(known), least=1 if is_rare else pack['tooltip'])
        return self.pay()

    def draw(self, rng, drawn, must_be_new, least):
        left = [card for card in self.cards if card[0] not in drawn]
        new = must_be_new or rng.random() < 0.28 + 0.1 * self.old_ones
        wanted = [card for card in left if (card[0] not in self.owned) == new]
        rare = [card for card in left if card[1] >= least]
        pool = [card for card in rare if card in wanted] or (not must_be_new and rare) or wanted or left
        card = rng.choices(pool, [WEIGHTS[rarity - 1] for _, rarity in pool])[0][0]
        drawn.add(card)
        if card in self.owned:
            self.old_ones += 1
        else:
            self.owned.add(card)
            self.old_ones = 0

    def pay(self):
        won = []
        for each in self.config['sets']:
            if each['id'] not in self.paid and all(card['id'] in self.owned for card in each['cards']):
                self.paid.add(each['id'])
                won += prizes(each['rewards'])
        if len(self.paid) == len(self.config['sets']) and self.round <= self.rounds:
            won += prizes(self.config['grandPrize'])
            self.round += 1
            if self.round <= self.rounds:
                self.begin()
        return won
