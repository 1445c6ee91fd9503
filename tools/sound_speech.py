"""Speaks words: by their recording in voices/, or by espeak-ng where there is none yet.

speak() answers one clip of 16-bit mono samples at RATE, with silence cut off and all clips equally
loud, and says when each of its speakers begins.
"""

import array
import csv
import functools
import hashlib
import math
import os
import pickle
import re
import subprocess
import sys
from pathlib import Path
from typing import NamedTuple

import sound_espeak as espeak

RATE = 24000  # that of the recordings
LEVEL = -19.0  # decibels below full scale while someone speaks
PAUSE = 0.12  # seconds between two speakers of one clip
GAP = bytes(4000)  # silence around a line, so that nothing of its neighbours gets into it
VOICES = Path(__file__).resolve().parent.parent / "voices"
STANDS_IN = {"fil": "id"}  # for a language that espeak-ng lacks
UKRAINIAN = dict(zip("абвгґдежзиійклмнопрстуфхцчшщєїюяь’",
                     "a b v h g d E Z z I i j k l m n o p r s t u f x ts tS S StS E i u A".split() + ["", ""]))


class Speaker(NamedTuple):
    """How espeak-ng stands in for somebody: the variant of its voice, pitch (0 to 99), speed in words a minute."""

    variant: str
    pitch: int
    speed: int


class Speakers:
    """The table of speakers and the words that need help."""

    def __init__(self):
        self.table, self.voices, self.helped = {}, {}, {}
        with open(Path(__file__).with_name("sound_speakers.txt"), encoding="utf-8") as lines:
            for line in lines:
                parts = line.split("#")[0].split()
                if not parts:
                    continue
                if parts[0] == "say":
                    self.helped[parts[1], parts[2].lower()] = f"[[{parts[3]}]]"
                elif parts[0] == "speaker":
                    self.table[parts[1]] = Speaker(parts[2], int(parts[3]), int(parts[4]))
                elif parts[0] == "voice":
                    self.voices[parts[1]] = parts[2:]

    def __getitem__(self, name):
        if name not in self.table:
            raise ValueError(f'there is no speaker "{name}" in sound_speakers.txt')
        return self.table[name]

    def key(self, language, name, words):
        """What these words are made from: their recording, or the speaker's voice and the help that they need."""
        recording = recordings().get((language, name, words))
        if recording:
            return f"{recording} {fingerprint(recording[0])}"
        return f"{self[name]} {self.as_spoken(language, words)}"

    def as_spoken(self, language, words):
        """Spells words the way espeak-ng reads them well. What stands in [[ ]] are its own sounds."""
        if language == "ar":  # doubling before the vowel, and no "t" at the end of a phrase
            words = re.sub("([\u064b-\u0650])\u0651", "\u0651\\1", words)
            words = re.sub("\u0629(?![\u064b-\u0652])", "\u0647", words)
        if language == "uk":
            words = re.sub("[\\w’]*\u0301[\\w’]*", lambda word: f"[[{ukrainian(word[0].lower())}]]", words)
        return re.sub(r"\w+", lambda word: self.helped.get((language, word[0].lower()), word[0]), words)


def run(command, data=None):
    done = subprocess.run(command, input=data, capture_output=True)
    if done.returncode != 0:
        raise RuntimeError(f"{command[0]} failed: {done.stderr.decode(errors='replace').strip()[-400:]}")
    return done.stdout


@functools.cache
def recordings():
    """Where each recorded (language, speaker, words) stands: its sound file, from and to in seconds."""
    places = {}
    for table in sorted(VOICES.glob("*.tsv")):
        language = re.sub(r"-\d+$", "", table.stem)
        with open(table, encoding="utf-8", newline="") as rows:
            for first, last, speaker, words in csv.reader(rows, delimiter="\t"):
                places[language, speaker, words] = f"{table.stem}.ogg", float(first), float(last)
    return places


@functools.cache
def fingerprint(file):
    if not (VOICES / file).exists():
        raise RuntimeError(f"{VOICES / file} is missing, but {Path(file).with_suffix('.tsv')} tells what is in it")
    return hashlib.sha256((VOICES / file).read_bytes()).hexdigest()


@functools.cache
def recorded(file):
    return samples([VOICES / file])


def cut_out(file, first, last):
    sound = recorded(file)[round(first * RATE) : round(last * RATE)]
    if len(sound) < round((last - first) * RATE) - 1:
        raise RuntimeError(f"{VOICES / file} is damaged: it ends before {last:g} s")
    return sound


def open_recordings(phrases):
    """Reads them once for all processes that begin after this."""
    for file in {recordings()[phrase][0] for phrase in phrases if phrase in recordings()}:
        recorded(file)


def say(phrases, speakers):
    """The samples of each (language, speaker, words)."""
    places = {phrase: recordings()[phrase] for phrase in phrases if phrase in recordings()}
    made = synthesised([phrase for phrase in phrases if phrase not in places], speakers)
    return made | {phrase: cut_out(*place) for phrase, place in places.items()}


def ukrainian(word):
    """The sounds of a word whose stressed vowel bears an accent: espeak-ng reads Ukrainian as if it were Russian."""
    word = re.sub("(?<=[аеєиіїоуюя\u0301])в(?![аеєиіїоуюя])", "w", word)
    word = re.sub("([аеєиіїоуюя])\u0301", "'\\1", word)
    word = re.sub("(?<=[дтзснлцр])('?)([яюєь])", ";\\1\\2", word)
    word = re.sub("(?<!;)(?<!;')([яюєї])", "j\\1", word).replace("'j", "j'")
    return "".join(UKRAINIAN.get(letter, letter) for letter in word)


def synthesised(phrases, speakers):
    """By espeak-ng. All lines go through sox as one piece, since it takes longer to start than to work."""
    if not phrases:
        return {}
    lines = [(speakers.as_spoken(language, words), f"{STANDS_IN.get(language, language)}+{speakers[who].variant}",
              speakers[who].pitch, speakers[who].speed) for language, who, words in phrases]
    whole, places = bytearray(), {}
    for phrase, heard in zip(phrases, pickle.loads(run([sys.executable, "-S", espeak.__file__], pickle.dumps(lines)))):
        first = len(whole)
        whole += GAP + heard + GAP
        places[phrase] = [at // 2 * RATE // espeak.RATE for at in (first, len(whole))]
    sound = samples([*raw(espeak.RATE), "-"], whole)
    return {phrase: sound[first:last] for phrase, (first, last) in places.items()}


def raw(rate, channels=1):
    """Tells sox that the file named next is nothing but 16-bit samples."""
    return ["-t", "raw", "-e", "signed", "-b", "16", "-r", str(rate), "-c", str(channels)]


def samples(source, data=None):
    """What sox reads by these words, as an array of 16-bit mono samples at RATE."""
    return array.array("h", run(["sox", "-D", *source, *raw(RATE), "-", "gain", "-3", "highpass", "90"], data))


def loudness(sound, rate, a_second, channels=1):
    """Root mean square of each stretch, from 0 to 1."""
    step = rate // a_second * channels
    result = []
    for start in range(0, len(sound), step):
        part = sound[start : start + step]
        result.append(math.hypot(*part) / len(part) ** 0.5 / 32768)
    return result


def level_of(steps):
    """How loud it is while it sounds, of its loudness() stretch by stretch."""
    loudest = max(steps, default=0)
    loud = [value for value in steps if value > loudest * 0.1]
    return (sum(v * v for v in loud) / len(loud)) ** 0.5 if loud else 0


def raised(sound, rate, channels):
    """By how many decibels a thud has to be raised: the speaker of a tablet plays little below 300 hertz."""
    plain = raw(rate, channels) + ["-"]
    heard = array.array("h", run(["sox", "-D", *plain, *plain, "highpass", "300"], sound.tobytes()))
    whole, rest = (level_of(loudness(part, rate, 100, channels)) for part in (sound, heard))
    return min(6, max(0, 20 * math.log10(whole / max(rest, 1e-6)) - 2)) if whole else 0


def levelled(sound, rate, level, channels=1, whole=False):
    """Without the silence at both ends (unless it is kept whole) and as loud as asked."""
    steps = loudness(sound, rate, 100, channels)
    loudest = max(steps, default=0)
    if loudest == 0:
        return sound[:0]
    if not whole:
        heard = [i for i, value in enumerate(steps) if value > loudest * 0.012]
        step = rate // 100 * channels
        sound = sound[max(0, heard[0] - 2) * step : (heard[-1] + 5) * step]
    return amplified(sound, 10 ** (level / 20) / level_of(steps))


def trimmed(sound):
    return levelled(sound, RATE, LEVEL)


def amplified(sound, factor):
    """Louder or quieter; peaks bend softly before full scale instead of being cut."""
    knee, top = 20000.0, 31000.0
    room = top - knee

    def bent(value):
        return math.copysign(knee + room * (1 - 1 / (1 + (abs(value) - knee) / room)), value)

    most = knee / factor
    return array.array("h", [int(x * factor if -most <= x <= most else bent(x * factor)) for x in sound])


def cast(words, speaker):
    """Splits "Tovik: Hi! / Mirel: Hello!" into (speaker, words)."""
    phrases = []
    for part in re.split(r"\s+/\s+", words):
        named = re.match(r"(\w+):\s+(.*)", part)
        phrases.append((named[1], named[2]) if named else (speaker, part))
    return phrases


def speak(phrases, language, said):
    """Answers the samples and, for each speaker in turn, (name, second at which he begins).

    `said` holds what say() has made of these phrases.
    """
    clip, cues = array.array("h"), []
    for who, words in phrases:
        if clip:
            clip.extend(array.array("h", bytes(2 * int(PAUSE * RATE))))
        if not cues or cues[-1][0] != who:
            cues.append((who, len(clip) / RATE))
        clip.extend(trimmed(said[language, who, words]))
    return clip, cues
