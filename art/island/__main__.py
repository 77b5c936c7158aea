"""Writes the pictures of content/island, and where each lies on the lobby's screen."""
import io
import json
import subprocess
import sys
from fnmatch import fnmatch
from math import cos, sin, tau
from pathlib import Path
from typing import NamedTuple
import numpy as np
from PIL import Image, ImageDraw
from scipy import ndimage
sys.dont_write_bytecode = True
sys.path.insert(0, str(Path(__file__).parent))
import buildings
import ground
import ink
import passes
from shapes import GROUND
from sunlight import sunlit
from writing import CONTENT, halved, picture_of, save, trimmed

ISLAND, WHEEL, TOP = (40, 496, 1100, 2016), [f'ferrisGond{i}' for i in range(8)], (380, 540, 700, 850)


class Picture(NamedTuple):
    """The box is the part of the frame that it must fit into. Pictures are half as dense as what is rendered for them.
    What stands on the ground is cut off by it, and by day it darkens the ground, also by the shadows of what moves on it."""
    box: tuple
    density: int = 3
    lights: tuple = ('day', 'dusk')
    ground: bool = False
    casting: tuple = ()
    warmth: float = 0


def standing(*box, casting=()):
    return Picture(box, lights=('day',), ground=True, casting=casting)


PICTURES = {
    'base': Picture(ISLAND, lights=('day',)), 'full': Picture(ISLAND, lights=('dusk',)),
    'lighthouse': standing(204, 520, 604, 974), 'treehouse': standing(658, 484, 1100, 1002), 'bakery': standing(82, 850, 466, 1206), 'garden': standing(730, 1170, 1062, 1502),
    'windmill': standing(74, 1080, 486, 1464), 'balloonStand': standing(782, 868, 1092, 1218, casting=('balloon',)), 'pier': standing(382, 1336, 794, 1570),
    'carouselFloor': standing(364, 778, 940, 1310, casting=('carouselColumn', 'carouselRoof')),
    'ferrisBack': standing(368, 636, 888, 928, casting=('ferrisRimB', 'ferrisRimF', 'ferrisFront', *WHEEL)),
    'boat1': Picture((376, 1328, 600, 1558), 4, ground=True, warmth=0.25), 'boat2': Picture((586, 1374, 758, 1560), 4, ground=True, warmth=0.25),
    'ducks': Picture((480, 1480, 656, 1582), 4, ground=True, warmth=0.25),
    'carouselColumn': Picture((502, 976, 624, 1206), 4, warmth=0.6), 'carouselRoof': Picture((370, 800, 756, 1152), warmth=0.6),
    'balloon': Picture((796, 848, 1034, 1186), warmth=0.5), 'windmillSails': Picture((72, 1146, 340, 1390), 4, warmth=0.3),
    'islet1': Picture((0, 1770, 170, 2000), 4), 'islet2': Picture((932, 1848, 1118, 2100), 4),
    'plot': Picture((94, 1278, 350, 1470), 4, ('day',)), 'plotRing': Picture((78, 1264, 366, 1482), 4, ('day',)),
    **{name: Picture(TOP, 4) for name in ('ferrisFront', 'ferrisRimB', 'ferrisRimF', *WHEEL)},
    'ponies': Picture((490, 1214, 636, 1362), 4, warmth=0.25),
}
# They turn, and their light would turn with them, or they are the ground.
EVENLY_LIT = 'base', 'plot', 'pony', 'ferrisRimB', 'ferrisRimF', 'windmillSails'
STANDING = [name for name, picture in PICTURES.items() if picture.ground and 'dusk' not in picture.lights]
SMALL = {
    'garden': (('garden',), (730, 1170, 1062, 1502)), 'harbour': (('pier', 'boat1', 'boat2', 'ducks'), (376, 1310, 760, 1590)), 'bakery': (('bakery',), (82, 850, 466, 1206)),
    'windmill': (('windmill', 'windmillSails'), (74, 1080, 486, 1464)), 'treehouse': (('treehouse',), (658, 484, 1014, 1002)),
    'carousel': (('carouselFloor', 'carouselColumn', 'ridden', 'carouselRoof'), (364, 778, 760, 1310)), 'balloon': (('balloonStand', 'balloon'), (782, 840, 1092, 1218)),
    'lighthouse': (('lighthouse',), (204, 520, 424, 974)), 'ferrisWheel': (('ferrisBack', 'ferrisRimB', 'ferrisRimF', 'ferrisFront', *WHEEL), (380, 520, 740, 900)),
}

# What otherwise belongs to the ground: its middle and half its size in the frame, with its colours from its line inwards.
BELOW = {'harbour': ((562.5, 1478), (186, 86), ('#15569F', '#BDF4FA', '#46C6F2')), 'treehouse': ((838, 880), (124, 60), ('#14551B', '#C4F07A', '#8CD84A'))}


def drawn(inks, name, picture, layers):
    """By each light."""
    pixels = passes.render(layers, picture.box, picture.density, picture.casting)
    bare = passes.render(('base',), picture.box, picture.density) if name in STANDING else None
    colours, covered, line, owner = ink.draw(inks, pixels, picture.density, picture.box[1])
    own = inks.layers[pixels.solid] == name
    if picture.ground:
        covered = np.where(own, 1, line * (inks.layers[owner] == name)).astype(np.float32)
    for light in picture.lights:
        shown, alpha = colours, covered
        if light == 'dusk':
            shown = ink.evening(inks, pixels, colours, line, picture.warmth)
            shown = ink.glow(inks, pixels, shown, picture.density) if name == 'full' else shown
        elif bare:
            onto = ~own & (pixels.solid > 0)
            sun, air = (ndimage.gaussian_filter(np.where(onto, np.clip(before - after, 0, 1), 0), picture.density)
                        for before, after in ((bare.sun, pixels.sun), (bare.open, pixels.open)))
            shadow = (1 - (1 - 0.42 * sun) * (1 - 0.55 * air)) * onto * (1 - covered)
            dark = np.where(inks.shows(pixels, 'water')[..., None], ink.colour('0B3E86'), ink.colour('14521C'))
            alpha = covered + shadow
            shown = (colours * covered[..., None] + dark * shadow[..., None]) / np.maximum(alpha, 1e-6)[..., None]
        image = halved(shown, alpha)
        if light == 'day' and not name.startswith(EVENLY_LIT):
            image = sunlit(image, (inks.things[pixels.solid] <= GROUND)[::2, ::2][:image.shape[0], :image.shape[1]])
        yield light, image


def write(inks, name, picture, places):
    if name == 'ponies':
        cells = [dict(drawn(inks, f'pony{i}', picture, (f'pony{i}',))) for i in range(buildings.PONIES)]
        images = {light: (np.vstack([np.hstack([cell[light] for cell in cells[row:row + 6]]) for row in range(0, len(cells), 6)]), 0, 0) for light in picture.lights}
        size = cells[0]['day'].shape
    else:
        layers = ['base', *STANDING] if name == 'full' else ['base', name] if picture.ground else [name]
        images, size = {light: trimmed(image) for light, image in drawn(inks, name, picture, layers)}, None
    for light, (image, left, top) in images.items():
        save(image, CONTENT / f'island/{light}/{name}.webp')
        (rows, columns), scale = (size or image.shape)[:2], picture.density / 2
        places[light][name] = picture.box[0] + left / scale, picture.box[1] + top / scale, columns / scale, rows / scale


def write_small(inks, name, side=440, line=4.6):
    """As large as its square allows, with lines that carry there and leave room for what is within."""
    layers, box = SMALL[name]
    pixels, thick = passes.render(layers, box, 4), 1
    for _ in range(2):
        image = halved(*ink.draw(inks, pixels, 4, box[1], thick, bold=1)[:2])
        image, *_ = trimmed(grounded(image, box, thick, *BELOW[name]) if name in BELOW else image, 0.02, 0)
        thick = line * max(image.shape) / 2 / 216 / 8
    rows, columns, _ = image.shape
    whole = max(rows, columns) + 8
    square = Image.new('RGBA', (whole, whole))
    square.paste(picture_of(image), ((whole - columns) // 2, (whole - rows) // 2))
    square.convert('RGBa').resize((side, side), Image.LANCZOS).convert('RGBA').save(CONTENT / f'island/small/{name}.webp', quality=90, method=6, alpha_quality=95)


def grounded(image, box, thick, middle, half, colours):
    """With the water around the landing stage, or the grass under the tree."""
    rows, columns, _ = image.shape
    ground, (x, y), (wide, deep) = Image.new('RGBA', (columns * 3, rows * 3)), ((at - start) * 6 for at, start in zip(middle, box)), half
    for more, paint in zip(((7 * thick, 7 * thick), (0, 0), (-12, -10)), colours):
        across, down = (wide + more[0]) * 6, (deep + more[1]) * 6
        ImageDraw.Draw(ground).ellipse((x - across, y - down, x + across, y + down), fill=paint)
    return np.asarray(Image.alpha_composite(ground.resize((columns, rows), Image.LANCZOS), picture_of(image)), np.float32) / 255


def write_souvenir(places):
    """The middle of the finished island, with its visitors."""
    whole = Image.new('RGBA', passes.FRAME)

    def put(image, x, y):
        whole.alpha_composite(image, (round(x), round(y)))

    def part(*names):
        for x, y, width, height, name in ((*places['day'][name], name) for name in names):
            put(Image.open(CONTENT / f'island/day/{name}.webp').convert('RGBA').resize((round(width), round(height)), Image.LANCZOS), x, y)

    def guest(name, height, *place):
        drawing = subprocess.run(['rsvg-convert', '-h', str(height), CONTENT / f'sprites/guest{name}.svg'], capture_output=True, check=True).stdout
        image, (x, y) = Image.open(io.BytesIO(drawing)).convert('RGBA'), passes.on_screen(place)
        put(image, x - image.width / 2, y - height)

    def ponies(places_round):
        sheet = Image.open(CONTENT / 'island/day/ponies.webp').convert('RGBA')
        width, height = (round(side) for side in places['day']['ponies'][2:])
        for turn in places_round:
            row, column = divmod(round((turn + 0.25) * buildings.PONIES) % buildings.PONIES, 6)
            cell = sheet.crop((column * sheet.width // 6, row * sheet.height // 4, (column + 1) * sheet.width // 6, (row + 1) * sheet.height // 4))
            put(cell.resize((width, height), Image.LANCZOS), 562.5 + 83.3 * cos(turn * tau) - width / 2, 1143.9 - 57 * sin(turn * tau) - height / 2)

    turns = sorted((i / 8 + 0.06 for i in range(8)), key=lambda turn: -sin(turn * tau))
    part('base', 'lighthouse', 'ferrisBack', 'ferrisRimB', *WHEEL, 'ferrisRimF', 'ferrisFront', 'treehouse')
    guest('Frog', 126, -1.85, 2.8, ground.HILL)
    guest('Fox', 126, 1.55, 2.85, ground.HILL)
    part('bakery', 'carouselFloor')
    ponies(turns[:4])
    part('carouselColumn')
    ponies(turns[4:])
    part('carouselRoof', 'balloonStand', 'balloon', 'windmill', 'windmillSails')
    guest('Bunny', 174, 2.05, -1.2, 0)
    guest('Bear', 129, -2.05, -2.2, 0)
    part('garden', 'pier', 'boat1', 'boat2', 'ducks')
    whole.crop((140, 500, 1010, 1370)).resize((450, 450), Image.LANCZOS).save(CONTENT / 'island/souvenir.webp', quality=90, method=6)


def main(asked):
    known = dict.fromkeys((*PICTURES, *SMALL, 'souvenir'))
    names = [name for name in known if not asked or any(fnmatch(name, each) for each in asked)]
    if not names:
        sys.exit(f'island: there is no {" or ".join(asked)} among {", ".join(known)}')
    ground.lay()
    buildings.build()
    passes.set_up()
    inks, files = ink.Inks(), {light: CONTENT / f'island/{light}.json' for light in ('day', 'dusk')}
    places = {light: {name: tuple(place.values()) for name, place in json.loads(file.read_text()).items()} for light, file in files.items()}
    for light in places:
        places[light] |= {f'at/{name}': (*(round(side, 1) for side in passes.on_screen(point)), 0, 0) for name, point in buildings.points().items()}
    for name in names:
        print(f'island: {name}', flush=True)
        if name in PICTURES:
            write(inks, name, PICTURES[name], places)
        if name in SMALL:
            write_small(inks, name)
        if name == 'souvenir':
            write_souvenir(places)
    for light, file in files.items():
        lines = (f'  {json.dumps(name)}: ' + json.dumps({side: int(value) if value == int(value) else round(value, 2) for side, value in zip('xywh', place)})
                 for name, place in sorted(places[light].items()))
        file.write_text('{\n' + ',\n'.join(lines) + '\n}\n')


main(sys.argv[sys.argv.index('--') + 1:])
