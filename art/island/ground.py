"""The island itself: rock, meadow, hill, paths, pond, and what grows and stands there before anything is built."""
from math import cos, pi, sin, sqrt, tau
import numpy as np
from mathutils import Vector
from shapes import Paint, at, ball, band, block, disc, lamp, light, matt, onto, post, ring, rod, solid, thing, turned

GRASS, SKIRT, ROCK, PEBBLE = Paint('A9E765', 'grass'), Paint('58BE3E', 'skirt'), Paint('DE946C', 'rock'), Paint('F7C898', 'pebble')
WATER, FALL, LEAVES = Paint('35C3EE', 'water'), Paint('35C3EE', 'fall'), Paint('5CC345', 'leaves')
SAND, SAND_EDGE, FLOOR, STONE = Paint('FBE0A0', 'sand'), matt('E2B968'), Paint('FFEBC2', 'sand'), 'B9B6D8'
HILL = 0.95
FLOWERS = [(-2.1, -5.35, ('FFFFFF', 'FFD84A', 'FF86B8')), (1.85, -5.6, ('FF86B8', 'FFFFFF', 'FFD84A'))]

# What is built stands on round paved places.
PLACES = [(0, 0, 1.85), (-2.75, 4.35, 0.8), (-0.25, 4.75, 0.8), (3, 4.1, 0.8), (-3.6, 1.1, 0.78), (3.65, 0.75, 0.85), (-3.45, -2.9, 0.85), (3.35, -2.9, 0.95)]


def fall_side(z):
    """How far the falling water reaches to each side: it spreads on its way down."""
    return 0.64 + 0.035 * np.clip(-z, 0, 5)


def height(x, y):
    return HILL if (abs(x) / 4.2) ** 2.4 + (abs(y - 4.15) / 1.9) ** 2.4 < 1 else 0


def shore(angle):
    return (abs(cos(angle) / 5.25) ** 2.5 + abs(sin(angle) / 6.5) ** 2.5) ** (-1 / 2.5) * (1 + 0.022 * sin(3 * angle + 0.6) + 0.02 * sin(5 * angle + 2) + 0.012 * sin(8 * angle))


def brow(angle):
    return (abs(cos(angle) / 4.25) ** 2.4 + abs(sin(angle) / 1.95) ** 2.4) ** (-1 / 2.4) * (1 + 0.03 * sin(4 * angle + 1) + 0.02 * sin(7 * angle))


def land(rings, paints, paint_of, outline, y=0):
    """From its meadow down: each ring is how wide it is, how high it lies and how rough it is."""
    points, sides = [], 160
    for wide, z, rough in rings:
        for angle in (tau * i / sides for i in range(sides)):
            r = outline(angle) * wide * (1 + rough * (sin(7 * angle + z * 2) * 0.5 + sin(11 * angle + 1.7 - z * 3) * 0.35 + sin(4 * angle + z) * 0.5))
            drip = 0.3 * (0.5 + 0.5 * sin(15 * angle + 2 * sin(3 * angle))) ** 1.5 if -0.6 < z < -0.4 else 0
            points.append((r * cos(angle), y + r * sin(angle), z + rough * 0.9 * sin(5 * angle + z) - drip))
    faces = [(j * sides + i, (j + 1) * sides + i, (j + 1) * sides + (i + 1) % sides, j * sides + (i + 1) % sides) for j in range(len(rings) - 1) for i in range(sides)]
    body = solid(points, faces + [tuple(range(sides))], paints, at(), [paint for paint in paint_of for _ in range(sides)] + [0], smooth=1.2)
    body.data.polygons[-1].use_smooth = False


def path(points, width, lift):
    """A soft curve through them. Each lies a little higher than the one before, or they flicker where they cross."""
    points = [Vector((*point, 0)[:3]) for point in points]
    way = []
    for i in range(len(points) - 1):
        a, b, c, d = points[max(0, i - 1)], points[i], points[i + 1], points[min(len(points) - 1, i + 2)]
        way += [0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t ** 3) for t in (k / 12 for k in range(12))]
    way.append(points[-1])
    for wide, z, paint in ((width + 0.14, 0.008 + lift, SAND_EDGE), (width, 0.026 + lift, SAND)):
        edges = []
        for i, point in enumerate(way):
            ahead = way[min(len(way) - 1, i + 1)] - way[max(0, i - 1)]
            aside = Vector((-ahead.y, ahead.x, 0)).normalized() * wide / 2
            edges.append((point + aside + Vector((0, 0, z)), point - aside + Vector((0, 0, z))))
        band(edges, paint)


def flower(x, y, colour, size=1.75, z=None, line=5):
    z = height(x, y) if z is None else z
    with thing(line=line):
        for i in range(5):
            ball(0.062, colour, at(x + 0.075 * size * cos(tau * i / 5), y + 0.075 * size * sin(tau * i / 5), z + 0.06 * size, (size, size, size * 0.6)), 10)
        ball(0.05, 'FF9F1C' if colour == 'FFD84A' else 'FFC928', at(x, y, z + 0.1 * size, size), 8)


def crown(place, puffs, sides):
    """Leaves in one piece, so that no lines cross them: balls around the middle of one that has the size 1."""
    heights, rows, out, radius = [1 - (2 * i + 1) / puffs for i in range(puffs)], sides // 2, 0.7, 1.25 / sqrt(puffs) + 0.1
    ways = np.array([(sqrt(1 - z * z) * cos(2.4 * i), sqrt(1 - z * z) * sin(2.4 * i), z) for i, z in enumerate(heights)])
    points = np.array([(sin(down) * cos(angle), sin(down) * sin(angle), -cos(down)) for down in np.linspace(0, pi, rows + 1) for angle in (tau * i / sides for i in range(sides))])
    near = out * points @ ways.T
    far = (near + np.sqrt(np.maximum(radius ** 2 - out ** 2 + near ** 2, 0))).max(1)
    faces = [(j * sides + i, j * sides + (i + 1) % sides, (j + 1) * sides + (i + 1) % sides, (j + 1) * sides + i) for j in range(rows) for i in range(sides)]
    solid((points * far[:, None]).tolist(), faces, LEAVES, place, smooth=1.2)


def fruits(crown, radius, paint, places):
    """On the front of a crown: each place is how far to the right and how far up."""
    for across, up in places:
        ball(radius, paint, at(*(crown @ Vector((across, -sqrt(1 - across * across - up * up), up)))), 16)


def bush(x, y, size):
    with thing(line=7):
        crown(at(x, y, height(x, y) + 0.16 * size, (0.44 * size, 0.32 * size, 0.32 * size)), 16, 48)


def tree(x, y, size, fruit=None, z=None):
    z = height(x, y) if z is None else z
    with thing(line=7):
        turned([(0.15 * size, 0), (0.09 * size, 0.16 * size), (0.08 * size, 0.7 * size)], 'B9713C', at(x, y, z), 16)
        leaves = at(x, y, z + 1.02 * size, (0.52 * size, 0.46 * size, 0.54 * size))
        crown(leaves, 20, 48)
        if fruit:
            fruits(leaves, 0.085 * size, fruit, [(-0.6, 0.1), (0.02, 0.25), (0.62, 0.15), (-0.3, 0.75), (0.42, 0.7)])


def lantern(x, y):
    z, blue = height(x, y), '5F76E8'
    with thing(line=5):
        turned([(0.12, 0), (0.12, 0.05), (0.05, 0.12), (0.036, 0.3), (0.036, 0.74), (0.1, 0.8), (0.1, 0.83)], blue, at(x, y, z), 20)
        ball(0.16, lamp('FFDE7A'), at(x, y, z + 0.97, (1, 1, 1.1)), 24)
        turned([(0.15, 0), (0.13, 0.05), (0.03, 0.1)], blue, at(x, y, z + 1.1), 20)
        ball(0.04, 'FFD84A', at(x, y, z + 1.23), 10)
    light(x, y - 0.05, z + 0.95, 1.87)


def fence(start, end, step=0.48):
    """Along the edge of the hill."""
    places = []
    for angle in np.linspace(start, end, 400):
        here = Vector((0.9 * brow(angle) * cos(angle), 4.15 + 0.9 * brow(angle) * sin(angle), HILL))
        if not places or (here - places[-1]).length >= step:
            places.append(here)
    with thing(line=6):
        for place in places:
            post(0.065, 0.44, 'FFF6E4', at(*place), 10, top=0.045)
        for here, there in zip(places, places[1:]):
            for z in (0.14, 0.3):
                rod(here + Vector((0, 0, z)), there + Vector((0, 0, z)), 0.035, 'F2DDBE')


def stones(x, y, size):
    with thing(line=6):
        for dx, dy, radius, paint in ((0, 0, 0.2, STONE), (0.26, -0.06, 0.13, 'D5D2EA'), (-0.2, -0.1, 0.1, 'C9C4E4')):
            ball(radius * size, paint, at(x + dx * size, y + dy * size, 0.05, (1.2, 1, 0.85)), 12)


def duck(x, y, z, size, turn):
    with thing('ducks', 6):
        place = at(x, y, z, size, (0, 0, turn))
        ball(0.2, 'FFD23A', place @ at(0, 0, 0.08, (1.25, 0.95, 0.75)), 16)
        ball(0.13, 'FFD23A', place @ at(0.17, 0, 0.3), 16)
        ball(0.055, 'FF8A1F', place @ at(0.3, 0, 0.28, (1.3, 1.1, 0.55)), 10)
        turned([(0.1, 0), (0.01, 0.14)], 'FFD23A', place @ at(-0.2, 0, 0.12, 1, (0, -0.9, 0)), 10)
        for side in (-0.075, 0.075):
            ball(0.02, '26196B', place @ at(0.255, side, 0.34), 8)


def islet(x, y, z, radius):
    with thing(line=8):
        place, r = at(x, y, z), radius
        for low, high, paint in (((0.05, -2), (0.4, -1.55), '7C4688'), ((0.42, -1.55), (0.74, -0.9), 'B36A68'), ((0.78, -0.9), (0.94, -0.2), 'D08A62')):
            turned([(r * wide, r * height) for wide, height in (low, high)], matt(paint), place, 28, wobble=lambda angle, height: 1 + 0.06 * sin(4 * angle + height * 3))
        turned([(r * 0.95, -0.28 * r), (r * 1.03, -0.16 * r), (r * 1.03, -0.04 * r)], matt('43AE36'), place, 36)
        turned([(r * 1.03, -0.04 * r), (r, 0.03 * r), (r * 0.9, 0.06 * r), (0.001, 0.06 * r)], matt('9BE052'), place, 36)


def building_site(x, y, radius=1.12):
    """What a thing's place shows while it can be built: planks, a cone, and a ring that blinks."""
    with thing('plot', 6):
        disc(x, y, 0.035, radius, matt('EAD08E'))
        disc(x, y, 0.042, radius * 0.94, matt('F9E7B4'))
        for angle, paint in ((0.5, STONE), (2.2, 'D5D2EA')):
            ball(0.08, paint, at(x + 0.6 * radius * cos(angle), y + 0.6 * radius * sin(angle), 0.05), 8)
        for i, paint in enumerate(('E8B06A', 'D99A50', 'F0BE7A')):
            block(0.85, 0.2, 0.1, paint, at(x + 0.05 * i, y - 0.05 + 0.13 * i, 0.05, 1, (0, 0, 0.25)), 0.02)
        block(0.7, 0.14, 0.07, 'E8B06A', at(x + 0.08, y + 0.05, 0.12, 1, (0, 0, 0.1)), 0.02)
        cone = at(x - 0.58 * radius, y + 0.1, 0.05)
        block(0.26, 0.26, 0.04, 'FF7A2A', cone, 0.02)
        for low, high, paint in (((0.1, 0.03), (0.065, 0.16), 'FF7A2A'), ((0.065, 0.16), (0.045, 0.23), 'FFFFFF'), ((0.045, 0.23), (0.02, 0.33), 'FF7A2A')):
            turned([low, high], paint, cone, 16)
        onto('plotRing', 0)
        for start in (tau * i / 12 for i in range(12)):
            ring(radius * 1.1, 0.07, 'FFFFFF', at(x, y, 0.05), 6, 8, start, start + tau / 12 * 0.58, shadow=False)


def lay():
    land([(0.955, 0, 0), (0.965, 0.10, 0), (0.99, 0.13, 0), (1.01, 0.08, 0), (1.02, -0.08, 0), (1.01, -0.3, 0), (0.985, -0.5, 0.004), (0.95, -0.52, 0),
          (0.955, -0.9, 0.006), (0.965, -1.5, 0.01), (0.93, -1.75, 0.012), (0.945, -2.6, 0.018), (0.9, -3.2, 0.02), (0.85, -3.5, 0.02), (0.855, -4.3, 0.025),
          (0.77, -5.0, 0.03), (0.7, -5.3, 0.03), (0.69, -6.1, 0.035), (0.57, -6.9, 0.04), (0.48, -7.3, 0.04), (0.46, -8.0, 0.04), (0.32, -8.7, 0.04),
          (0.2, -9.3, 0.03), (0.02, -9.8, 0)], [GRASS, SKIRT, ROCK], [0] * 4 + [1] * 3 + [2] * 16, shore)
    for angle, z, far, radius in ((-2, -1.25, 0.965, 0.3), (-1.2, -2.2, 0.94, 0.36), (-1.85, -3.9, 0.86, 0.28), (-0.95, -1.3, 0.96, 0.22), (-2.3, -2.2, 0.94, 0.24)):
        far *= shore(angle)
        ball(radius, PEBBLE, at(far * cos(angle), far * sin(angle) + 0.02, z, (1.5, 0.25, 0.55), (0, 0, angle + pi / 2)), 18)
    land([(0.95, HILL, 0), (0.96, HILL + 0.07, 0), (0.99, HILL + 0.08, 0), (1.01, HILL, 0), (1, HILL - 0.22, 0), (0.975, HILL - 0.26, 0), (1, 0.3, 0.006), (1.04, -0.1, 0)],
         [GRASS, SKIRT, Paint('D9A06A', 'bank')], [0, 0, 0, 1, 1, 2, 2], brow, 4.15)
    for i, (points, width) in enumerate((
            ([(0, 2.4), (-1.9, 1.7), (-2.2, -0.6), (-1.9, -2.1), (0, -2.45), (1.9, -2.1), (2.2, -0.4), (1.9, 1.7), (0, 2.4)], 0.55),
            ([(-2.1, 0.5), (-2.9, 0.65), (-3.5, 1)], 0.5), ([(2.1, -0.2), (2.95, 0), (3.6, 0.6)], 0.5), ([(-1.9, -2.1), (-3.1, -3)], 0.5), ([(1.9, -2.1), (3, -2.9)], 0.5), ([(0, -2.4), (0, -3.2)], 0.6),
            ([(-2.9, 3.6, HILL), (-1.2, 3.1, HILL), (0, 3.2, HILL), (1.2, 3.1, HILL), (2.9, 3.6, HILL)], 0.5))):
        path(points, width, 0.0015 * (i + 1))
    with thing(line=8.5):
        for i in range(5):
            block(1.15, 0.3, 0.222 * (i + 1) + 0.03, matt(['FFF0CC', 'E3BE82'][i % 2]), at(0, 1.42 + 0.2 * i), 0.03)
    for i, (x, y, radius) in enumerate(PLACES):
        low = height(x, y) + (0.056 if i else 0.044)
        disc(x, y, low, radius + (0.07 if i else 0.1), SAND_EDGE)
        disc(x, y, low + 0.006, radius, FLOOR)
    disc(0, -4.55, 0.03, 2.02, matt('F3D488'), 1.32)
    disc(0, -4.55, 0.04, 1.9, 'BDF4FA', 1.2)
    disc(0, -4.55, 0.05, 1.82, WATER, 1.12)
    band([((-fall_side(z), y, z + 0.055), (fall_side(z), y, z + 0.055)) for y, z in (
        (-5.2, -0.003), (-5.75, 0.05), (-6.05, 0.17), (-6.25, 0.25), (-6.6, 0.27), (-6.85, 0.18), (-7, 0), (-7.08, -0.4), (-7.13, -1.1), (-7.17, -2.2), (-7.19, -3.4),
        (-7.2, -4.6), (-7.2, -5.9), (-7.2, -7))], FALL, 3)
    with thing(line=8.5):
        for x in (-0.72, 0.72):
            for i in range(4):
                ball(0.15 - 0.015 * i, ['C9C4E4', STONE][i % 2], at(x * (1 + 0.03 * i), -5.75 - 0.24 * i, 0.1 + 0.05 * i, (1, 1, 0.8)), 12)
    tree(4.6, 2.45, 0.9)
    tree(4.55, -1.15, 0.9, 'FF9F1C')
    tree(-2.3, -4.35, 0.75)
    tree(2.25, -4.55, 0.75)
    for x, y, size in ((-3.8, -4.1, 0.95), (-4.72, -0.3, 0.85), (4.15, -4.05, 0.9)):
        bush(x, y, size)
    for x, y, size in ((-4.62, -1.05, 1), (-3.05, -5.2, 0.9)):
        stones(x, y, size)
    fence(0.06 * pi, 0.94 * pi)
    for x, y, colours in FLOWERS:
        for i, colour in enumerate(colours):
            flower(x + 0.26 * cos(i * 2.1 + x), y + 0.28 * sin(i * 2.1 + x), colour, 1.3)
    for x, y in ((-2.4, 0.25), (2.4, 0.25), (-0.85, 2.75), (0.85, 2.75)):
        lantern(x, y)
    for place in ((0.28, -5.12, 0.07, 0.95, -0.35), (-0.12, -5.2, 0.06, 0.58, -0.2), (-0.42, -5.27, 0.06, 0.5, -0.1)):
        duck(*place)
    with thing('islet1', 8):
        islet(-4.65, -7.6, -2.2, 0.62)
        tree(-4.65, -7.6, 0.75, 'FF4B4B', -2.17)
    with thing('islet2', 8):
        islet(4.6, -7.4, -3.6, 0.72)
        for i, colour in enumerate(('FFFFFF', 'FFD84A', 'FF86B8')):
            flower(4.18 + 0.3 * i, -7.62 - 0.08 * (i % 2), colour, 1.6, -3.56, line=8)
        tree(4.8, -7.2, 0.6, None, -3.56)
