"""Fonts: for the app (fonts.list) and for the letters in drawings."""

import os
import struct
import zlib
from pathlib import Path

from parts import Failure, Part, entries, stamp

# The npm packages, then Debian's fonts.
PLACES = [Path("node_modules"), Path("/usr/share/fonts/truetype"), Path("/usr/share/fonts/opentype")]
LETTERS = "node_modules/@fontsource/baloo-2/files/baloo-2-{}-{}-normal.woff"


def listed(file):
    for place, name, source in entries(file):
        found = next((folder / source for folder in PLACES if (folder / source).exists()), None)
        if not found:
            raise Failure(f"{place}: there is no font {source}")
        yield name, Part(f"{source} {stamp(found)}", lambda target, found=found: unpack(found, target))


def unpack(source, target):
    """Copies a font; one packed for the web (WOFF) becomes a plain TrueType file."""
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
    target.write_bytes(data)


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
                unpack(source, folder / f"{script}-{weight}.ttf")
        settings.write_text(text)
    (folder / "cache").mkdir(exist_ok=True)  # or the drawings, made side by side, would all try to make it at once
    os.environ["FONTCONFIG_FILE"] = str(settings)
