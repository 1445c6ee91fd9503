"""Fonts: for the app (fonts.list) and for the letters in drawings."""

import os
import struct
import zlib
from pathlib import Path

from parts import Failure, Part, entries, stamp

# The npm packages, then Debian's fonts.
PLACES = [Path("node_modules"), Path("/usr/share/fonts/truetype"), Path("/usr/share/fonts/opentype")]
LICENCE = Path("node_modules/@fontsource/baloo-2/LICENSE")  # the Open Font Licence, whole
LETTERS = "node_modules/@fontsource/baloo-2/files/baloo-2-{}-{}-normal.woff"


def sources(file):
    """The fonts of a list: name in the app -> file."""
    found = {}
    for place, name, source in entries(file):
        found[name] = next((folder / source for folder in PLACES if (folder / source).exists()), None)
        if not found[name]:
            raise Failure(f"{place}: there is no font {source}")
    return found


def listed(file):
    for name, source in sources(file).items():
        yield name, Part(f"{source} {stamp(source)}", lambda target, source=source: target.write_bytes(unpacked(source)))


def licence(file):
    """Of all fonts of a list: what each says of its makers, and the text that they share."""
    fonts = sources(file)

    def make(target):
        makers = "".join(f"{name}: {maker(unpacked(source))}\n" for name, source in fonts.items())
        target.write_text(f"{makers}\n{LICENCE.read_text()}")

    return Part(" ".join(f"{source} {stamp(source)}" for source in (LICENCE, *fonts.values())), make)


def maker(font):
    """The line of copyright in a font, or in the first one of a collection."""
    start = struct.unpack(">I", font[12:16])[0] if font[:4] == b"ttcf" else 0
    tables = struct.iter_unpack(">4s4xII", font[start + 12 :][: 16 * struct.unpack(">H", font[start + 4 : start + 6])[0]])
    names = next(offset for tag, offset, _ in tables if tag == b"name")
    count, texts = struct.unpack(">2xHH", font[names : names + 6])
    for platform, _, _, kind, length, offset in struct.iter_unpack(">6H", font[names + 6 : names + 6 + 12 * count]):
        if (platform, kind) == (3, 0):
            return font[names + texts + offset :][:length].decode("utf-16-be")
    raise Failure("a font does not say who made it")


def unpacked(source):
    """The bytes of a font; one packed for the web (WOFF) becomes plain TrueType."""
    data = source.read_bytes()
    if data[:4] == b"wOFF":
        kind, count = struct.unpack(">4s4xH", data[4:14])
        tables = [struct.unpack(">4s4I", data[44 + 20 * i : 64 + 20 * i]) for i in range(count)]
        power = count.bit_length() - 1
        head = struct.pack(">4s4H", kind, count, 16 << power, power, 16 * (count - (1 << power)))
        body = b""
        for tag, offset, packed, size, checksum in tables:
            head += struct.pack(">4s3I", tag, checksum, 12 + 16 * count + len(body), size)
            table = data[offset : offset + packed]
            body += (zlib.decompress(table) if packed < size else table) + bytes(-size % 4)
        data = head + body
    return data


def prepare_for_drawings(folder):
    """Lets the drawings use Baloo 2, and nothing else, so that they look the same on every machine."""
    settings = folder / "fonts.conf"
    text = f"<fontconfig><dir>{folder}</dir><cachedir>{folder}/cache</cachedir></fontconfig>"
    if not settings.exists() or settings.read_text() != text:  # it is new, or the whole folder was moved
        folder.mkdir(parents=True, exist_ok=True)
        for script in ("latin", "latin-ext"):
            for weight in (400, 500, 600, 700, 800):
                source = Path(LETTERS.format(script, weight))
                if not source.exists():
                    raise SystemExit(f"content: {source} is missing; ./check installs it")
                (folder / f"{script}-{weight}.ttf").write_bytes(unpacked(source))
        settings.write_text(text)
    (folder / "cache").mkdir(exist_ok=True)  # or the drawings, made side by side, would all try to make it at once
    os.environ["FONTCONFIG_FILE"] = str(settings)
