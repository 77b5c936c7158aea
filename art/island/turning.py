"""Writes the pictures of content/island/turning: what goes round on the lobby's islands, seen from each side."""
import sys
from math import pi, radians
from pathlib import Path
import numpy as np
from mathutils import Euler
sys.dont_write_bytecode = True
sys.path.insert(0, str(Path(__file__).parent))
import ink
import passes
from shapes import Paint, at, ball, block, post, ring, rod, solid, solids, thing, turned
from writing import CONTENT, halved, save

# From the viewer over the right to away from him: the other half is the same in a mirror, so the light comes from the middle.
VIEWS, COLUMNS, DENSITY = 37, 7, 2
passes.SUN.x = 0
# The lobby's islands are seen from a lower place than the one that players build.
LOWER = at(0, -2.3, 0, turn=(-radians(43 - 28.5), 0, 0))
LYING, ALONG = (pi / 2, 0, 0), (0, pi / 2, 0)
RED, BLUE, GOLD, DARK, CREAM, ORANGE, VIOLET = 'F4445A', '4FB7F5', 'FFC928', '4A3AA8', 'FFF3DC', 'FF9F2E', 'A77BF7'


def wheel(x, radius):
    for side in (-1, 1):
        place = at(x, side * 0.36, radius) @ at(turn=LYING)
        post(radius, 0.12, GOLD, place @ at(0, 0, -0.06), 28, edge=0.03)
        post(radius * 0.36, 0.16, DARK, place @ at(0, 0, -0.08), 16, edge=0.02)


def engine():
    block(1.72, 0.62, 0.2, DARK, at(0, 0, 0.24), 0.05)
    rod((-1.08, 0, 0.3), (-0.8, 0, 0.3), 0.05, DARK)
    wheel(-0.52, 0.29)
    wheel(0.14, 0.21)
    wheel(0.62, 0.21)
    boiler = at(-0.3, 0, 0.8) @ at(turn=ALONG)
    turned([(0.3, 0), (0.37, 0.03), (0.37, 1.02), (0.33, 1.1), (0.2, 1.15), (0.001, 1.16)], RED, boiler, 40)
    for z in (0.42, 0.92):
        ring(0.365, 0.03, GOLD, boiler @ at(0, 0, z), 40, 8)
    post(0.15, 0.12, 'FFF6C0', boiler @ at(0, 0, 1.1), 24, edge=0.03)
    ring(0.15, 0.035, GOLD, boiler @ at(0, 0, 1.17), 24, 8)
    turned([(0.12, 0), (0.13, 0.22), (0.2, 0.42), (0.23, 0.44), (0.23, 0.54), (0.15, 0.55), (0.14, 0.46), (0.001, 0.45)], GOLD, at(0.5, 0, 1.1), 28)
    ball(0.15, GOLD, at(0.08, 0, 1.16, (1, 1, 0.9)), 20)
    block(0.62, 0.72, 0.86, BLUE, at(-0.54, 0, 0.42), 0.05)
    for side in (-1, 1):
        block(0.32, 0.05, 0.32, 'FFF0B8', at(-0.54, side * 0.36, 0.84), 0.03)
        block(0.05, 0.2, 0.26, 'FFF0B8', at(-0.54 + 0.31, side * 0.25, 0.9), 0.02)
    block(0.05, 0.4, 0.3, 'FFF0B8', at(-0.85, 0, 0.86), 0.03)
    turned([(0.001, 0), (0.56, 0), (0.57, 0.05), (0.46, 0.1), (0.2, 0.14), (0.001, 0.15)], ORANGE, at(-0.54, 0, 1.26, (0.84, 0.92, 1)), 40)
    points = [(0.82, -0.34, 0.3), (0.82, 0.34, 0.3), (0.82, -0.34, 0.06), (0.82, 0.34, 0.06), (1.1, -0.16, 0.06), (1.1, 0.16, 0.06)]
    solid(points, [(0, 1, 3, 2), (0, 4, 5, 1), (2, 3, 5, 4), (0, 2, 4), (1, 5, 3)], ORANGE, edge=0.03)


def wagon():
    rod((0.5, 0, 0.3), (1.06, 0, 0.3), 0.05, DARK)
    block(1.16, 0.62, 0.14, DARK, at(0, 0, 0.26), 0.04)
    wheel(-0.34, 0.2)
    wheel(0.34, 0.2)
    block(1.2, 0.78, 0.36, VIOLET, at(0, 0, 0.38), 0.06)
    block(1.28, 0.86, 0.09, CREAM, at(0, 0, 0.7), 0.04)
    block(1.06, 0.64, 0.08, 'FF86C0', at(0, 0, 0.75), 0.035)


def duck():
    yellow, orange = 'FFD23A', 'FF8A1F'
    body = [(0.02, 0.02), (0.42, 0.02), (0.56, 0.12), (0.6, 0.26), (0.54, 0.42), (0.36, 0.54), (0.001, 0.58)]
    turned(body, yellow, at(0, 0, 0, (1.16, 0.86, 1)), 40)
    turned([(0.34, 0), (0.22, 0.2), (0.05, 0.38)], yellow, at(-0.46, 0, 0.26, (0.7, 0.8, 1), (0, -0.75, 0)), 24)
    ball(0.4, yellow, at(0.3, 0, 0.84, (1, 0.96, 0.98)), 36)
    ball(0.19, orange, at(0.71, 0, 0.76, (1.3, 1.08, 0.5)), 24)
    for side in (-1, 1):
        ball(0.27, 'FFC21E', at(-0.1, side * 0.46, 0.34, (1.25, 0.36, 0.72), (0, -0.18, 0)), 24)
        eye = at(0.3, 0, 0.84, turn=(0, 0, side * 0.72)) @ at(turn=(0, -0.24, 0))
        ball(0.075, Paint('26196B', 'eye'), eye @ at(0.385, 0, 0, (0.25, 0.85, 1.2)), 16)
        ball(0.028, Paint('FFFFFF', 'eye'), eye @ at(0.4, -0.015, 0.035, (0.3, 1, 1)), 10)


# What turns, its line, and how far its picture reaches from the point where it stands: to each side, up and down.
TOYS = {'engine': (engine, 6.5, 118, 192, 62), 'wagon': (wagon, 6.5, 112, 112, 60), 'duck': (duck, 8, 96, 138, 58)}


def write(inks, name, side, up, down):
    middle, bodies, cells = passes.on_screen(LOWER.translation), [each.body for each in solids if each.layer == name], []
    places = [body.matrix_world.copy() for body in bodies]
    box = round(middle[0]) - side, round(middle[1]) - up, round(middle[0]) + side, round(middle[1]) + down
    for view in range(VIEWS):
        turn = LOWER @ Euler((0, 0, pi * (view / (VIEWS - 1) - 0.5))).to_matrix().to_4x4()
        for body, place in zip(bodies, places):
            body.matrix_world = turn @ place
        pixels = passes.render((name,), box, DENSITY)
        cells.append(halved(*ink.draw(inks, pixels, DENSITY, box[1], bold=1)[:2]))
    cells += [np.zeros_like(cells[0])] * (-len(cells) % COLUMNS)
    save(np.vstack([np.hstack(cells[row:row + COLUMNS]) for row in range(0, len(cells), COLUMNS)]), CONTENT / f'island/turning/{name}.webp')


def main(asked):
    for name, (make, line, *_) in TOYS.items():
        with thing(name, line):
            make()
    passes.set_up()
    inks = ink.Inks()
    # At the edge of a head they have its line.
    inks.lines[inks.kinds == 'eye'] = ink.colour('8A4A06')
    for name, (_, _, side, up, down) in TOYS.items():
        if not asked or name in asked:
            print(f'island: {name}', flush=True)
            write(inks, name, side, up, down)


main(sys.argv[sys.argv.index('--') + 1:])
