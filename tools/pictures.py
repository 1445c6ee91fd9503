"""Pictures: from our own drawings, and from lists of drawings in the npm package "fluent-emoji".

A line of a pictures.list:

    name = drawing [size [x y]] [option ...] [+ drawing [size [x y]] [option ...]] ...

    12      = teddy-bear                         128 canvas units wide and high
    13      = teddy-bear 100 flip                100 units, looking the other way
    green   = red-apple hue=100                  colours turned by 100 degrees
    basket  = basket 160 + red-apple 60 0 30     an apple of 60 units in it, 30 above the middle
    riddle  = elephant 200 plain=#4a5568         one colour, for guessing

Further options: turn=DEGREES (counter-clockwise), fade=0.5 (opacity). The picture is as large as its first drawing;
"drawing" is a name of the set: node_modules/@iconify-json/fluent-emoji/icons.json holds them all.
"line:red-apple" is the same thing as a line drawing, in the colour of its surroundings (black, or that of its frame).

What many pictures have in common, such as a cut edge or a rim, is drawn once, as a frame beside the list:

    7       = line:owl 80 frame=round ink=#2a6fd6

takes "_round.svg", whose size the picture has then. The drawings stand in the place of "{drawing}", with their middle
at 0 0, and the line's other options in the places that bear their names, here "{ink}".

Our own SVG files may hold drawings of the set as well: <image href="drawing:red-apple" x="8" y="8" width="60"
height="60"/>, with "transform" and "opacity" as usual. Such a file takes no shapes from its neighbours.
"""

import base64
import functools
import json
import math
import os
import re
import struct
import tempfile
import threading
from pathlib import Path
from xml.etree import ElementTree

import cache
import painter
from parts import Failure, Part, entries, stamp

SET = Path("node_modules/@iconify-json/fluent-emoji/icons.json")
LINE_SET = Path("node_modules/@iconify-json/fluent-emoji-high-contrast/icons.json")
ZOOM = 2  # pixels for a canvas unit
SVG = "http://www.w3.org/2000/svg"
ElementTree.register_namespace("", SVG)
loading = threading.Lock()
# In pixels. Graphics cards show nothing of a larger picture, or fill their memory with it.
LONGEST_SIDE, LARGEST_AREA = 8192, 4096 * 4096


@functools.cache
def drawing_set(file):
    return json.loads(file.read_text())


@functools.cache
def tools():
    """All that a picture depends on beside its own source: this file, the library, the drawing set and the letters."""
    files = (__file__, painter.__file__, "package-lock.json")
    return cache.digest(painter.VERSION, *(Path(file).read_bytes() for file in files))


def cached(sources, target, make):
    key = cache.digest(tools(), *sources)
    if cache.fetch(key, target) is None:
        make()
        cache.keep(key, target)


def with_neighbours(file):
    """An SVG file and all that it takes shapes from, by way of others too."""
    files = [file]
    for known in files:
        for name in sorted(set(re.findall(r"""href=["']([^"'#]+\.svg)""", known.read_text()))):
            neighbour = Path(os.path.normpath(known.parent / name))
            if neighbour.exists() and neighbour not in files:
                files.append(neighbour)
    return files


def drawing(file):
    """A picture from an SVG file; it is made again when one that it takes shapes from changes."""
    text = file.read_text()
    files = with_neighbours(file)
    borrows = 'href="drawing:' in text

    def make(target):
        sources = [source.read_bytes() for source in files]
        cached(sources, target, lambda: paint(file, with_drawings(file, text) if borrows else file, target))

    return Part(" ".join(map(stamp, files + [SET] * borrows)), make)


def with_drawings(place, text):
    """An SVG file with the drawings of the set in the places of its <image href="drawing:…"> elements.

    They come as small pictures: each of them has filters, and every filter takes memory for the whole page."""
    page = ElementTree.fromstring(text)
    view = page.get("viewBox", "").split()

    def fill(group, detail):
        for shape in group:
            scaled = re.search(r"scale\(([^)]*)\)", shape.get("transform", ""))
            finer = detail * max(abs(float(number)) for number in scaled[1].split()) if scaled else detail
            address = shape.get("href", "")
            if address.startswith("drawing:"):
                side = max(float(shape.get("width")), float(shape.get("height")))
                shape.set("href", small_picture(place, address.removeprefix("drawing:"), math.ceil(side * finer)))
            fill(shape, finer)

    fill(page, float(page.get("width")) / float(view[2]) if view else 1)
    return ElementTree.tostring(page, "unicode")


@functools.lru_cache(1000)
def small_picture(place, name, side):
    """A drawing of the set as a data address, finer than it will be seen: it may be turned and lie between pixels."""
    shapes, width, height, mirrored = find(place, name)
    if mirrored:
        shapes = f'<g transform="translate({width} 0) scale(-1 1)">{shapes}</g>'
    with tempfile.NamedTemporaryFile(suffix=".png") as picture:
        painter.paint(place, framework(width, height, shapes), picture.name, 2 * ZOOM * side / max(width, height))
        return "data:image/png;base64," + base64.b64encode(picture.read()).decode()


def framework(width, height, shapes):
    return (
        f'<svg xmlns="{SVG}" xmlns:xlink="http://www.w3.org/1999/xlink" width="{width}" height="{height}">{shapes}</svg>'
    )


def find(place, name):
    """A drawing of the set: its shapes, width, height, and whether it is shown mirrored."""
    with loading:
        icons = drawing_set(LINE_SET if name.startswith("line:") else SET)
    name = name.removeprefix("line:")
    twin = icons["aliases"].get(name, {})
    icon = icons["icons"].get(twin.get("parent", name))
    if not icon:
        raise Failure(f'{place}: the drawing set has no "{name}"')
    width, height = (icon.get(side, icons[side]) for side in ("width", "height"))
    return icon["body"], width, height, twin.get("hFlip", False)


def listed(file):
    for place, name, recipe in entries(file):
        asked = re.search(r" frame=(\S+)", recipe)
        frame = file.with_name(f"_{asked[1]}.svg") if asked else None
        if frame and not frame.exists():
            raise Failure(f"{place}: there is no {frame}")

        def make(target, place=place, recipe=recipe, frame=frame):
            around = [frame.read_text()] if frame else []
            svg = functools.partial(framed if frame else compose, place, recipe, *around)
            cached([recipe, *around], target, lambda: paint(place, svg(), target))

        yield name, Part(f"{recipe} {stamp(SET)} {stamp(frame) if frame else ''}", make)


def framed(place, recipe, frame):
    """The SVG text of a line that names a frame."""
    for word in {"frame", *re.findall(r"\{(\w+)\}", frame)} - {"drawing"}:
        given = re.search(rf" {word}=(\S+)", recipe)
        if not given:
            raise Failure(f'{place}: its frame needs "{word}"')
        recipe, frame = recipe.replace(given[0], ""), frame.replace(f"{{{word}}}", given[1])
    shapes, size = layered(place, recipe)
    return frame.replace("{drawing}", f'<g transform="translate({-size / 2} {-size / 2})">{shapes}</g>')


def paint(place, drawing, target):
    """Writes the picture of an SVG file, or of the text of one."""
    painter.paint(place, drawing, target, ZOOM)
    width, height = pixels(target)
    if max(width, height) > LONGEST_SIDE or width * height > LARGEST_AREA:
        target.unlink()
        raise Failure(
            f"{place}: {width / 2:g} x {height / 2:g} units are too much for one picture; cut it into pieces of at most"
            f" {LONGEST_SIDE // 2} units a side and the area of {LARGEST_AREA**0.5 / 2:g} x {LARGEST_AREA**0.5 / 2:g}"
        )


def pixels(file):
    with open(file, "rb") as picture:
        return struct.unpack(">II", picture.read(24)[16:])


def compose(place, recipe):
    """The SVG text of one line of a list."""
    shapes, size = layered(place, recipe)
    return framework(size, size, shapes)


def layered(place, recipe):
    """The drawings of a line on top of one another, and the side of the square that they fill."""
    layers, filters, canvas = [], [], None
    for layer, text in enumerate(recipe.split(" + ")):
        name, *words = text.split()
        numbers = [float(word) for word in words if re.fullmatch(r"-?\d+(\.\d+)?", word)]
        options = dict(word.partition("=")[::2] for word in words[len(numbers) :])
        size, x, y = (numbers + [128, 0, 0][len(numbers) :])[:3]
        canvas = canvas or size

        shapes, width, height, mirrored = find(place, name)
        scale = size / max(width, height)
        mirror = -1 if mirrored != ("flip" in options) else 1
        turn = -float(options.pop("turn", 0))
        opacity = float(options.pop("fade", 1))

        colours = ""
        if "hue" in options:
            colours = f'<feColorMatrix type="hueRotate" values="{float(options.pop("hue"))}"/>'
        if "plain" in options:
            colours = f'<feFlood flood-color="{options.pop("plain")}"/><feComposite in2="SourceAlpha" operator="in"/>'
        options.pop("flip", None)
        if options:
            raise Failure(f'{place}: unknown option "{next(iter(options))}"')

        filters.append(f'<filter id="layer{layer}" color-interpolation-filters="sRGB">{colours}</filter>' if colours else "")
        layers.append(
            f'<g transform="translate({canvas / 2 + x} {canvas / 2 - y}) rotate({turn}) scale({mirror * scale} {scale})"'
            f' opacity="{opacity}"' + (f' filter="url(#layer{layer})"' if colours else "") + ">"
            f'<g transform="translate({-width / 2} {-height / 2})">{shapes}</g></g>'
        )
    return "".join(filters + layers), canvas


def write_index(folder, files):
    """Tells the app every picture's size in canvas units, so that it need not open one to place it."""
    lines = []
    for path in files:
        width, height = pixels(folder / path)
        lines.append(f"{path.removesuffix('.png')} {width / 2:g} {height / 2:g}\n")
    index, text = folder / "Texture/index.txt", "".join(lines)
    if not lines:
        index.unlink(missing_ok=True)
    elif not index.exists() or index.read_text() != text:
        index.parent.mkdir(exist_ok=True)
        index.write_text(text)
