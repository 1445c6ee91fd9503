"""The worksheets. A line of a worksheets.list names a picture, the exercise on it, and its width in canvas units:

    worksheet_3 = adding 1754

Each exercise is a function below. Its tasks are numbers; how many things are drawn, where a hop lands and what the
example says is worked out from them. No sheet has words: a friend shows what to do, and the first task is solved in
dashes. The page lies between A4 and Letter in shape, so that it fills either.
"""

from pathlib import Path

import pictures
import worksheet_shapes
from parts import Failure, Part, entries, stamp
from worksheet_shapes import (
    EDGE,
    FAINT,
    INK,
    PENCIL,
    at,
    box,
    child,
    crayon,
    dot,
    drawing,
    figure,
    head,
    line,
    oval,
    text,
    thing,
    traced,
)

WIDTH, HEIGHT = 1100, 800
LEFT, TOP, RIGHT, BOTTOM, GAP = 30, 146, 1070, 762, 14  # of the tasks
# Beside each crayon stands something of its colour, for sheets that are printed in black.
PAINTS = {
    "yellow": ("#FFD93B", "banana"),
    "orange": ("#FF9A3C", "tangerine"),
    "red": ("#F4524D", "red-apple"),
    "green": ("#6CCB4B", "four-leaf-clover"),
    "blue": ("#4DB2F5", "droplet"),
    "brown": ("#A9703F", "chestnut"),
}
PALE = "#FFD9A8"  # what the example has been coloured with


def page(friend, hint, tasks):
    """A friend who shows what to do (the middle of the bubble is 0 0), a line for the name, and the tasks."""
    bubble = "M190 34H440q22 0 22 22V102q0 22 -22 22H190q-22 0 -22 -22V98L146 92L168 76V56q0 -22 22 -22z"
    face = head(friend, 86, 92 if friend == "Mirel" else 80, 0.245 if friend in ("Tovik", "Mirel") else 0.29)
    name = child(566, 90) + drawing("pencil", 622, 92, 44) + line(f"M604 118H{RIGHT}", INK, 2)
    return (
        face + line(bubble, EDGE, 2, "#fff") + at(315, 79, hint) + name + tasks + text(550, 779, "Abacoro", 15, FAINT)
    )


def cards(columns, tasks, draw):
    """A card for each task. `draw` gets whether it is the example, and the task; the middle of the card is 0 0."""
    wide = (RIGHT - LEFT + GAP) / columns
    high = (BOTTOM - TOP + GAP) / (len(tasks) // columns)
    card = box((GAP - wide) / 2, (GAP - high) / 2, wide - GAP, high - GAP)
    return "".join(
        at(
            LEFT - GAP / 2 + (place % columns + 0.5) * wide,
            TOP - GAP / 2 + (place // columns + 0.5) * high,
            card + draw(place == 0, *task),
        )
        for place, task in enumerate(tasks)
    )


def spots(count, across, step, x=0, y=0):
    """Places in even rows of at most so many, around x y."""
    rows = -(-count // across)
    lengths = [count // rows + (row < count % rows) for row in range(rows)]
    return [
        (x + (place - (length - 1) / 2) * step, y + (row - (rows - 1) / 2) * step)
        for row, length in enumerate(lengths)
        for place in range(length)
    ]


def blank(x, y, answer=None):
    return box(x - 36, y - 36, 72, 72, INK, 12) + (traced(x, y, answer, 48) if answer is not None else "")


def equation(places, y, first, change, solved):
    words = [first, "+" if change > 0 else "−", abs(change), "="]
    written = "".join(text(x, y, word, 58) for x, word in zip(places, words))
    return written + blank(places[-1], y, first + change if solved else None)


def cross(x, y, reach):
    path = f"M{x - reach} {y - reach}l{2 * reach} {2 * reach}m0 {-2 * reach}l{-2 * reach} {2 * reach}"
    return line(path, "#fff", 8) + line(path, INK, 3.5)


def tracing():
    def task(_, number):
        counters = "".join(
            line(
                oval(-228 + place % 5 * 26, -14 + place // 5 * 28, 10),
                INK if place < number else EDGE,
                1.5,
                "#FF9A3C" if place < number else "none",
            )
            for place in range(10)
        )
        places = [-50, 32, 114, 196] if number < 10 else [-16, 156]
        numbers = "".join(traced(x, 0, number, 76, guided=x == places[0]) for x in places)
        return counters + line("M-92 -38H240M-92 38H240", EDGE, 1) + numbers

    hint = traced(-92, 0, 2, 58, True) + drawing("pencil", -42, 2, 52) + line("M4 0h36m-10 -10l10 10l-10 10", FAINT, 4)
    hint += text(84, 0, 2, 88, PENCIL)
    return page("Tovik", hint, cards(2, [(row + column,) for row in range(1, 6) for column in (0, 5)], task))


def counting():
    def task(solved, name, count, first):
        step = 78 if count < 9 else 64
        things = "".join(drawing(name, x, y, step - 10) for x, y in spots(count, 4 if count == 7 else 3, step, y=-46))
        choices = "".join(text(place * 96 - 96, 104, first + place, 58) for place in range(3))
        ring = line(oval((count - first) * 96 - 96, 104, 34), PENCIL, 3, dashes="5 8") if solved else ""
        assert first <= count < first + 3
        return things + line("M-140 58H140", EDGE, 1.5, dashes="2 8") + choices + ring

    hint = drawing("cookie", -108, 0, 46) + drawing("cookie", -58, 0, 46) + text(0, 0, 1, 44) + text(52, 0, 2, 44)
    hint += line(oval(52, 0, 26), PENCIL, 3) + text(104, 0, 3, 44)
    tasks = [
        ("red-apple", 3, 2),
        ("tropical-fish", 5, 5),
        ("baby-chick", 4, 2),
        ("lady-beetle", 7, 6),
        ("butterfly", 6, 4),
        ("strawberry", 9, 8),
    ]
    return page("Gorvo", hint, cards(3, tasks, task))


def adding():
    def task(solved, name, first, second):
        things = "".join(
            drawing(name, x, y, 46)
            for count, middle in ((first, -160), (second, 20))
            for x, y in spots(count, 3, 50, middle, -40)
        )
        return things + text(-70, -40, "+", 40, FAINT) + equation([-160, -70, 20, 116, 194], 50, first, second, solved)

    hint = drawing("carrot", -112, 0, 46) + text(-70, 0, "+", 44) + drawing("carrot", -28, 0, 46) + text(18, 0, "=", 44)
    hint += drawing("carrot", 66, 0, 46) + drawing("carrot", 108, 0, 46)
    tasks = [("carrot", 2, 1), ("balloon", 2, 2), ("snail", 3, 2), ("tulip", 4, 2), ("star", 3, 4), ("turtle", 5, 4)]
    return page("Mirel", hint, cards(2, tasks, task))


def taking_away():
    def task(solved, name, whole, gone, crossed):
        places = spots(whole, 8, 60, y=-44)
        things = "".join(drawing(name, x, y, 54) for x, y in places)
        crosses = "".join(cross(x, y, 23) for x, y in places[-gone:] if crossed)
        return things + crosses + equation([-150, -80, -10, 60, 140], 46, whole, -gone, solved)

    hint = (
        "".join(drawing("fish", x, 0, 44) for x in (-112, -64, -16, 66, 112)) + cross(-16, 0, 19) + text(24, 0, "=", 40)
    )
    # In the last two the child does the crossing out.
    tasks = [
        ("fish", 3, 1, True),
        ("cupcake", 4, 3, True),
        ("pear", 5, 2, True),
        ("ice-cream", 6, 2, True),
        ("doughnut", 7, 2, False),
        ("lollipop", 8, 5, False),
    ]
    return page("Tansa", hint, cards(2, tasks, task))


def hop(start, end, y, dashes="none"):
    way = 1 if end > start else -1
    arc = line(f"M{start} {y}Q{(start + end) / 2} {y - 56} {end - 3 * way} {y - 3}", PENCIL, 3, dashes=dashes)
    return arc + at(end - 3 * way, y - 3, line("M-6 -10L0 0L6 -10", PENCIL, 3), turn=-30 * way)


def number_line():
    def task(solved, first, change, shown):
        marks = [-478 + 62 * number for number in range(11)]
        ruler = line(f"M{marks[0]} 14H{marks[-1]}" + "".join(f"M{x} 6v16" for x in marks))
        ruler += "".join(text(x, 45, number, 30) for number, x in enumerate(marks))
        way = 1 if change > 0 else -1
        hops = "".join(
            hop(marks[number], marks[number + way], 2, "none" if solved else "3 7")
            for number in range(first, first + change, way)
            if shown
        )
        start = dot(marks[first], 14, 8, PENCIL) + head("Mirel", marks[first] - 14 * way, -24, 0.135)
        return ruler + hops + start + equation([222, 276, 330, 386, 460], 0, first, change, solved)

    hint = line("M-110 22H110M-90 15v14M-30 15v14M30 15v14M90 15v14") + hop(-90, -30, 10) + hop(-30, 30, 10)
    hint += dot(-90, 22, 7, PENCIL) + text(82, -14, "+2", 40, PENCIL)
    return page("Mirel", hint, cards(1, [(2, 3, True), (5, 2, True), (7, -3, True), (4, 5, False)], task))


def so_many():
    def task(solved, number, name):
        things = "".join(
            thing(name, -352 + place * 90, 0, 80, PALE if solved and place < number else "#fff") for place in range(10)
        )
        return text(-464, 0, number, 84) + line("M-412 -36V36", EDGE, 1.5, dashes="2 8") + things

    hint = text(-116, 0, 2, 54) + "".join(
        thing("star", x, 0, 46, fill) for x, fill in ((-64, PALE), (-14, PALE), (36, "#fff"))
    )
    tasks = [(3, "apple"), (5, "fish"), (2, "flower"), (8, "star"), (6, "mushroom")]
    return page("Gorvo", hint + at(100, 0, crayon("#FF9A3C"), 0.7, 130), cards(1, tasks, task))


def legend(numbered):
    def row(number, paint):
        colour, example = PAINTS[paint]
        return text(-78, 0, number, 56) + at(0, 0, crayon(colour), 0.85) + drawing(example, 78, 0, 44)

    high = (BOTTOM - TOP + GAP) / len(numbered)
    return "".join(
        at(955, TOP - GAP / 2 + (place + 0.5) * high, box(-115, (GAP - high) / 2, 230, high - GAP) + row(*entry))
        for place, entry in enumerate(numbered.items())
    )


def meadow():
    """The frame of a picture beside a legend, and its ground."""
    return box(LEFT, TOP, 796, BOTTOM - TOP, INK, width=2.8) + line(f"M{LEFT} 650Q230 590 430 630T826 620", width=2.8)


def colour_by_number():
    tree = line("M668 690Q690 600 684 470H732Q726 600 750 690Q708 702 668 690z", width=2.8, fill="#fff")
    tree += line(
        "M650 490C590 490 580 420 616 396C586 340 636 290 672 304C690 254 764 266 768 316C820 320 826 384 796 406"
        "C830 456 784 504 748 486C722 516 672 514 650 490z",
        width=2.8,
        fill="#fff",
    )
    apples = [(660, 436), (718, 336), (762, 432)]
    sun = line(oval(112, 228, 44), width=2.8) + "".join(
        at(112, 228, line("M54 0H68"), turn=turn) for turn in range(0, 360, 30)
    )
    scene = (
        meadow() + tree + sun + "".join(thing("apple", x, y, 62) for x, y in apples) + figure("Tovik", 350, 356, 0.8)
    )
    scene += thing("cloud", 640, 212, 150) + thing("heart", 104, 470, 84, turn=-12) + thing("star", 110, 700, 86)
    paints = {1: "yellow", 2: "orange", 3: "red", 4: "green", 5: "blue", 6: "brown"}
    places = {
        1: [(112, 228), (350, 600), (110, 702), (302, 410)],
        2: [(350, 272), (256, 572), (462, 534), (304, 702), (396, 702), (292, 560)],
        3: [(x, y + 6) for x, y in apples] + [(104, 470)],
        4: [(658, 362), (580, 706), (196, 664)],
        5: [(640, 208), (350, 521)],
        6: [(708, 590), (350, 218), (208, 340), (492, 340), (535, 545)],
    }
    scene += "".join(text(x, y, number, 27) for number in places for x, y in places[number])
    hint = thing("heart", -98, 0, 62) + text(-98, -2, 3, 30) + at(-6, 0, crayon(PAINTS["red"][0]), 0.8)
    return page("Tovik", hint + thing("heart", 92, 0, 62, "#FFB4B0"), scene + legend(paints))


def dot_to_dot():
    # Half a rocket from its tip down: a dot, and where its number stands. The other half mirrors it.
    half = [
        (72, -222, 24, -12),
        (118, -130, 28, -6),
        (130, -20, 30, 0),
        (122, 80, 28, -14),
        (200, 150, 28, -10),
        (214, 262, 30, 8),
        (104, 196, 4, 30),
        (58, 196, -6, -26),
        (48, 246, 28, 12),
    ]
    dots = [(0, -280, 0, -24), *half, (0, 316, 32, 4), *[(-x, y, -aside, down) for x, y, aside, down in reversed(half)]]
    corners = [f"{x} {y}" for x, y, *_ in dots]
    rocket = line("M" + "L".join(corners[:3]), PENCIL, 3, dashes="5 8") + line(
        f"M{corners[-1]}L{corners[0]}", width=2.8
    )
    rocket += "".join(
        dot(x, y, 5.5) + text(x + aside, y + down, number, 29) for number, (x, y, aside, down) in enumerate(dots, 1)
    )
    rocket += line(oval(0, -70, 88), width=2.8) + line(oval(0, -70, 74), width=2.8) + head("Tansa", 0, -64, 0.34, False)
    rocket += thing("star", 0, 96, 84)
    planet = line(oval(0, 0, 62), width=2.8) + line(
        "M-58 -22C-150 14 -70 40 0 34S150 14 58 -22M-61 -8C-100 10 -50 22 0 19S100 10 61 -8", width=2.8
    )
    moon = line("M20 -70A72 72 0 1 0 70 26A58 58 0 0 1 20 -70z", width=2.8)
    stars = [
        (330, 220, 56),
        (96, 440, 64),
        (230, 520, 44),
        (800, 230, 50),
        (1000, 410, 60),
        (110, 690, 76),
        (830, 420, 40),
    ]
    scene = box(LEFT, TOP, RIGHT - LEFT, BOTTOM - TOP) + at(540, 458, rocket, 0.9) + at(180, 300, planet, turn=-18)
    scene += at(960, 260, moon) + "".join(thing("star", x, y, size, turn=x % 40 - 20) for x, y, size in stars)
    scene += figure("Gorvo", 920, 550, 0.4)
    steps = [(-110, 24), (-50, 0), (10, 24), (100, 0)]
    hint = line("M-110 24L-50 0L10 24L46 14", PENCIL, 3) + drawing("pencil", 64, -4, 44)
    hint += "".join(dot(x, y, 5) + text(x, y - 20, number, 26) for number, (x, y) in enumerate(steps, 1))
    return page("Tansa", hint, scene)


def colour_by_sum():
    paints = {2: "yellow", 3: "red", 4: "blue", 5: "green"}
    balloons = [
        (262, 232, 1, 1),
        (404, 228, 2, 2),
        (550, 228, 4, -1),
        (700, 232, 3, 2),
        (460, 372, 1, 2),
        (612, 376, 5, -1),
        (752, 390, 3, -1),
        (690, 528, 4, 1),
    ]
    hand = (326, 556)
    scene = meadow() + "".join(
        line(f"M{x} {y + 72}Q{x - 10} {max(y + 110, 480)} {hand[0]} {hand[1]}", FAINT, 1.5) for x, y, *_ in balloons
    )
    for x, y, first, change in balloons:
        assert first + change in paints
        sign = "+" if change > 0 else "−"
        scene += thing("balloon", x, y, 138) + text(x, y - 8, f"{first} {sign} {abs(change)}", 40)
    scene += figure("Mirel", 216, 486, 0.55) + thing("cloud", 104, 214, 110)
    scene += "".join(
        thing(name, x, y, 70) for name, x, y in [("flower", 440, 700), ("mushroom", 560, 706), ("flower", 760, 700)]
    )
    hint = (
        text(-74, 0, "2 + 1 = 3", 34)
        + at(40, 0, crayon(PAINTS["red"][0]), 0.7)
        + thing("balloon", 110, -2, 56, "#FFB4B0")
    )
    return page("Mirel", hint, scene + legend(paints))


def comparing():
    def task(solved, name, left, right):
        things = "".join(
            thing(name, x, y, 54, PALE if solved and count == max(left, right) else "#fff")
            for count, middle in ((left, -146), (right, 146))
            for x, y in spots(count, 3, 62, middle, -26)
        )
        sign = line("M-16 -18L18 0L-16 18" if left > right else "M16 -18L-18 0L16 18", "#76839A", 2.5, dashes="3 6")
        numbers = text(-146, 68, left, 44) + text(146, 68, right, 44)
        return things + numbers + at(0, 46, line(oval(0, 0, 38), INK, 2) + (sign if solved else ""))

    hint = "".join(
        at(
            x,
            0,
            text(0, 0, sign, 50, PENCIL)
            + "".join(
                dot(side, y, 7, "#FF9A3C") for side, count in ((-26, left), (26, right)) for _, y in spots(count, 1, 19)
            ),
        )
        for x, left, sign, right in ((-96, 3, "&gt;", 1), (0, 2, "=", 2), (96, 1, "&lt;", 3))
    )
    tasks = [("apple", 4, 2), ("fish", 1, 3), ("star", 5, 3), ("heart", 3, 3), ("mushroom", 2, 6), ("flower", 6, 5)]
    return page("Tovik", hint, cards(2, tasks, task))


EXERCISES = {
    exercise.__name__: exercise
    for exercise in (
        tracing,
        counting,
        adding,
        taking_away,
        number_line,
        so_many,
        colour_by_number,
        dot_to_dot,
        colour_by_sum,
        comparing,
    )
}


def listed(file):
    for place, name, recipe in entries(file):
        exercise, _, width = recipe.partition(" ")
        if exercise not in EXERCISES or not width.isdigit():
            raise Failure(f"{place}: expected one of {', '.join(EXERCISES)}, and a width")

        def make(target, place=place, exercise=exercise, width=int(width)):
            svg = (
                f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{width * HEIGHT // WIDTH}"'
                f' viewBox="0 0 {WIDTH} {HEIGHT}"><rect width="{WIDTH}" height="{HEIGHT}" fill="#fff"/>'
                f'<g color="{INK}" stroke-linecap="round" stroke-linejoin="round">{EXERCISES[exercise]()}</g></svg>'
            )
            pictures.cached([svg], target, lambda: pictures.paint(place, pictures.with_drawings(place, svg), target))

        sources = (Path(__file__), worksheet_shapes.__file__, pictures.SET)
        yield name, Part(" ".join([recipe, *map(stamp, sources)]), make)
