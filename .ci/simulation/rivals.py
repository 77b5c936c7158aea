"""How many stars the backend's players win. Must calculate the same as src/Backend/Leaderboards/Competitor.cs."""
MASK = 0xffffffff
PLACES = 200
_totals = {}

# The stars of one player on one day, as an example. A test of the backend and .ci/purse both check their results against it.
KNOWN = [(0, 2700.25, 96), (57, 2800.5, 8), (121, 2555.75, 36), (198, 3000.5, 53)]


def mix(seed, salt):
    n = (seed * 0x9E3779B1 + salt * 0x85EBCA77 + 0xC2B2AE3D) & MASK
    n = ((n ^ (n >> 15)) * 0x2C1B3C6D) & MASK
    n = ((n ^ (n >> 12)) * 0x297A2D39) & MASK
    return n ^ (n >> 15)


def stars(place, now):
    """Returns the player at this place on this day (counted from 2020), and the number of stars."""
    career = 20 + mix(place, 1) % 130
    played = max(now + mix(place, 2) % 24 / 24, 0) + mix(place, 3) % career
    seed, day = mix(place, 4 + int(played / career)), int(played % career)
    awake = min(max((played % 1 * 24 - 8) / 15, 0), 1)
    pace = 1.5 * (26 / 1.5) ** (mix(seed, 7) % 1000 / 999)

    def mood(of_day):
        luck = mix(seed, 100 + of_day)
        return 0 if luck % 6 == 0 else 0.3 + luck // 6 % 140 / 100

    totals = _totals.setdefault(seed, [0.0])
    while len(totals) <= day:
        totals.append(totals[-1] + pace * mood(len(totals) - 1))
    return seed, int(totals[day] + pace * mood(day) * awake)


def check():
    if any(stars(place, day)[1] != known for place, day, known in KNOWN):
        raise SystemExit('purse: .ci/simulation/rivals.py reckons otherwise than it says under KNOWN')


class Rival:
    def __init__(self, place, start):
        self.place, self.start = place, start
        self.seed, self.before = stars(place, start)

    def won(self, now):
        return 0 if now <= self.start else stars(self.place, now)[1] - self.before


def meet(rng, count, start, end):
    """Only counts players who stay until the end."""
    places = list(range(PLACES))
    rng.shuffle(places)
    found = []
    for place in places:
        rival = Rival(place, start)
        rng.randrange(100)
        if stars(place, end)[0] == rival.seed:
            found.append(rival)
        if len(found) == count:
            break
    return found
