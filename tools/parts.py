"""What the makers of content share."""

import hashlib
from collections.abc import Callable
from dataclasses import dataclass
from pathlib import Path

FILM_PACK = "qneducation"  # tools/story makes it; it has no folder in packs/


class Failure(Exception):
    """A source that is wrong; the text names the file and what is wrong with it."""


@dataclass
class Part:
    """One file of the built content. It is made again when its inputs read differently."""

    inputs: str
    make: Callable[[Path], None]


def stamp(file):
    """Changes whenever the file does."""
    state = Path(file).stat()
    return f"{state.st_mtime_ns}-{state.st_size}"


def entries(file):
    """The lines "name = value" of a list; "#" at the start of a word begins a comment."""
    for number, line in enumerate(file.read_text().splitlines(), 1):
        line = f" {line}".split(" #")[0].strip()
        if not line:
            continue
        name, equals, value = (word.strip() for word in line.partition("="))
        if not name or not equals or not value:
            raise Failure(f"{file}:{number}: expected name = value")
        yield f"{file}:{number}", name, value


def note_sums(packs):
    """Notes what each pack is like, to the byte: from the web the app opens no other. `sha256sum -c` reads it, too."""
    sums, archives = packs / "SHA256SUMS", sorted(packs.glob("*.pack"))
    if sums.exists() and all(archive.stat().st_mtime < sums.stat().st_mtime for archive in archives):
        return
    lines = [f"{hashlib.sha256(archive.read_bytes()).hexdigest()}  {archive.name}\n" for archive in archives]
    sums.with_suffix(".new").write_text("".join(lines))
    sums.with_suffix(".new").replace(sums)
