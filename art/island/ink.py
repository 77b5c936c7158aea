"""Draws pixels as the rest of the game is drawn: clear colours in soft light, and thin dark lines around them."""
from colorsys import rgb_to_hsv
import numpy as np
from scipy import ndimage
from ground import PLACES, fall_side
from passes import SUN, VIEW
from shapes import GROUND, lights, paints, solids

MEADOW = ['ACE85C', '93DC4C', '79CE42', '62BE3A']
LEAVES = ['2B8C3E', '41A93C', '5FC647', '86DA52', 'ABEC66']
CLIFF = ['E0A06A', 'CC8262', 'B36A68', '955376', '7C4688', '673C9A']
LINES = {'grass': '14551B', 'skirt': '14551B', 'rock': '47205C', 'fall': '15569F', 'water': '123F8C'}
# Where stripes are pale, they have the line of their neighbours
STRIPED = {'ferrisRimF': '7A1238', 'ferrisFront': '5A2C0B', 'carouselFloor': '2E1A75', 'lighthouse': '6E0F1D', 'carouselRoof': '6E0F1D', 'bakery': '5A2C0B',
           'windmillSails': '4E240A', 'balloon': '5A1A14'}
PALE = 'FFF8F0', 'FFF3DC', 'FFFFFF'
CREVICE, CREVICE_OF_GRASS = np.array([0.70, 0.57, 0.62], np.float32), np.array([0.42, 0.66, 0.46], np.float32)
BALANCE = np.array([0.3, 0.55, 0.15], np.float32)


def colour(name):
    return np.array([int(name[i:i + 2], 16) / 255 for i in (0, 2, 4)], np.float32)


def step(low, high, x):
    t = np.clip((x - low) / (high - low), 0, 1)
    return t * t * (3 - 2 * t)


def mix(a, b, t):
    return a + (b - a) * t


def line_colour(paint):
    if paint.kind in LINES:
        return LINES[paint.kind]
    hue, vivid, bright = rgb_to_hsv(*colour(paint.colour))
    hue *= 360
    if bright < 0.45:
        return '1B1650'
    if 0.1 <= vivid < 0.36 and 20 < hue < 60:
        return '7A4214'
    if vivid < 0.3:
        return '4D4A8C'
    if 14 <= hue < 46 and bright < 0.86:
        return '4E240A'
    return next(line for end, line in ((14, '6E0F1D'), (40, '8A3C05'), (66, '8A4A06'), (165, '155C1B'), (188, '0C4A60'), (236, '123F8C'), (290, '2E1A75'), (345, '7A1238'),
                                       (361, '6E0F1D')) if hue < end)


class Inks:
    """What the pixels' numbers of solids and paints stand for; the first is the sky."""
    def __init__(self):
        self.colours = np.stack([colour(name) for name in ('FFFFFF', *(paint.colour for paint in paints))])
        self.kinds = np.array(['', *(paint.kind for paint in paints)])
        self.lines = np.stack([colour(name) for name in ('4D4A8C', *map(line_colour, paints))])
        self.pale = np.array([True, *(paint.colour in PALE for paint in paints)])
        self.layers = np.array(['', *(each.layer for each in solids)])
        self.things = np.array([-1, *(each.thing for each in solids)])
        self.widths = np.array([0, *(each.line for each in solids)], np.float32)

    def shows(self, pixels, *kinds):
        return np.isin(self.kinds, kinds)[pixels.paint]


def shades(inks, pixels, density, heights):
    """The colours before any line, and how much of the sky they cover. The heights are those of the rows in the frame."""
    flat, (x, y, z), normal = inks.colours[pixels.paint], np.moveaxis(pixels.place, -1, 0), pixels.normal
    heights = np.broadcast_to(heights[:, None], pixels.paint.shape)
    grass, rock, fall, water = (inks.shows(pixels, kind) for kind in ('grass', 'rock', 'fall', 'water'))
    level = grass & (normal[..., 2] > 0.99)
    flat[grass] = meadow(x[grass], y[grass], heights[grass])
    flat[level] = grown(flat[level], x[level], y[level], z[level], *(side[~level & ~rock & (pixels.solid > 0)] for side in (x, y, z)))
    leaves = inks.shows(pixels, 'leaves')
    flat[leaves] = foliage(normal[leaves])
    sand = inks.shows(pixels, 'sand')
    flat[sand] = paved(flat[sand], x[sand], y[sand])
    flat[sand] *= mix(1, np.array([0.80, 0.66, 0.56], np.float32), sunk(sand, density)[sand][:, None])
    rim = grass & (normal[..., 2] < 0.93) & (pixels.sun > 0.3)
    flat[rim] = mix(flat[rim], colour('E4FCA0'), 0.6)
    skirt = inks.shows(pixels, 'skirt')
    flat[skirt] = mix(colour('2F9A34'), colour('5CC63E'), step(-0.5, 0.05, z[skirt] - np.where(z[skirt] > 0.5, 0.95, 0))[:, None])
    flat[rock] = cliff(x[rock], z[rock], normal[rock])
    bank = inks.shows(pixels, 'bank')
    flat[bank] = cliff(x[bank], z[bank] - 0.62, normal[bank])
    flat[inks.shows(pixels, 'pebble')] = colour('F6CDA2')

    built, glossy = ~inks.shows(pixels, 'grass', 'skirt', 'rock', 'fall', 'water'), inks.shows(pixels, 'gloss', 'lamp', 'glass')
    shaded = flat * np.array([0.95, 0.91, 0.94], np.float32)
    shaded[grass] = flat[grass] * np.array([0.66, 0.83, 0.66], np.float32)
    up = np.clip(normal[..., 2:] * 0.5 + 0.5, 0, 1)
    body = np.where(built[..., None], mix(flat * np.array([0.90, 0.87, 0.93], np.float32), mix(flat, 1, 0.10), up), flat)
    lit = step(0.02, 0.62, np.where(grass, ndimage.grey_closing(pixels.sun, size=(9, 9)), pixels.sun))[..., None]
    drawn = mix(np.minimum(shaded, body), body, lit)
    drawn[water] = mix(lagoon(x[water], y[water]) * np.array([0.78, 0.84, 0.97], np.float32), lagoon(x[water], y[water]), lit[water])
    drawn *= mix(np.where(grass[..., None], CREVICE_OF_GRASS, CREVICE), 1, step(0, 0.8, ndimage.gaussian_filter(pixels.open, 3))[..., None])
    grey, vivid = (drawn @ BALANCE)[..., None], ~(grass | fall | water)
    drawn[vivid] = np.clip(grey + (drawn - grey) * 1.22, 0, 1)[vivid] * 0.97 + 0.03
    shine = step(0.97, 0.98, normal @ np.array((SUN + VIEW).normalized(), np.float32)) * glossy * step(0.3, 0.5, pixels.sun)
    drawn = mix(drawn, 1, 0.34 * shine[..., None])

    down = z[fall]
    across = x[fall] / fall_side(down)
    streaks = np.broadcast_to(colour('46C6F2'), (fall.sum(), 3)).copy()
    streaks[abs(across) > 0.9] = colour('2C9FE0')
    for middle, wide, name, start, end in ((-0.74, 0.09, 'C4F4FF', 0.3, -3.1), (-0.46, 0.11, '8FE2FB', -0.5, -4.8), (-0.14, 0.13, 'D4F8FF', 0.3, -2.2),
                                           (0.16, 0.08, '9AE7FD', -0.9, -5.4), (0.44, 0.13, 'C4F4FF', 0.3, -3.9), (0.76, 0.08, 'A8ECFF', 0.1, -2.5)):
        taper = np.sqrt(np.clip((down - end) / 1.6, 0, 1) * np.clip((start - down) / 0.5, 0, 1))
        streaks[abs(across - middle) < wide * taper] = colour(name)
    # Where it bends over the edge.
    bend = step(-6.86, -7, y[fall]) * (down > -0.1 - 0.09 * np.sin(across * 9) * np.sin(across * 5 + 1))
    streaks = mix(streaks, colour('EAFCFF'), 0.9 * bend[:, None])
    drawn[fall] = mix(colour('35C3EE'), streaks, step(-5.25, -5.95, y[fall])[:, None])
    covered = (pixels.solid > 0).astype(np.float32)
    covered[fall] = step(-5.15, -3.3, down)
    return np.clip(drawn, 0, 1), covered


def meadow(x, y, height):
    """Mown in stripes; paler far away, deeper at the front and away from the sun."""
    far = np.clip((height - 690) / 1010, 0, 1)[:, None] * (len(MEADOW) - 1)
    grass = sum(np.clip(1 - abs(far - i), 0, 1) * colour(name) for i, name in enumerate(MEADOW))
    stripes = step(-0.06, 0.06, np.sin((x * 0.8 + y * 0.6) * 2.6 + 0.25 * np.sin(y * 0.9)))
    return mix(grass, colour('E2FF8C'), 0.17 * stripes[:, None]) * mix(np.array([0.84, 0.90, 0.90], np.float32), 1, step(7, -4, x - 0.4 * y)[:, None])


def foliage(normal):
    """Pale towards the sun, dark below."""
    lit = np.clip(normal @ np.array((-0.55, -0.1, 0.82), np.float32) * 0.68 + 0.31, 0, 1)[:, None] * (len(LEAVES) - 1)
    return sum(np.clip(1 - abs(lit - i), 0, 1) * colour(name) for i, name in enumerate(LEAVES))


def grown(grass, x, y, z, *taken):
    """With tufts and daisies, one in a square at most, and none where something else lies in its way."""
    side, (rows, columns) = 0.62, (24, 24)

    def squares(x, y, z):
        across, down = np.clip(x / side + columns / 2, 0, columns - 1), np.clip(y / side + rows / 2, 0, rows - 1)
        square = (down.astype(int) * columns + across.astype(int)) * 2 + (z > 0.5)
        luck = np.random.default_rng(5).random((3, rows * columns * 2))[:, square]
        return square, luck[0], (across % 1 - 0.5 - 0.3 * (luck[1] - 0.5)) * side, (down % 1 - 0.5 - 0.3 * (luck[2] - 0.5)) * side
    square, _, u, v = squares(*taken)
    free = np.bincount(square[np.hypot(u, v) < 0.2], minlength=rows * columns * 2) == 0
    square, luck, u, v = squares(x, y, z)
    tufts, daisies = free[square] & (luck < 0.14), free[square] & (luck > 0.97)
    grass = mix(grass, colour('2C8A2E'), 0.28 * (tufts * step(0.19, 0.1, np.hypot(u, (v + 0.1) * 1.8)))[:, None])
    for lean, start, tall in ((-0.55, -0.05, 0.2), (0.6, 0.05, 0.19), (0, 0, 0.29)):
        up = (v + 0.12) / tall
        off = u - start - lean * (v + 0.12)
        blade = tufts & (up > 0) & (up < 1) & (abs(off) < 0.045 * np.sqrt(np.clip(1 - up, 0, 1)))
        grass[blade] = np.where((off < 0.004)[blade][:, None], colour('58C03C'), colour('2F9434'))
    petals = np.hypot(u, v * 1.25) < 0.085 + 0.034 * np.cos(5 * np.arctan2(v, u))
    grass = mix(grass, colour('2C8A2E'), 0.35 * (daisies * step(0.18, 0.09, np.hypot(u - 0.02, (v + 0.04) * 1.25)))[:, None])
    grass[daisies & petals] = colour('FFFFFF')
    grass[daisies & (np.hypot(u, v * 1.25) < 0.042)] = colour('FFC928')
    return grass


def paved(floor, x, y):
    """Rings of flat stones on the round places."""
    for middle, down, radius in PLACES:
        far, angle = np.hypot(x - middle, y - down), np.arctan2(y - down, x - middle) / (2 * np.pi) + 0.5
        wide = radius / max(2, round(radius / 0.38))
        ring = (far / wide).astype(int)
        stones = np.maximum(1, ring * 6)
        along = angle * stones + 0.5 * (ring % 2)
        joint = np.minimum(abs(far / wide - np.rint(far / wide)) * wide, np.where(ring > 0, abs(along - np.rint(along)) * 2 * np.pi * far / stones, 1))
        here = far < radius
        tone = 0.04 * np.sin(ring * 2.3 + (along % stones).astype(int) * 4.1 + middle)
        floor = np.where(here[:, None], mix(floor * (1 + tone - 0.03)[:, None], colour('DDB272'), 0.55 * step(0.034, 0.014, joint)[:, None]), floor)
    return floor


def sunk(floor, density):
    """How much of the shadow of what is around it lies on a lower floor."""
    far = round(3.2 * density)
    around = np.pad(~floor, ((far, 0), (far, 0)), 'edge')[:floor.shape[0], :floor.shape[1]]
    return step(0.1, 0.9, ndimage.gaussian_filter(around.astype(np.float32), 1.3 * density))


def cliff(x, z, normal):
    """Layers of plump blocks: each is lit at its top, and dark where the next one begins."""
    deep = (0.3 - z - 0.16 * np.sin(x * 1.1 + 0.6) - 0.05 * np.sin(x * 3.7 + 1)) / 1.45
    layer, within = np.clip(deep.astype(int), 0, len(CLIFF) - 1), deep % 1
    along = x * (0.5 + 0.06 * (layer % 3)) + 0.41 * layer + 0.05 * np.sin(4 * z)
    joint = 1 - 2 * abs(along % 1 - 0.5)
    # A block's corners are round.
    edge = np.minimum(within, 1 - within) * 1.45 - 0.16 * step(0.16, 0, joint)
    rock = np.stack([colour(name) for name in CLIFF])[layer] * (1 + 0.05 * np.sin(np.floor(along) * 2.7 + layer * 1.9))[:, None]
    rock = mix(rock, colour('FFDCA0'), 0.42 * (step(0.5, 0.06, within) * step(0, 0.16, joint))[:, None])
    rock = mix(rock, colour('5A2A5E'), 0.38 * step(0.6, 1, within)[:, None])
    rock = mix(rock, colour('4E2456'), 0.6 * np.maximum(step(0.035, 0.005, edge), step(0.05, 0.02, joint))[:, None])
    return rock * mix(np.array([0.74, 0.70, 0.86], np.float32), 1.08, step(0.75, -0.75, normal[:, 0])[:, None])


def lagoon(x, y):
    """Pale at its shore, deep in its middle, and lower than the meadow: the bank throws a shadow on it."""
    def far(x, y):
        return np.hypot(x / 1.82, (y + 4.55) / 1.12)
    water = mix(colour('1C9FEA'), colour('62DDF6'), step(0.3, 0.98, far(x, y))[:, None])
    ripple = abs(np.sin(9 * y + 0.5 * np.sin(3.1 * x))) * (0.5 + 0.5 * np.sin(3.7 * x + 5 * y))
    water = mix(water, 1, 0.32 * step(0.8, 0.92, ripple)[:, None])
    bank = step(0.9, 1.02, far(x - 0.07, y + 0.17)) * (far(x, y) < 1.01)
    return mix(water, colour('0F63B4'), 0.5 * bank[:, None])


def _edges(inks, pixels, density):
    """Where a thing ends, and where something ends within it."""
    things, widths = inks.things[pixels.solid], inks.widths[pixels.solid]
    outer, inner = np.zeros(things.shape, bool), np.zeros(things.shape, bool)
    rows, columns = things.shape
    for dy, dx in ((0, 1), (1, 0)):
        a, b = (slice(0, rows - dy), slice(0, columns - dx)), (slice(dy, rows), slice(dx, columns))
        nearer, others = pixels.depth[a] <= pixels.depth[b], things[a] != things[b]
        ours = others & ((things[b] == -1) | ((things[b] == GROUND) & (things[a] > 0)) | ((things[a] > 0) & (things[b] > 0) & nearer))
        outer[a] |= ours
        outer[b] |= others & ~ours
        gap, repainted = abs(pixels.depth[a] - pixels.depth[b]), pixels.paint[a] != pixels.paint[b]
        bent = (pixels.solid[a] != pixels.solid[b]) & ((pixels.normal[a] * pixels.normal[b]).sum(-1) < 0.72)
        within = ~others & (things[a] > 0) & ((gap > 0.07) | repainted & (bent | (pixels.solid[a] != pixels.solid[b]) & (gap > 0.03)))
        inner[a] |= within & nearer
        inner[b] |= within & ~nearer
    pieces, count = ndimage.label(inner, np.ones((3, 3)))
    sizes = np.bincount(pieces.ravel(), minlength=count + 1)
    sizes[0] = 0
    return outer & (widths > 0), sizes[pieces] > 26 * density


def draw(inks, pixels, density, top, thick=0.5, bold=1.5):
    """The colours, what they cover, and the outer line: how much of it lies on a pixel, and whose it is.
    It lies outside of what it surrounds, so that pictures fit over each other."""
    flat, covered = shades(inks, pixels, density, top + (np.arange(pixels.solid.shape[0]) + 0.5) / density)
    things, (outer, inner) = inks.things[pixels.solid], _edges(inks, pixels, density)
    far, (row, column) = ndimage.distance_transform_edt(~outer, return_indices=True)
    owner, paint = pixels.solid[row, column], pixels.paint[row, column]
    same, wide = inks.things[owner] == things, inks.widths[owner] * thick * bold * density
    outside = ~same & ((things <= GROUND) | (pixels.depth > pixels.depth[row, column] - 0.05))
    line = np.where(outside, np.clip(wide * 0.78 - far + 1, 0, 1), np.clip(wide * 0.22 - far + 0.5, 0, 1) * same)
    colours = inks.lines[paint]
    for layer, name in STRIPED.items():
        colours[(inks.layers[owner] == layer) & (inks.pale[paint] | (layer == 'balloon'))] = colour(name)
    if inner.any():
        far, (row, column) = ndimage.distance_transform_edt(~inner, return_indices=True)
        wide = np.minimum(4.3, inks.widths[pixels.solid[row, column]] * 0.55) * thick * density
        thin = np.clip(wide * 0.5 - far + 0.8, 0, 1) * (inks.things[pixels.solid[row, column]] == things)
        flat = mix(flat, mix(flat * 0.55, inks.lines[pixels.paint[row, column]], 0.75), thin[..., None] * 0.6)
    covered = np.maximum(covered, line * (inks.kinds[paint] != 'fall') * (owner > 0))
    return mix(flat, colours, line[..., None]), covered, line, owner


def evening(inks, pixels, drawn, line, warmth):
    """The same in the evening's light: cool, but warm near the lights."""
    green = step(0.04, 0.16, drawn[..., 1] - np.maximum(drawn[..., 0], drawn[..., 2]))[..., None]
    night = mix(drawn * np.array([0.72, 0.62, 0.92], np.float32) + np.array([0.03, 0.01, 0.05], np.float32),
                drawn * np.array([0.56, 0.74, 0.66], np.float32) + np.array([0.02, 0, 0.12], np.float32), green)
    near = np.full(pixels.paint.shape, warmth, np.float32)
    for light in lights:
        near += np.clip(1 - np.sqrt(((pixels.place - np.array(light.place, np.float32)) ** 2).sum(-1)) / light.reach, 0, 1) * light.strength
    near = ((step(0.05, 0.35, np.clip(near, 0, 1)) * 0.45 + step(0.4, 0.8, np.clip(near, 0, 1)) * 0.4) * (pixels.solid > 0))[..., None]
    warm = np.clip(drawn * np.array([1.08, 0.96, 0.74], np.float32) + np.array([0.07, 0.03, 0], np.float32), 0, 1)
    lit, bare = mix(night, warm, near), (line < 0.5) & (pixels.solid > 0)
    lit[bare & inks.shows(pixels, 'glass')] = colour('FFDE7A')
    lamps = bare & inks.shows(pixels, 'lamp')
    lit[lamps] = mix(drawn[lamps], colour('FFF3B8'), 0.55)
    return lit


def glow(inks, pixels, drawn, density):
    """What lamps and windows throw on what is around them."""
    shining = inks.shows(pixels, 'glass', 'lamp').astype(np.float32)
    around = ndimage.gaussian_filter(shining, 7 * density) * 1.5 + ndimage.gaussian_filter(shining, 2.5 * density) * 0.5
    return 1 - (1 - drawn) * (1 - np.clip(around, 0, 0.75)[..., None] * colour('FFB45A') * 0.8)
