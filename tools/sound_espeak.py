"""Has espeak-ng say many lines in one run: starting its own program takes ten times as long as saying one.

Reads a pickled list of (words, voice, pitch, speed), and writes a pickled list of their samples. How a line comes out
depends a little on those before it, so this is a program of its own: the same list always gives the same samples.
"""

import ctypes
import functools
import pickle
import sys

HANDS_SAMPLES_OVER, UTF8, SOUNDS_IN_BRACKETS, END_PAUSE = 2, 0x1, 0x100, 0x1000
SPEED, PITCH = 1, 3
RATE = 22050
Listener = ctypes.CFUNCTYPE(ctypes.c_int, ctypes.c_void_p, ctypes.c_int, ctypes.c_void_p)


@functools.cache
def library():
    espeak = ctypes.CDLL("libespeak-ng.so.1")
    if espeak.espeak_Initialize(HANDS_SAMPLES_OVER, 0, None, 0) != RATE:
        raise RuntimeError("espeak-ng does not start")
    return espeak


def say(words, voice, pitch, speed):
    """Answers 16-bit mono samples at RATE."""
    espeak, text, heard = library(), words.encode(), bytearray()
    flags = UTF8 | SOUNDS_IN_BRACKETS | END_PAUSE

    @Listener
    def listen(samples, count, _events):
        heard.extend(ctypes.string_at(samples, 2 * count) if samples else b"")
        return 0

    espeak.espeak_SetSynthCallback(listen)
    if espeak.espeak_SetVoiceByName(voice.encode()):
        raise RuntimeError(f'espeak-ng has no voice "{voice}"')
    espeak.espeak_SetParameter(PITCH, pitch, 0)
    espeak.espeak_SetParameter(SPEED, speed, 0)
    if espeak.espeak_Synth(text, ctypes.c_size_t(len(text) + 1), 0, 1, 0, flags, None, None):
        raise RuntimeError(f'espeak-ng cannot say "{words}"')
    return bytes(heard)


if __name__ == "__main__":
    try:
        pickle.dump([say(*line) for line in pickle.load(sys.stdin.buffer)], sys.stdout.buffer)
    except RuntimeError as fault:
        sys.exit(str(fault))
