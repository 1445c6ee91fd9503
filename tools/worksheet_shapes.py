"""What the worksheets are drawn with: pieces of SVG text, in the units of a page of 1100 x 800."""

import re

INK, FAINT, EDGE, PENCIL = "#33415C", "#9AA5B8", "#8CC8D6", "#2B86D9"


def at(x, y, shapes, scale=1, turn=0):
    return f'<g transform="translate({x:g} {y:g}) rotate({turn}) scale({scale:g})">{shapes}</g>'


def line(path, colour=INK, width=2.5, fill="none", dashes="none"):
    return f'<path d="{path}" fill="{fill}" stroke="{colour}" stroke-width="{width:g}" stroke-dasharray="{dashes}"/>'


def oval(x, y, wide, high=None):
    """The path of an ellipse, by its middle and its radii."""
    high = high or wide
    return f"M{x - wide:g} {y:g}a{wide} {high} 0 1 0 {2 * wide} 0a{wide} {high} 0 1 0 {-2 * wide} 0z"


def dot(x, y, radius, colour=INK):
    return f'<circle cx="{x:g}" cy="{y:g}" r="{radius}" fill="{colour}"/>'


def box(x, y, wide, high, colour=EDGE, round=20, width=2):
    return (
        f'<rect x="{x:g}" y="{y:g}" width="{wide}" height="{high}" rx="{round}" fill="#fff" stroke="{colour}"'
        f' stroke-width="{width}"/>'
    )


def text(x, y, words, size=52, colour=INK):
    """With the middle of its digits at x y."""
    return (
        f'<text x="{x:g}" y="{y + size * 0.31:g}" font-family="Baloo 2" font-weight="600" font-size="{size}"'
        f' text-anchor="middle" fill="{colour}">{words}</text>'
    )


def drawing(name, x, y, size):
    return f'<image href="drawing:{name}" x="{x - size / 2:g}" y="{y - size / 2:g}" width="{size}" height="{size}"/>'


def child(x, y):
    """Stands before the line for the name."""
    face = line(oval(-25, 2, 5) + oval(25, 2, 5), INK, 2) + line(oval(0, 0, 24), INK, 2, "#fff")
    hair = line("M-23 -7Q-8 -8 2 -17Q10 -8 23 -7M0 -24q1 -9 9 -8M-9 9q9 10 18 0", INK, 2)
    return at(x, y, face + hair + dot(-9, 0, 2.5) + dot(9, 0, 2.5))


def crayon(colour):
    return line("M-50 -13H28L54 -3V3L28 13H-50z", INK, 2, colour) + line("M-38 -13V13M18 -13V13", INK, 2)


# ---- digits as a hand writes them: 60 wide, 100 high. Each stroke has the way in which it sets off, in degrees.
STROKES = {
    "0": [("M30 0C-8 0 -8 100 30 100C68 100 68 0 30 0", 150)],
    "1": [("M12 24L38 0V100", -43)],
    "2": [("M4 24C6 -8 56 -8 56 26C56 48 26 70 4 100H58", -62)],
    "3": [("M6 14C18 -8 54 -2 54 24C54 40 40 47 26 47C44 47 58 56 58 72C58 104 14 108 3 84", -36)],
    "4": [("M14 0L3 66H62", 99), ("M45 24V100", 90)],
    "5": [("M11 0L7 44C30 30 58 42 58 68C58 104 14 108 3 86", 95), ("M11 0H54", None)],
    "6": [("M48 3C18 -8 3 30 3 62C3 112 57 110 57 70C57 36 12 36 4 66", 176)],
    "7": [("M3 0H57L22 100", 0)],
    "8": [("M52 20C52 -7 8 -7 8 22C8 50 57 46 57 76C57 108 3 108 3 76C3 50 52 46 52 20", -118)],
    "9": [("M54 20C46 -10 4 -6 4 28C4 62 52 60 55 24V66C55 106 16 106 6 88", -132)],
}


def traced(x, y, number, high, guided=False):
    """A number in dashes, to be written over. A guided one shows where the pencil starts and which way it goes."""
    digits, shapes = str(number), ""
    for place, digit in enumerate(digits):
        strokes = "".join(line(path, "#DCEEFB", 17) for path, _ in STROKES[digit] if guided)
        strokes += "".join(line(path, "#76839A", 3.5, dashes="4 8") for path, _ in STROKES[digit])
        for path, way in STROKES[digit]:
            if guided and way is not None:
                start = map(float, re.findall(r"\d+", path)[:2])
                strokes += at(*start, dot(0, 0, 6, PENCIL) + line("M0 0H20M14 -6L21 0L14 6", PENCIL, 3.5), turn=way)
        shapes += at(place * 66 - len(digits) * 33 + 3, -50, strokes)
    return at(x, y, shapes, high / 100)


# ---- things to colour, about 100 across: what takes the colour, and the lines on it
THINGS = {
    "apple": (
        "M0 -26C22 -44 48 -24 44 6C41 34 20 52 0 42C-20 52 -41 34 -44 6C-48 -24 -22 -44 0 -26z",
        "M0 -26Q-1 -40 -8 -48M1 -35Q8 -52 26 -48Q20 -34 1 -35",
    ),
    "star": ("M0 -46L15 -17L47 -12L24 11L29 43L0 28L-29 43L-24 11L-47 -12L-15 -17z", ""),
    "fish": (
        "M-48 0C-30 -38 12 -34 26 -8L48 -26Q40 0 48 26L26 8C12 34 -30 38 -48 0z",
        "M-14 -14Q-5 0 -14 14" + oval(-29, -5, 2),
    ),
    "heart": ("M0 44C-72 -4 -36 -62 0 -24C36 -62 72 -4 0 44z", ""),
    "flower": (
        "M-15 -20C-24 -56 24 -56 15 -20C46 -40 60 6 24 8C52 32 14 60 0 25C-14 60 -52 32 -24 8C-60 6 -46 -40 -15 -20z",
        oval(0, 0, 13),
    ),
    "mushroom": (
        "M-46 6C-46 -56 46 -56 46 6H15L19 36Q0 50 -19 36L-15 6z",
        "M-15 6H15" + oval(-19, -14, 7) + oval(15, -20, 8),
    ),
    "balloon": ("M0 46C-58 22 -50 -50 0 -50C50 -50 58 22 0 46l6 8h-12z", ""),
    "cloud": ("M-34 20C-58 18 -54 -12 -32 -8C-30 -34 6 -36 12 -16C28 -26 42 -14 38 -4C58 -2 56 20 36 20z", ""),
}


def thing(name, x, y, size, fill="#fff", turn=0):
    shape, marks = THINGS[name]
    width = 250 / size
    return at(x, y, line(shape, INK, width, fill) + line(marks, INK, width), size / 100, turn)


# ---- the four friends. A figure is 750 high, with the middle of its head at 0 0.
FRIENDS = {  # fur, what is paler, inside of the ears
    "Tovik": ("#FBC25E", "#FFF4DA", "#E8A068"),
    "Mirel": ("#F6F4FD", "#FFFFFF", "#FFC4D4"),
    "Gorvo": ("#CE9868", "#F8E2C4", "#EBBE96"),
    "Tansa": ("#CDD3DF", "#FFFFFF", "#FFC4D4"),
}
MANE = (
    "M290 30c36-28 80-14 96 14c42-6 76 26 74 66c38 20 50 66 28 102c20 38 4 84-34 100c-4 42-42 70-84 62c-24 30-56 38-80"
    " 38s-56-8-80-38c-42 8-80-20-84-62c-38-16-54-62-34-100c-22-36-10-82 28-102c-2-40 32-72 74-66c16-28 60-42 96-14z"
)
EARS = {  # the left one, and its inside
    "Tovik": (oval(172, 130, 42), oval(172, 130, 22)),
    "Mirel": ("M204 150c-40-70-50-180-12-198c40-16 82 90 80 180z", "M218 128c-26-52-34-126-18-138c22-6 48 70 50 130z"),
    "Gorvo": (oval(172, 122, 46), oval(172, 122, 25)),
    "Tansa": ("M146 190Q126 100 152 62Q210 68 252 110z", "M166 160Q156 116 166 90Q196 96 218 120z"),
}


def both(shapes):
    return f'{shapes}<g transform="translate(580 0) scale(-1 1)">{shapes}</g>'


def head(name, x, y, scale, coloured=True):
    fur, pale, inside = FRIENDS[name] if coloured else ["#fff"] * 3
    width = (1.6 if coloured else 2.8) / scale
    shapes = line(MANE, INK, width, "#DD8355" if coloured else "#fff") if name == "Tovik" else ""
    shapes += both(line(EARS[name][0], INK, width, fur) + line(EARS[name][1], INK, width, inside))
    shapes += line(oval(290, 234, 156, 142), INK, width, fur) + line(oval(290, 304, 84, 58), INK, width, pale)
    eye = line(oval(226, 206, 30, 36), INK, width, "#fff") + line(oval(231, 210, 17, 23), INK, width, INK)
    shapes += (
        both(eye + line("M200 158q26 -18 52 -4", INK, width)) + dot(237, 200, 8, "#fff") + dot(355, 200, 8, "#fff")
    )
    shapes += line("M250 308q40 62 80 0q-40 16-80 0z", INK, width, "#FF8A96" if coloured else "#fff")
    if name in ("Tovik", "Gorvo"):
        shapes += line("M264 260q26 -14 52 0q-4 24 -26 27q-22 -3 -26 -27z", INK, width, INK)
    else:
        shapes += line("M272 262q18 -14 36 0q-4 16 -18 20q-14 -4 -18 -20z", INK, width, inside)
    if name == "Mirel":
        shapes += line("M278 316h24v13q-12 6-24 0z", INK, width, "#fff")
    if name == "Tansa":
        shapes += both(line("M190 290L116 280M190 312L122 324M264 98l5 32M290 94v40", INK, width))
    return at(x, y, at(-290, -234, shapes), scale)


def figure(name, x, y, scale):
    """In outline, waving; the raised hand is at 200 130."""
    width = 2.8 / scale

    def parts(*paths):
        return "".join(line(path, INK, width, "#fff") for path in paths)

    tail = {"Mirel": [oval(400, 616, 34)], "Gorvo": []}.get(
        name, ["M380 590C450 600 486 580 500 530l24 8C508 604 456 630 380 618z"]
    )
    if name == "Tovik":
        tail.append("M506 552c-44-22-24-74 28-88c28 34 20 84-28 88z")
    body = parts(*tail) + both(parts("M212 600h64v96h-64z", oval(232, 704, 54, 30)))
    body += parts(
        "M220 462c-62 24-90 78-88 130h54c4-34 22-54 46-70z",
        oval(159, 602, 31),
        "M360 464c56 14 92-10 104-54l52 10c-12 66-70 116-140 108z",
        oval(492, 402, 32),
        "M196 520c0-78 40-112 94-112s94 34 94 112l6 66c2 52-42 74-100 74s-102-22-100-74z",
        oval(290, 578, 58, 62),
        "M208 456c18-34 46-56 82-56s64 22 82 56c-20 28-46 44-82 44s-62-16-82-44z",
    )
    return at(x, y, at(-290, -274, body), scale) + head(name, x, y, scale, coloured=False)
