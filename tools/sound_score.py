"""Plays scores: notes on fluidsynth, noises from sox, voices from the speakers.

How a score is written stands in sound_score.txt beside this file.
"""

import array
import os
import random
import re
import struct
import tempfile

import sound_speech as speech

RATE = 44100
LANGUAGE = "en"  # of what is shouted in a score
SEAM = RATE // 50  # samples over which the end of a loop turns into its beginning
TICKS = 480  # to a quarter note
NOISE = 0.25  # so loud is a noise of volume 1 that one of 0.5 and a note of volume 90 go together
SOUND_FONT = "/usr/share/sounds/sf3/FluidR3Mono_GM.sf3"
STEPS = {"c": 0, "d": 2, "e": 4, "f": 5, "g": 7, "a": 9, "b": 11}
INSTRUMENTS = {
    "piano": 0, "celesta": 8, "glockenspiel": 9, "music-box": 10, "vibraphone": 11, "marimba": 12,
    "xylophone": 13, "accordion": 21, "ukulele": 24, "guitar": 25, "bass": 32, "pizzicato": 45, "harp": 46,
    "strings": 48, "choir": 52, "trumpet": 56, "trombone": 57, "tuba": 58, "horn": 60, "brass": 61, "sax": 65,
    "bassoon": 70, "clarinet": 71, "piccolo": 72, "flute": 73, "recorder": 74, "whistle": 78, "ocarina": 79,
    "kalimba": 108, "steel-drum": 114, "wood": 115, "tom": 117,
}
DRUMS = {
    "kick": 36, "stick": 37, "snare": 38, "clap": 39, "hat": 42, "open": 46, "crash": 49, "ride": 51, "tamb": 54,
    "splash": 55, "cowbell": 56, "bongo": 60, "bongo2": 61, "conga": 63, "conga2": 64, "shaker": 70, "cabasa": 69,
    "whistle": 71, "guiro": 73, "clave": 75, "block": 76, "block2": 77, "triangle": 81, "ting": 80,
}
# At one volume the sound font plays some of them louder than others. So much harder they are played to be equals.
HARDER = {
    "clarinet": 1.3, "flute": 1.2, "harp": 1.8, "horn": 1.35, "kalimba": 1.2, "steel-drum": 1.2, "ukulele": 1.2,
    "vibraphone": 1.5, "wood": 1.5, "brass": 0.8, "strings": 0.85, "tuba": 0.85, "snare": 1.3, "hat": 0.75, "shaker": 0.8,
    "ting": 0.5, "triangle": 0.55,
}
CHORDS = {
    "": {1: 0, 3: 4, 5: 7}, "m": {1: 0, 3: 3, 5: 7}, "7": {1: 0, 3: 4, 5: 7, 7: 10}, "maj7": {1: 0, 3: 4, 5: 7, 7: 11},
    "m7": {1: 0, 3: 3, 5: 7, 7: 10}, "6": {1: 0, 3: 4, 5: 7, 6: 9}, "sus4": {1: 0, 3: 5, 5: 7}, "dim": {1: 0, 3: 3, 5: 6},
    "add9": {1: 0, 3: 4, 5: 7, 9: 14},
}
UKULELE = (67, 60, 64, 69)


class Fault(Exception):
    """Something in a score that cannot be played, with its line."""


def pitch(name):
    found = re.fullmatch(r"([a-g])([#b]?)(-?\d)", name)
    if not found:
        return None
    return STEPS[found[1]] + {"": 0, "#": 1, "b": -1}[found[2]] + 12 * (int(found[3]) + 1)


class Chord:
    def __init__(self, name):
        found = re.fullmatch(r"([A-G])([#b]?)([a-z0-9]*)(?:/([A-G][#b]?))?", name)
        if not found or found[3] not in CHORDS:
            raise Fault(f'"{name}" is no chord')
        self.root = (STEPS[found[1].lower()] + {"": 0, "#": 1, "b": -1}[found[2]]) % 12
        self.steps = CHORDS[found[3]]
        self.low = pitch(found[4].lower() + "0") % 12 if found[4] else self.root

    def degree(self, number):
        """1, 3, 5 are the chord's own notes, 8 its root an octave up, 10 the third above that, 0 its bass."""
        if number == 0:
            return self.low
        octave, step = divmod(number - 1, 7)
        step += 1
        if step not in self.steps:
            step = {2: 1, 4: 3, 6: 5, 7: 5}[step]
        return self.root + self.steps[step] + 12 * octave

    def strum(self):
        """The chord as four fingers on the strings of a ukulele hold it."""
        tones = {(self.root + step) % 12 for step in self.steps.values()}
        return [next(p for p in range(string, string + 12) if p % 12 in tones) for string in UKULELE]


def spread(text, start, length):
    """(token, start, length) for a bar: its words share it evenly, [ ] share one place, _ holds on."""
    places, depth, word = [], 0, ""
    for sign in text + " ":
        if sign == " " and depth == 0:
            if word:
                places.append(word)
            word = ""
            continue
        depth += {"[": 1, "]": -1}.get(sign, 0)
        word += sign
    if depth != 0:
        raise Fault("a bracket is not closed")
    share, result = length / max(1, len(places)), []
    for number, place in enumerate(places):
        at = start + number * share
        if place.startswith("["):
            result.extend(spread(place[1:-1], at, share))
        else:
            result.append((place, at, share))
    return result


class Part:
    def __init__(self, instrument, options, channel):
        if instrument != "drums" and instrument not in INSTRUMENTS:
            raise Fault(f'there is no instrument "{instrument}"')
        self.instrument = instrument
        self.channel = 9 if instrument == "drums" else channel
        self.volume = int(options.get("volume", 90))
        self.pan = int(options.get("pan", 0))
        self.octave = int(options.get("octave", 4))
        self.short = float(options.get("length", 0.92))


class Score:
    """One clip: its notes, noises and voices, and how they are shaped."""

    def __init__(self, name, line):
        self.name, self.line = name, line
        self.tempo, self.meter, self.level, self.swing, self.wait = 120.0, 4, -24.0, 0.0, 0.0
        self.loop, self.effects, self.order = False, [], None
        self.parts, self.sections, self.current = {}, {}, None
        self.noises, self.voices, self.text = [], [], []

    def read(self, line):
        self.text.append(line)
        section = re.fullmatch(r"\[(\w+)\]", line)
        if section:
            self.current = self.sections.setdefault(section[1], {})
            return
        name, _, rest = line.partition(" ")
        rest = rest.strip()
        if name in ("tempo", "level", "swing", "wait"):
            setattr(self, name, float(rest))
        elif name == "meter":
            self.meter = int(rest)
        elif name == "loop":
            self.loop = True
        elif name == "order":
            self.order = rest.split()
        elif name == "shape":
            self.effects += rest.split()
        elif name == "part":
            who, instrument, *options = rest.split()
            used = sum(p.channel != 9 for p in self.parts.values())
            self.parts[who] = Part(instrument, dict(zip(options[::2], options[1::2])), used if used < 9 else used + 1)
        elif name == "noise":
            at, volume, how = rest.split(None, 2)
            self.noises.append((float(at), float(volume), how.split()))
        elif name == "say":
            at, volume, words = rest.split(None, 2)
            self.voices.append((float(at), float(volume), speech.cast(words, None)))
        elif "|" in line:
            name, _, bars = line.partition("|")
            name = name.strip()
            if name != "chords" and name not in self.parts:
                raise Fault(f'there is no part "{name}"')
            if self.current is None:
                self.current = self.sections.setdefault("all", {})
            self.current.setdefault(name, []).extend(bar.strip() for bar in bars.strip().strip("|").split("|"))
        else:
            raise Fault(f'"{name}" is not known here')

    def phrases(self):
        return [phrase for _, _, phrases in self.voices for phrase in phrases]

    def notes(self):
        """(second, seconds, channel, pitch, strength), and how long the piece is."""
        beat = 60 / self.tempo
        result, at = [], 0.0
        shy = random.Random(self.name)  # small unevenness, the same in every build
        for name in self.order or list(self.sections):
            if name not in self.sections:
                raise Fault(f'there is no section "{name}"')
            section = self.sections[name]
            bars = max(len(lines) for lines in section.values())
            for bar in range(bars):
                start = at + bar * self.meter * beat
                chords = [(start, Chord("C"))]
                if "chords" in section:
                    line = section["chords"][bar % len(section["chords"])]
                    chords = [(when, Chord(c)) for c, when, _ in spread(line, start, self.meter * beat)]
                for who, lines in section.items():
                    if who != "chords":
                        self.bar(lines[bar % len(lines)], start, chords, self.parts[who], shy, result)
            at += bars * self.meter * beat
        return result, at

    def bar(self, line, start, chords, part, shy, result):
        beat, held = 60 / self.tempo, []
        for token, when, length in spread(line, start, self.meter * beat):
            if token == "_":
                for number in held:
                    second, seconds, *rest = result[number]
                    result[number] = (second, seconds + length, *rest)
                continue
            held = []
            if token == "-":
                continue
            place = (when - start) / beat % 1  # swing: the second half of every beat comes later
            if abs(place - 0.5) < 0.01:
                when += self.swing * beat
            strength = part.volume + (16 if token.endswith("!") else -22 if token.endswith(",") else 0)
            chord = [c for second, c in chords if second <= when + 0.001][-1]
            for late, tone, harder in self.tones(token.rstrip("!,"), chord, part):
                moment = max(0, when + late + (shy.uniform(-0.004, 0.004) if self.sections else 0))
                force = min(127, max(8, round(harder * (strength + shy.randint(-5, 5)))))
                held.append(len(result))
                result.append((moment, length * part.short, part.channel, tone, force))

    @staticmethod
    def tones(token, chord, part):
        """(seconds after the beat, pitch, how much harder than others) of each note."""
        if part.channel == 9:
            if any(hit not in DRUMS for hit in token.split("+")):
                raise Fault(f'"{token}" is no drum')
            return [(0, DRUMS[hit], HARDER.get(hit, 1)) for hit in token.split("+")]
        harder = HARDER.get(part.instrument, 1)
        if token in ("x", "u"):
            strings = chord.strum() if token == "x" else chord.strum()[:0:-1]
            return [(0.011 * number, tone + 12 * (part.octave - 4), harder) for number, tone in enumerate(strings)]
        result = []
        for name in token.split("+"):
            tone = chord.degree(int(name)) + 12 * (part.octave + 1) if name.isdigit() else pitch(name)
            if tone is None:
                raise Fault(f'"{name}" is no note')
            result.append((0, tone, harder))
        return result

    def midi(self, notes, end):
        events = []
        for part in self.parts.values():
            if part.channel != 9:
                events.append((0, 0, bytes([0xC0 | part.channel, INSTRUMENTS[part.instrument]])))
            events.append((0, 1, bytes([0xB0 | part.channel, 10, min(127, 64 + part.pan * 63 // 100)])))
        for second, seconds, channel, tone, force in notes:
            events.append((second, 3, bytes([0x90 | channel, tone, force])))
            events.append((second + max(0.03, seconds), 2, bytes([0x80 | channel, tone, 0])))
        data, last = bytearray(b"\x00\xff\x51\x03\x07\xa1\x20"), 0  # 120 beats a minute: 960 ticks a second
        for second, _, event in sorted(events):
            tick = round(second * 2 * TICKS)
            data += variable(tick - last) + event
            last = tick
        data += variable(max(0, round(end * 2 * TICKS) - last)) + b"\xb0\x7b\x00\x00\xff\x2f\x00"
        return b"MThd" + struct.pack(">IHHH", 6, 0, 1, TICKS) + b"MTrk" + struct.pack(">I", len(data)) + bytes(data)

    def play(self, said):
        """The samples of the clip: 16 bit, stereo, at RATE."""
        with tempfile.TemporaryDirectory() as folder:
            tracks, length = [], 0.0
            if self.sections:
                notes, length = self.notes()
                end = length + 3
                if self.loop:  # the second time round starts with the echo of the first
                    notes = notes + [(second + length, *rest) for second, *rest in notes]
                    end = 2 * length + 1
                with open(f"{folder}/notes.mid", "wb") as out:
                    out.write(self.midi(notes, end))
                speech.run(["fluidsynth", "-ni", "-q", "-g", "0.5", "-r", str(RATE), "-C", "0",
                            "-o", "synth.reverb.room-size=0.35", "-o", "synth.reverb.level=0.5",
                            "-o", "synth.dynamic-sample-loading=1",  # or it unpacks all instruments for each clip
                            "-F", f"{folder}/notes.wav", SOUND_FONT, f"{folder}/notes.mid"])
                tracks.append(f"{folder}/notes.wav")
            again = [(at + length, volume, how) for at, volume, how in self.noises] if self.loop else []
            for number, (at, volume, how) in enumerate(self.noises + again):
                tracks.append(f"{folder}/noise{number}.wav")
                speech.run(["sox", "-D", "-R", "-n", "-r", str(RATE), "-b", "16", "-c", "2", tracks[-1], *how,
                            "vol", str(NOISE * volume), "pad", str(at), "0.05"])
            for number, (at, volume, phrases) in enumerate(self.voices):
                tracks.append(f"{folder}/voice{number}.wav")
                clip, _ = speech.speak(phrases, LANGUAGE, said)
                speech.run(["sox", "-D", "-t", "raw", "-r", str(speech.RATE), "-e", "signed", "-b", "16", "-c", "1", "-",
                            "-r", str(RATE), "-c", "2", tracks[-1], "vol", str(volume), "pad", str(at), "0.05"],
                           clip.tobytes())
            mix = ["sox", "-D", "-R"]
            if len(tracks) > 1:
                mix += ["-m"] + [word for track in tracks for word in ("-v", "1", track)]
            else:
                mix += tracks
            raw = ["-t", "raw", "-e", "signed", "-b", "16", "-r", str(RATE), "-c", "2", "-"]
            if not self.loop:
                return array.array("h", speech.run(mix + raw + self.effects))
            # The cut lies just before the first beat, so that no new note sounds across it.
            start, frames = round((length - 0.03) * RATE), round(length * RATE)
            cut = ["trim", f"{start - SEAM}s", f"{frames + SEAM}s"]
            return closed(array.array("h", speech.run(mix + raw + self.effects + cut)))


def closed(sound):
    """A loop without a click: its last samples turn into those that came before its first."""
    lead, loop = sound[: 2 * SEAM], sound[2 * SEAM :]
    for i, before in enumerate(lead):
        share, at = i // 2 / SEAM, len(loop) - len(lead) + i
        loop[at] = int(loop[at] * (1 - share) + before * share)
    return loop


def variable(number):
    data = bytearray([number & 0x7F])
    while number > 0x7F:
        number >>= 7
        data.insert(0, 0x80 | number & 0x7F)
    return bytes(data)


def scores(path):
    """All clips of a file. One without a "clip" line is called what its file is called."""
    result = []
    with open(path, encoding="utf-8") as lines:
        for number, line in enumerate(lines, 1):
            line = re.sub(r"(^|\s)#\s.*", "", line.rstrip()).strip()
            if not line or line == "#":
                continue
            try:
                if line.startswith("clip "):
                    result.append(Score(line[5:].strip(), number))
                    continue
                if not result:
                    result.append(Score(os.path.splitext(os.path.basename(path))[0], number))
                result[-1].read(line)
            except (Fault, ValueError, KeyError) as fault:
                raise Fault(f"{path}:{number}: {fault}") from fault
    return result
