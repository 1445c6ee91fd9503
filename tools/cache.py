"""What takes long to make is kept under ~/.cache/abacoro by a digest of all that went into it, for every clone.

Any number of builds may use it at once: an entry appears whole or not at all. One that is damaged is made again, and
where nothing can be kept, everything is only slower.
"""

import contextlib
import fcntl
import hashlib
import os
import tempfile
import time
from pathlib import Path

FOLDER = Path(os.environ.get("XDG_CACHE_HOME") or Path.home() / ".cache") / "abacoro"
UNUSED_SECONDS = 30 * 24 * 3600


def digest(*parts):
    sign = hashlib.sha256()
    for part in parts:
        sign.update(hashlib.sha256(part if isinstance(part, bytes) else str(part).encode()).digest())
    return sign.hexdigest()


def fetch(key, target):
    """Writes the file that was kept under this key and answers its note; None if there is none."""
    try:
        sign, note, data = (FOLDER / key).read_bytes().split(b"\n", 2)
        os.utime(FOLDER / key)
    except (OSError, ValueError):
        return None
    if sign != digest(note, data).encode():
        return None
    Path(target).parent.mkdir(parents=True, exist_ok=True)
    Path(target).write_bytes(data)
    return note.decode()


def keep(key, file, note=""):
    """Keeps a file, and one line of text with it."""
    data = Path(file).read_bytes()
    with contextlib.suppress(OSError):
        FOLDER.mkdir(parents=True, exist_ok=True)
        with tempfile.NamedTemporaryFile(dir=FOLDER, delete=False) as entry:
            entry.write(b"\n".join([digest(note, data).encode(), note.encode(), data]))
        os.replace(entry.name, FOLDER / key)


@contextlib.contextmanager
def turn(key):
    """For what keeps all cores busy: of several builds that want the same, one makes it and the others wait."""
    with contextlib.ExitStack() as held:
        with contextlib.suppress(OSError):
            FOLDER.mkdir(parents=True, exist_ok=True)
            fcntl.flock(held.enter_context(open(FOLDER / f"{key}.turn", "w")), fcntl.LOCK_EX)
        yield


def forget_unused():
    for entry in FOLDER.glob("*"):
        with contextlib.suppress(OSError):  # another build was faster
            if entry.stat().st_mtime < time.time() - UNUSED_SECONDS:
                entry.unlink()
