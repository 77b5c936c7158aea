"""The solids that the island is built of, and the picture, the thing and the line that each belongs to."""
from contextlib import contextmanager
from math import cos, pi, sin, tau
from typing import NamedTuple
import bpy
from mathutils import Euler, Matrix, Vector


class Paint(NamedTuple):
    """The kind says how ink.py draws it: gloss, matt, lamp and glass, or a part of the ground."""
    colour: str
    kind: str = 'gloss'


class Solid(NamedTuple):
    body: object
    layer: str
    thing: int
    line: float
    shadow: bool


class Light(NamedTuple):
    """Where it is warm in the evening."""
    place: tuple
    reach: float
    strength: float


solids, paints, lights = [], [], []
GROUND = 0
_layer, _thing, _line, _things = 'base', GROUND, 9.5, 0

bpy.ops.wm.read_factory_settings(use_empty=True)


@contextmanager
def thing(layer=None, line=None):
    """What is made inside is one thing: a thick line runs around it, thin ones within."""
    global _layer, _thing, _line, _things
    before = _layer, _thing, _line
    _things += 1
    _layer, _thing, _line = layer or _layer, _things, line or _line
    yield
    _layer, _thing, _line = before


def onto(layer, line=8):
    """What the thing gets from here on lies in a picture of its own, such as what moves."""
    global _layer, _line
    _layer, _line = layer, line


def matt(colour):
    return Paint(colour, 'matt')


def lamp(colour):
    return Paint(colour, 'lamp')


def light(x, y, z, reach, strength=1.15):
    lights.append(Light((x, y, z), reach, strength))


def at(x=0, y=0, z=0, size=1, turn=(0, 0, 0)):
    sizes = size if isinstance(size, tuple) else (size, size, size)
    return Matrix.Translation((x, y, z)) @ Euler(turn).to_matrix().to_4x4() @ Matrix.Diagonal((*sizes, 1))


def _material(paint):
    paint = paint if isinstance(paint, Paint) else Paint(paint)
    if paint not in paints:
        paints.append(paint)
        material = bpy.data.materials.new(str(len(paints)))
        material.use_nodes, material.pass_index = True, len(paints)
        material.node_tree.nodes['Principled BSDF'].inputs['Base Color'].default_value = 1, 1, 1, 1
    return bpy.data.materials[str(paints.index(paint) + 1)]


def solid(points, faces, paint, place=at(), paint_of=None, edge=0, smooth=0.7, shadow=True):
    """One paint, or a list of them and for each face the place of its own. The edge is how far its corners are rounded."""
    mesh = bpy.data.meshes.new('solid')
    mesh.from_pydata(points, [], faces)
    for each in paint if isinstance(paint, list) else [paint]:
        mesh.materials.append(_material(each))
    if paint_of:
        mesh.polygons.foreach_set('material_index', paint_of)
    mesh.polygons.foreach_set('use_smooth', [True] * len(mesh.polygons))
    mesh.use_auto_smooth, mesh.auto_smooth_angle = True, smooth
    mesh.update()
    body = bpy.data.objects.new('solid', mesh)
    bpy.context.scene.collection.objects.link(body)
    body.matrix_world = place
    if edge:
        bevel = body.modifiers.new('edge', 'BEVEL')
        bevel.width, bevel.segments, bevel.limit_method, bevel.harden_normals = edge, 3, 'ANGLE', True
    solids.append(Solid(body, _layer, _thing, _line, shadow))
    body.pass_index = len(solids)
    return body


def turned(profile, paint, place=at(), sides=32, stripes=0, wobble=lambda angle, z: 1, shadow=True):
    """As from a lathe: the profile is a list of (radius, height)."""
    points = [(r * wobble(tau * i / sides, z) * cos(tau * i / sides), r * wobble(tau * i / sides, z) * sin(tau * i / sides), z)
              for r, z in profile for i in range(sides)]
    faces = [(j * sides + i, j * sides + (i + 1) % sides, (j + 1) * sides + (i + 1) % sides, (j + 1) * sides + i)
             for j in range(len(profile) - 1) for i in range(sides)]
    paint_of = [int(i * stripes / sides) % len(paint) if stripes else 0 for _ in profile[1:] for i in range(sides)]
    ends = [tuple(range(sides))[::-1], tuple(range((len(profile) - 1) * sides, len(profile) * sides))]
    return solid(points, faces + ends, paint, place, paint_of + [0, 0], shadow=shadow)


def ball(radius, paint, place=at(), sides=20):
    return turned([(max(0.001, radius * sin(pi * j / 12)), -radius * cos(pi * j / 12)) for j in range(13)], paint, place, sides)


def post(radius, height, paint, place=at(), sides=24, top=None, edge=0.04, shadow=True):
    top = top or radius
    return turned([(max(0.001, radius - edge), 0), (radius, edge), (top, height - edge), (max(0.001, top - edge), height)], paint, place, sides, shadow=shadow)


def rod(start, end, radius, paint, place=at()):
    start, way = Vector(start), Vector(end) - Vector(start)
    return post(radius, way.length, paint, place @ Matrix.Translation(start) @ way.to_track_quat('Z', 'Y').to_matrix().to_4x4(), 12, edge=0.005)


def block(width, depth, height, paint, place=at(), edge=0.05):
    points = [(x * width / 2, y * depth / 2, z * height) for x in (-1, 1) for y in (-1, 1) for z in (0, 1)]
    return solid(points, [(0, 1, 3, 2), (4, 6, 7, 5), (0, 4, 5, 1), (2, 3, 7, 6), (0, 2, 6, 4), (1, 5, 7, 3)], paint, place, edge=edge)


def gable(width, depth, height, paint, place=at(), edge=0.06):
    x, y = width / 2, depth / 2
    points = [(-x, -y, 0), (x, -y, 0), (x, y, 0), (-x, y, 0), (0, -y, height), (0, y, height)]
    return solid(points, [(3, 2, 1, 0), (0, 1, 4), (2, 3, 5), (1, 2, 5, 4), (3, 0, 4, 5)], paint, place, edge=edge)


def ring(radius, thick, paint, place=at(), sides=40, around=10, start=0, end=tau, shadow=True):
    points = []
    for i in range(sides + 1):
        angle = start + (end - start) * i / sides
        for j in range(around):
            far = radius + thick * cos(tau * j / around)
            points.append((far * cos(angle), far * sin(angle), thick * sin(tau * j / around)))
    faces = [(i * around + j, (i + 1) * around + j, (i + 1) * around + (j + 1) % around, i * around + (j + 1) % around)
             for i in range(sides) for j in range(around)]
    return solid(points, faces, paint, place, shadow=shadow)


def plate(outline, bottom, top, paint, place=at(), edge=0.04, shadow=True):
    sides = len(outline)
    points = [(x, y, bottom) for x, y in outline] + [(x, y, top) for x, y in outline]
    faces = [tuple(range(sides))[::-1], tuple(range(sides, 2 * sides))]
    faces += [(i, (i + 1) % sides, sides + (i + 1) % sides, sides + i) for i in range(sides)]
    return solid(points, faces, paint, place, edge=edge, shadow=shadow)


def disc(x, y, z, radius, paint, depth=None):
    return solid([(x + radius * cos(tau * i / 64), y + (depth or radius) * sin(tau * i / 64), z) for i in range(64)], [tuple(range(64))], paint)


def band(edges, paint, smooth=0.7):
    """A strip on the ground, between pairs of points."""
    return solid([point for pair in edges for point in pair], [(2 * i, 2 * i + 1, 2 * i + 3, 2 * i + 2) for i in range(len(edges) - 1)], paint, smooth=smooth)
