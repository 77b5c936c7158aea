"""What players build on the island. Each is made at its place; what moves in the game lies in a layer of its own."""
from math import atan, cos, pi, sin, sqrt, tan, tau
from ground import STONE, WATER, building_site, crown, fruits, height
from shapes import Paint, at, ball, block, disc, gable, lamp, light, matt, onto, plate, post, ring, rod, solid, thing, turned

WOOD, DARK_WOOD, BAMBOO, CREAM, SNOW, RED, GOLD, DOOR, TRUNK = 'C98A4E', '9A6238', 'E8B06A', 'FFF3DC', 'FFF8F0', 'F4445A', 'FFC928', '7D4A2C', 'D0905A'
CANDY = ['FF5C7A', GOLD, '4FB7F5', '63D471', 'A57BF0', 'FF9A3A', 'FF86C0', '3FD0C6']
GLASS = Paint('7FD8FF', 'glass')
UPRIGHT = pi / 2, 0, 0
# Houses stand as in the lobby: the gable to the left, the long side to the right.
TURN = 0, 0, -0.82
PONIES = 24


def porthole(place, frame, out=0.05, sides=20):
    post(0.15, 0.06, GLASS, place @ at(turn=UPRIGHT), sides, edge=0.01)
    ring(0.16, 0.045, frame, place @ at(0, -out, turn=UPRIGHT), 20, 8)


def house(place, width, depth, walls, roof, tiles):
    """With four rows of tiles on each side. Returns the middle of its gable's foot, where the door is, and that of its long wall's."""
    block(width, depth, walls, CREAM, place)
    gable(width, depth, roof, CREAM, place @ at(0, 0, walls - 0.02), 0.02)
    steep = atan(2 * roof / width)

    def above(side, row, thick):
        far = (width / 2 + 0.11) * (1 - row / 4)
        return side * (far + thick * sin(steep)), roof - far * tan(steep) + thick * cos(steep)
    for side in (-1, 1):
        for row in range(4):
            outline = above(side, row, 0), above(side, row, 0.15), above(side, row + 1, 0.08), above(side, row + 1, 0)
            plate(outline[::side], -depth / 2 - 0.14, depth / 2 + 0.14, tiles[row % 2], place @ at(0, 0, walls, turn=UPRIGHT), 0.015)
    rod((0, -depth / 2 - 0.18, walls + roof + 0.09), (0, depth / 2 + 0.18, walls + roof + 0.09), 0.09, tiles[0], place)
    return place @ at(0, -depth / 2), place @ at(width / 2, turn=(0, 0, pi / 2))


def entrance(place, width, height, colour):
    """A door that is round at its top, in its frame."""
    for wide, out, paint in ((width / 2 + 0.06, 0.03, WOOD), (width / 2, 0.06, colour)):
        arch = [(wide * cos(pi * i / 12), height - width / 2 + wide * sin(pi * i / 12)) for i in range(13)]
        plate([(-wide, 0), (wide, 0), *arch], 0, out, paint, place @ at(turn=UPRIGHT), 0.01)
    ball(0.035, GOLD, place @ at(width * 0.28, -0.08, height * 0.42), 8)


def window(place, width, height):
    block(width + 0.12, 0.06, height + 0.12, WOOD, place @ at(0, 0, -0.06), 0.02)
    block(width, 0.1, height, GLASS, place, 0.01)


def lighthouse(x, y, size):
    z = height(x, y)
    place = at(x, y, z, size)
    turned([(0.95, 0), (0.9, 0.16), (0.72, 0.24)], STONE, place, 20, wobble=lambda angle, _: 1 + 0.05 * sin(5 * angle))
    for i in range(6):
        low, high = 0.2 + i * 0.42, 0.62 + i * 0.42
        turned([(0.56 - 0.085 * low, low), (0.56 - 0.085 * high, high)], [RED, SNOW][i % 2], place, 36)
    post(0.55, 0.13, CREAM, place @ at(0, 0, 2.7), 36)
    ring(0.56, 0.05, RED, place @ at(0, 0, 2.95), 36, 8)
    for angle in (tau * (i + 0.5) / 8 for i in range(8)):
        post(0.038, 0.14, RED, place @ at(0.54 * cos(angle), 0.54 * sin(angle), 2.8), 8, edge=0.002)
    post(0.38, 0.85, lamp('FFD84A'), place @ at(0, 0, 2.82), 24)
    for angle in (-2.45, -pi / 2, -0.69):
        rod((0.385 * cos(angle), 0.385 * sin(angle), 2.85), (0.385 * cos(angle), 0.385 * sin(angle), 3.62), 0.04, RED, place)
    turned([(0.52, 3.6), (0.5, 3.66), (0.24, 3.98), (0.06, 4.1)], RED, place)
    ball(0.1, GOLD, place @ at(0, 0, 4.17))
    block(0.34, 0.1, 0.5, DOOR, place @ at(0, -0.55, 0.2), 0.04)
    ring(0.17, 0.04, GOLD, place @ at(0, -0.59, 0.7, turn=UPRIGHT), 14, 8, 0, pi)
    for high in (1.25, 2.05):
        porthole(place @ at(0, 0.085 * high - 0.53, high), GOLD)
    light(x, y - 0.2, z + 3.05 * size, 4.18)
    light(x, y - 1, z + 0.8, 1.73)


def ferris_wheel(x, y, size):
    place, radius, hub = at(x, y, height(x, y), size), 1.55, 2.05
    block(2, 1.1, 0.16, 'A57BF0', place)
    block(1.7, 0.9, 0.1, CREAM, place @ at(0, 0, 0.14), 0.03)
    for side, layer, rim in ((-0.36, 'ferrisFront', 'ferrisRimF'), (0.36, 'ferrisBack', 'ferrisRimB')):
        onto(layer, 7.5)
        for foot in (-0.85, 0.85):
            rod((foot, side, 0.2), (0, side, hub), 0.1, CREAM, place)
        onto(rim, 7.5)
        ring(radius, 0.085, 'FF5C9A', place @ at(0, side * 0.62, hub, turn=UPRIGHT), 56, 8)
        if side < 0:
            for angle in (tau * i / 8 for i in range(8)):
                rod((0, side * 0.62, hub), (radius * cos(angle), side * 0.62, hub + radius * sin(angle)), 0.05, SNOW, place)
            for angle in (tau * (i + 0.5) / 16 for i in range(16)):
                ball(0.085, lamp('FFE9A0'), place @ at(radius * cos(angle), side * 0.62 - 0.06, hub + radius * sin(angle)), 10)
    onto('ferrisFront', 7.5)
    post(0.2, 0.95, GOLD, place @ at(0, 0.47, hub, turn=UPRIGHT), 24)
    star = [((0.5 if i % 2 else 1) * sin(pi * i / 5), (0.5 if i % 2 else 1) * cos(pi * i / 5)) for i in range(10)]
    plate(star[::-1], -0.2, 0.2, SNOW, place @ at(0, -0.5, hub, 0.3, UPRIGHT), 0.06)
    for i, colour in enumerate(CANDY):
        onto(f'ferrisGond{i}', 7)
        gondola = place @ at(radius * cos(tau * i / 8), 0, hub + radius * sin(tau * i / 8))
        turned([(0.12, -0.42), (0.2, -0.38), (0.22, -0.18), (0.2, -0.17)], colour, gondola, 18)
        turned([(0.25, 0), (0.2, 0.06), (0.02, 0.16)], colour, gondola, 24)
        for side in (-0.17, 0.17):
            post(0.035, 0.24, 'FFFFFF', gondola @ at(side, -0.05, -0.21), 8, edge=0.002)
    light(x, y - 1.3, height(x, y) + 2.2, 3.71)


def treehouse(x, y, size):
    z = height(x, y)
    place = at(x, y, z, size)
    turned([(0.52, -0.05), (0.46, 0.06), (0.34, 0.22), (0.27, 0.5), (0.25, 1), (0.34, 1.5), (0.5, 1.75)], TRUNK, place @ at(0, -0.3), 60,
           wobble=lambda angle, high: 1 + 0.09 * sin(5 * angle + 0.6) * max(0, 1 - high / 0.5))
    leaves = place @ at(0, 0.8, 2.88, (1.56, 0.88, 1.12))
    crown(leaves, 34, 120)
    fruits(leaves, 0.17, 'FF4B4B', [(-0.72, 0.12), (0.76, 0.1), (-0.42, 0.62), (0.1, 0.74), (0.54, 0.58)])
    floor = place @ at(0, -0.3, 1.72)
    post(0.86, 0.14, WOOD, floor, 40)
    for angle in (pi * i / 7 for i in range(8, 14)):
        if abs(angle - 1.5 * pi) > 0.3:
            post(0.05, 0.3, BAMBOO, floor @ at(0.8 * cos(angle), 0.8 * sin(angle), 0.12), 10, edge=0.003)
    for start, end in ((pi, 1.36 * pi), (1.64 * pi, tau)):
        ring(0.8, 0.055, BAMBOO, floor @ at(0, 0, 0.42), 24, 8, start, end)
    front, side = house(floor @ at(0, 0.1, 0.13, turn=TURN), 0.8, 0.86, 0.66, 0.5, [RED, 'E0364C'])
    entrance(front, 0.3, 0.5, '3F8FE0')
    window(side @ at(0, 0, 0.2), 0.32, 0.28)
    for dx in (-0.2, 0.2):
        rod((dx, -1.42, 0), (dx, -1.13, 1.95), 0.05, BAMBOO, place)
    for i in range(5):
        rod((-0.2, -1.39 + 0.053 * i, 0.22 + 0.36 * i), (0.2, -1.39 + 0.053 * i, 0.22 + 0.36 * i), 0.045, BAMBOO, place)
    light(x, y - 1.35 * size, z + 2 * size, 2.55)
    light(x - 0.3, y - 1, z + 0.5, 1.41, 0.8)


def bakery(x, y, size):
    place = at(x, y, 0, size)
    post(1.12, 0.1, 'E6CFA8', place @ at(0, -0.05), 48)
    front, side = house(place @ at(-0.05, 0.08, 0.08, turn=TURN), 1.2, 1.42, 1.08, 0.68, ['35C4C0', '27AFAE'])
    entrance(front, 0.44, 0.78, 'F0568A')
    porthole(front @ at(0, -0.02, 1.22), WOOD)
    block(0.28, 0.28, 0.75, 'E88A6A', place @ at(0.47, 0.3, 1.5, turn=TURN), 0.03)
    block(0.36, 0.36, 0.1, CREAM, place @ at(0.47, 0.3, 2.24, turn=TURN), 0.03)
    window(side @ at(0, 0, 0.3), 1, 0.42)
    block(1.15, 0.24, 0.08, WOOD, side @ at(0, -0.08, 0.2), 0.02)
    for i, colour in enumerate(('E8A85A', 'FF86C0', 'FFD84A')):
        ball(0.12, colour, side @ at(-0.36 + 0.36 * i, -0.12, 0.34, (1.2, 1, 0.8)), 16)
    for i in range(6):
        colour, strip = ['FF5C7A', 'FFFFFF'][i % 2], side @ at(-0.6 + 0.24 * i)
        block(0.24, 0.42, 0.05, colour, strip @ at(0, -0.17, 0.94, 1, (0.5, 0, 0)), 0.012)
        post(0.12, 0.05, colour, strip @ at(0, -0.34, 0.84, turn=UPRIGHT), 20, edge=0.01)
    doughnut = place @ at(-0.06, -0.36, 1.96, 0.86, (pi / 2 - 0.45, 0, 0))
    ring(0.4, 0.2, 'E8A85A', doughnut, 48, 16)
    ring(0.4, 0.19, 'FF7FB6', doughnut @ at(0, 0, 0.05), 48, 16)
    for i in range(8):
        angle = i * pi / 4 + 0.3
        block(0.085, 0.19, 0.05, ['FFFFFF', 'FFD84A'][i % 2], doughnut @ at(0.4 * cos(angle), 0.4 * sin(angle), 0.225, 1, (0, 0, i * 1.7)), 0.02)
    light(x + 0.25 * size, y - 1.1 * size, 0.65 * size, 2.24)
    light(x, y - 1.3 * size, 2 * size, 1.58, 0.8)


def pony(place, coat, mane):
    ball(0.15, coat, place @ at(0, 0, 0.3, (1.45, 0.8, 0.85)), 14)
    rod((0.13, 0, 0.33), (0.24, 0, 0.52), 0.065, coat, place)
    ball(0.085, coat, place @ at(0.29, 0, 0.54, (1.35, 0.8, 0.85)), 12)
    for x in (-0.13, 0.13):
        for y in (-0.06, 0.06):
            rod((x, y, 0.27), (x * 1.45, y, 0.07), 0.042, coat, place)
    for i in range(4):
        ball(0.05, mane, place @ at(0.1 + 0.035 * i, 0, 0.42 + 0.06 * i), 8)
    ball(0.065, mane, place @ at(-0.25, 0, 0.3, (1, 0.6, 1.5)), 8)
    ball(0.09, mane, place @ at(-0.02, 0, 0.4, (1, 1.15, 0.5)), 10)
    ball(0.026, '26196B', place @ at(0.33, -0.062, 0.56), 8)


def carousel(x, y, size):
    place = at(x, y, 0.03, size)
    post(1.32, 0.14, '7D57EE', place, 56)
    post(1.24, 0.1, GOLD, place @ at(0, 0, 0.1), 56)
    post(1.17, 0.06, CREAM, place @ at(0, 0, 0.17), 56)
    for angle in (tau * i / 16 for i in range(16)):
        ball(0.07, lamp('FFF0B0'), place @ at(1.3 * cos(angle), 1.3 * sin(angle), 0.1), 10)
    onto('carouselColumn')
    post(0.36, 1.6, 'FF86C0', place @ at(0, 0, 0.2), 32)
    for angle in (tau * i / 6 + 0.52 for i in range(6)):
        block(0.17, 0.03, 0.7, Paint('BFEBFF', 'glass'), place @ at(0.35 * cos(angle), 0.35 * sin(angle), 0.5, 1, (0, 0, angle + pi / 2)), 0.01)
    onto('ridden')
    for i in range(8):
        angle = tau * i / 8 + 0.2
        dx, dy = 0.88 * cos(angle), 0.88 * sin(angle)
        post(0.019, 1.65, GOLD, place @ at(dx, dy, 0.2), 8, edge=0.002)
        pony(place @ at(dx, dy, 0.25 + 0.14 * (i % 2), 1.3, (0, 0, angle + pi / 2)), ['FFFFFF', 'FFD9E8', 'FFF0C8', 'D9F0FF'][i % 4], CANDY[i])
    onto('carouselRoof')
    post(1.34, 0.1, GOLD, place @ at(0, 0, 1.86), 56)
    for i in range(12):
        angle = tau * (i + 0.5) / 12
        turned([(0.001, -0.03), (0.17, -0.02), (0.17, 0.02), (0.001, 0.03)], ['FF5C7A', 'FFFFFF'][i % 2],
               place @ at(1.35 * cos(angle), 1.35 * sin(angle), 1.83, (1.05, 1, 1), (pi / 2, 0, angle + pi / 2)), 16)
    turned([(1.38, 1.94), (1.33, 2), (0.9, 2.22), (0.5, 2.5), (0.2, 2.84), (0.1, 3)], ['FF5C7A', 'FFFFFF'], place, 72, 12)
    ball(0.12, GOLD, place @ at(0, 0, 3.05))
    post(0.05, 0.6, SNOW, place @ at(0, 0, 3.05), 8, edge=0.002, shadow=False)
    plate([(0, 0), (0.6, 0.2), (0, 0.4)], -0.015, 0.015, '4FB7F5', place @ at(0, 0, 3.25, turn=UPRIGHT), 0, shadow=False)
    for angle in (-2.5, -1.57, -0.6):
        light(x + 0.62 * size * cos(angle), y + 0.62 * size * sin(angle), 1.42 * size, 2.5, 0.8)
    light(x, y - 1.9 * size, 0.5, 1.73)


def balloon(x, y, size):
    place = at(x, y, 0, size)
    post(0.98, 0.12, WOOD, place, 32)
    ring(0.9, 0.05, GOLD, place @ at(0, 0, 0.13), 40, 8)
    onto('balloon')
    block(0.5, 0.5, 0.38, WOOD, place @ at(0, 0, 0.4), 0.06)
    ring(0.3, 0.045, '8A5A34', place @ at(0, 0, 0.78), 24, 8)
    for dx in (-0.23, 0.23):
        for dy in (-0.23, 0.23):
            rod((dx, dy, 0.76), (dx * 1.5, dy * 1.5, 1.45), 0.032, CREAM, place)
    hull = turned([(0.3, 1.02), (0.42, 1.12), (0.78, 1.5), (1.02, 1.95), (1.08, 2.35), (1, 2.75), (0.76, 3.1), (0.4, 3.32), (0.02, 3.4)],
                  ['FF5C7A', 'FFD84A', '4FB7F5', SNOW], place, 64, 16)
    hull.modifiers.new('round', 'SUBSURF').render_levels = 1
    turned([(0.05, 1.16), (0.1, 1.22), (0.02, 1.42)], lamp('FF9F1C'), place, 12)
    light(x, y, 1.35 * size, 2.24)
    light(x, y - 1.2 * size, 1.6 * size, 2.12)


def windmill(x, y, size):
    y -= 0.05
    place = at(x, y, 0, (size, size, size * 1.04))
    turned([(0.76, -0.05), (0.75, 0.12), (0.7, 0.2), (0.001, 0.2)], 'D8C4D6', place, 48)
    turned([(0.61, 0.18), (0.53, 0.9), (0.41, 1.95)], CREAM, place, 48)
    turned([(0.5, 0.98), (0.62, 1.02), (0.62, 1.1), (0.5, 1.12)], WOOD, place, 48)
    turned([(0.45, 1.86), (0.5, 1.9), (0.5, 1.98), (0.47, 2.16), (0.39, 2.34), (0.26, 2.48), (0.1, 2.56), (0.001, 2.57)], RED, place, 48)
    ball(0.09, GOLD, place @ at(0, 0, 2.64), 16)
    entrance(place @ at(0, -0.57, 0.2), 0.34, 0.6, '4FA8F0')
    window(place @ at(0, -0.47, 1.3), 0.17, 0.22)
    onto('windmillSails', 5)
    axle = at(x, y, 0, size) @ at(0, -0.66, 2.05, 0.74, (-0.3, 0, 0))
    post(0.09, 0.3, WOOD, axle @ at(0, 0.25, 0, turn=UPRIGHT), 14)
    for i in range(4):
        sail = axle @ at(turn=(0, tau * i / 4 + 0.5, 0))
        block(0.07, 0.06, 1.35, WOOD, sail, 0.01)
        block(0.32, 0.03, 0.98, 'FFF7E6', sail @ at(0.19, 0, 0.33), 0.015)
        for high in (0.64, 0.96):
            block(0.32, 0.05, 0.035, 'E2AE74', sail @ at(0.19, -0.01, high), 0.004)
    ball(0.12, GOLD, axle @ at(0, -0.06))
    light(x, y + 0.05 - 1.2 * size, 0.8, 2)
    light(x + 0.2, y - 2.25, 2.9, 3.08)


def boat(place, hull, sail):
    ribs = [(0.72 - 1.32 * i / 14, 0.27 * sqrt(i / 14 * (1.35 - i / 14)) * 1.35, 1 - 0.25 * (1 - i / 14)) for i in range(15)]
    points = [(x, wide * cos(pi * j / 6), 0.3 - 0.24 * sin(pi * j / 6) * deep) for x, wide, deep in ribs for j in range(7)]
    faces = [(i * 7 + j, i * 7 + j + 1, (i + 1) * 7 + j + 1, (i + 1) * 7 + j) for i in range(14) for j in range(6)]
    solid(points, faces + [tuple(98 + j for j in range(7))], hull, place)
    deck = [(0.68 - 1.26 * i / 14, 0.25 * sqrt(i / 14 * (1.35 - i / 14)) * 1.3) for i in range(15)]
    plate(deck + [(x, -y) for x, y in deck[:0:-1]], 0.24, 0.29, BAMBOO, place, 0)
    post(0.028, 1.55, DARK_WOOD, place @ at(0.02, 0, 0.25), 10, edge=0.003)
    plate([(0, 0), (-0.62, 0.05), (-0.05, 1.2)], -0.015, 0.015, matt('FFFFFF'), place @ at(-0.03, 0, 0.45, turn=UPRIGHT), 0)
    plate([(0, 0), (0.5, 0.05), (0.02, 1)], -0.015, 0.015, matt(sail), place @ at(0.08, 0, 0.45, turn=UPRIGHT), 0)
    plate([(0, 0), (0.26, 0.09), (0, 0.18)], -0.01, 0.01, GOLD, place @ at(0.02, 0, 1.62, turn=UPRIGHT), 0)


def harbour(x, y, _):
    place = at(x, y, 0.06)
    for i in range(7):
        block(0.78, 0.2, 0.1, ['F0BE7A', 'D99A50'][i % 2], place @ at(0, 0.5 + 0.21 * i, 0.12), 0.02)
    for dx in (-0.4, 0.4):
        for dy in (0.5, 1.2):
            post(0.09, 0.42, DARK_WOOD, place @ at(dx, dy), 12)
    onto('boat1', 7)
    boat(place @ at(-0.78, -0.12, -0.12, 1.15, (0, 0, 0.25)), RED, '4FB7F5')
    onto('boat2', 7)
    boat(place @ at(1, -0.18, -0.1, 0.85, (0, 0, -0.35)), '7D57EE', 'FFD84A')
    light(x + 0.2, y - 1.3, 1.1, 1.5, 0.8)


def flower(place, colour, middle):
    for leaf in (tau * k / 5 for k in range(5)):
        ball(0.1, colour, place @ at(0.115 * cos(leaf), 0.115 * sin(leaf), 0, (1, 1, 0.6)), 14)
    ball(0.08, middle, place @ at(0, 0, 0.05), 14)


def garden(x, y, size):
    place = at(x, y, 0, size)
    post(1.36, 0.1, 'E6CFA8', place, 64)
    ring(0.5, 0.09, '5BB83C', place @ at(0, 1.02, 1, turn=UPRIGHT), 28, 10, 0, pi)
    for side in (-0.5, 0.5):
        post(0.09, 0.95, '5BB83C', place @ at(side, 1.02, 0.08), 14)
    for i, (across, up) in enumerate(((0, 1.5), (0.26, 1.43), (0.45, 1.23), (0.5, 0.65), (0.5, 0.3))):
        for dx in {across, -across}:
            ball(0.14, ['FF86C0', 'FFFFFF'][i % 2], place @ at(dx, 0.94, up), 14)
    for i in range(10):
        angle = pi / 2 + tau * (i + 0.5) / 10
        if abs(angle - 1.5 * pi) < 0.4:
            continue
        bush = place @ at(1.04 * cos(angle), 1.04 * sin(angle), 0.26)
        crown(bush @ at(size=0.33), 16, 48)
        flower(bush @ at(0, -0.2, 0.24, 1, (0.75, 0, 0)), ['FF5C8A', 'FFFFFF', GOLD, 'A57BF0'][i % 4], ['FFE27A', GOLD, 'FF7A4A', 'FFE27A'][i % 4])
    post(0.5, 0.26, SNOW, place @ at(0, 0, 0.08), 48)
    disc(x, y, 0.345 * size, 0.42 * size, WATER)
    post(0.1, 0.6, SNOW, place @ at(0, 0, 0.3), 20)
    turned([(0.08, 0.76), (0.29, 0.9), (0.3, 0.95)], SNOW, place, 36)
    disc(x, y, 0.955 * size, 0.26 * size, WATER)
    ball(0.1, 'DFF8FF', place @ at(0, 0, 1.02))
    light(x, y - 0.3, 1.3, 2)
    light(x, y, 0.9, 1.22, 0.8)


# Name in the game: where it stands, how large, the layer of what doesn't move, its line
PLACES = {
    'lighthouse': (lighthouse, -2.75, 4.35, 1, 'lighthouse', 8), 'ferris': (ferris_wheel, -0.25, 4.85, 0.82, 'ferrisBack', 7.5),
    'treehouse': (treehouse, 3, 4.2, 1, 'treehouse', 8), 'bakery': (bakery, -3.6, 1.1, 1.08, 'bakery', 8), 'carousel': (carousel, 0, 0, 1, 'carouselFloor', 8),
    'balloon': (balloon, 3.65, 0.75, 1, 'balloonStand', 8), 'windmill': (windmill, -3.45, -2.9, 1.08, 'windmill', 8), 'harbour': (harbour, 0, -4.5, 1, 'pier', 8),
    'garden': (garden, 3.35, -2.9, 0.98, 'garden', 8),
}


def build():
    for make, x, y, size, layer, line in PLACES.values():
        with thing(layer, line):
            make(x, y, size)
    building_site(*PLACES['windmill'][1:3])
    for i in range(PONIES):
        with thing(f'pony{i}', 6):
            pony(at(0, -2.3, 0, 1.3, (0, 0, tau * i / PONIES)), 'FFFFFF', 'FF86C0')


def points():
    """Where the game puts something to a thing: by the thing's own name its place, and what smokes, shines, splashes or falls there."""
    found = {name: (x, y, height(x, y)) for name, (_, x, y, *_) in PLACES.items()}
    for name, owner, dx, dy, dz in (('chimney', 'bakery', 0.47, 0.3, 2.4), ('fountain', 'garden', 0, 0, 1.05), ('lamp', 'lighthouse', 0, 0, 3.32)):
        size, (x, y, z) = PLACES[owner][3], found[owner]
        found[name] = x + dx * size, y + dy * size, z + dz * size
    return found | {'fallLeft': (-0.57, -7, 0), 'fallRight': (0.57, -7, 0), 'fallTop': (0, -7, 0.115)}
