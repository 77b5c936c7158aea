"""What Blender knows of every pixel: which solid and paint it shows, where that lies and turns, how much sun reaches it, and how open it lies."""
import os
import struct
import tempfile
from math import atan, cos, pi, radians, sin
import bpy
import numpy as np
from bpy_extras.object_utils import world_to_camera_view
from mathutils import Vector
from shapes import solids

FRAME = 1125, 2436
SUN = Vector((-0.66, -0.26, 1.15)).normalized()
VIEW = Vector((0, -cos(radians(43)), sin(radians(43))))
FAR = 48


class Pixels:
    def __init__(self, channels):
        def one(name):
            return next(values for channel, values in channels.items() if channel.endswith(name))
        self.solid = np.rint(one('IndexOB.X')).astype(np.int32)
        self.paint = np.where(self.solid == 0, 0, np.rint(one('IndexMA.X')).astype(np.int32))
        self.normal = np.stack([one('Normal.' + axis) for axis in 'XYZ'], -1)
        self.place = np.stack([one('Position.' + axis) for axis in 'XYZ'], -1)
        self.sun, self.open = (np.clip(one(name), 0, 1) for name in ('DiffDir.R', 'AO.R'))
        self.depth = np.where(self.solid == 0, np.float32(1e3), -(self.place @ np.array(VIEW, np.float32)))


def set_up():
    scene = bpy.context.scene
    sun, camera = bpy.data.lights.new('sun', 'SUN'), bpy.data.cameras.new('camera')
    sun.energy, sun.angle = pi, 0.12
    camera.sensor_fit, camera.angle, camera.clip_end = 'HORIZONTAL', 2 * atan(11.9 / 2 / FAR), 200
    for data, way in ((sun, SUN), (camera, VIEW)):
        body = bpy.data.objects.new(data.name, data)
        body.location, body.rotation_euler = Vector((0, -0.35, -0.2)) + way * FAR, way.to_track_quat('Z', 'Y').to_euler()
        scene.collection.objects.link(body)
    scene.camera, scene.world = bpy.data.objects['camera'], bpy.data.worlds.new('sky')
    scene.world.color, scene.world.light_settings.distance = (0, 0, 0), 1.1
    render, cycles, layer, file = scene.render, scene.cycles, bpy.context.view_layer, scene.render.image_settings
    render.engine, render.film_transparent, render.use_border, render.use_crop_to_border = 'CYCLES', True, True, True
    render.resolution_x, render.resolution_y = FRAME
    cycles.samples, cycles.max_bounces, cycles.use_adaptive_sampling, cycles.use_denoising, cycles.seed = 4, 0, False, False, 0
    cycles.pixel_filter_type, cycles.filter_width, cycles.use_auto_tile = 'BOX', 0.01, False
    layer.use_pass_normal = layer.use_pass_position = layer.use_pass_object_index = layer.use_pass_material_index = layer.use_pass_diffuse_direct = layer.use_pass_ambient_occlusion = True
    file.file_format, file.exr_codec, file.color_depth = 'OPEN_EXR_MULTILAYER', 'NONE', '32'
    layer.update()


def on_screen(point):
    x, y, _ = world_to_camera_view(bpy.context.scene, bpy.context.scene.camera, Vector(point))
    return x * FRAME[0], (1 - y) * FRAME[1]


def render(layers, box, density, casting=()):
    """The box is left, top, right and bottom in the frame. What casts is not seen itself, only its shadow."""
    scene = bpy.context.scene
    settings, (width, height) = scene.render, (int(side * density) for side in FRAME)
    settings.resolution_x, settings.resolution_y = width, height
    left, top, right, bottom = (round(side * density) + 0.01 for side in box)
    settings.border_min_x, settings.border_max_x = left / width, right / width
    settings.border_min_y, settings.border_max_y = (height - bottom + 0.02) / height, (height - top + 0.02) / height
    for each in solids:
        each.body.hide_render, each.body.visible_camera, each.body.visible_shadow = each.layer not in (*layers, *casting), each.layer in layers, each.shadow
    with tempfile.TemporaryDirectory() as folder:
        settings.filepath = os.path.join(folder, 'passes.exr')
        bpy.ops.render.render(write_still=True)
        with open(settings.filepath, 'rb') as file:
            return Pixels(_channels(file.read()))


def _channels(data):
    """Of an uncompressed OpenEXR file, which Blender writes but doesn't read in full."""
    at, attributes = 8, {}

    def word():
        nonlocal at
        start, at = at, data.index(0, at) + 1
        return data[start:at - 1].decode()
    while name := word():
        word()
        size, = struct.unpack_from('<i', data, at)
        attributes[name] = data[at + 4:at + 4 + size]
        at += 4 + size
    listed, kinds, start = attributes['channels'], [], 0
    while listed[start]:
        end = listed.index(0, start)
        kinds.append((listed[start:end].decode(), (np.uint32, np.float16, np.float32)[struct.unpack_from('<i', listed, end + 1)[0]]))
        start = end + 17
    left, top, right, bottom = struct.unpack('<4i', attributes['dataWindow'])
    width, height = right - left + 1, bottom - top + 1
    row = 8 + width * sum(np.dtype(kind).itemsize for _, kind in kinds)
    rows, found, start = np.frombuffer(data, np.uint8, row * height, at + 8 * height).reshape(height, row), {}, 8
    for name, kind in kinds:
        end = start + width * np.dtype(kind).itemsize
        found[name], start = np.ascontiguousarray(rows[:, start:end]).view(kind), end
    return found
