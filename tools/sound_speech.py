"""Speaks words: Festival's voice for English, espeak-ng for every other language.

speak() answers one clip of 16-bit mono samples at RATE, with silence cut off and all clips equally
loud, and says when each of its speakers begins.
"""

import array
import math
import os
import pickle
import re
import subprocess
import sys
import tempfile

import sound_espeak as espeak

RATE = 32000
LEVEL = -19.0  # decibels below full scale while someone speaks
PAUSE = 0.12  # seconds between two speakers of one clip
GAP = bytes(4000)  # silence around a line, so that nothing of its neighbours gets into it
UKRAINIAN = dict(zip("абвгґдежзиійклмнопрстуфхцчшщєїюяь’",
                     "a b v h g d E Z z I i j k l m n o p r s t u f x ts tS S StS E i u A".split() + ["", ""]))
HTS_VOICES = "/usr/share/festival/voices/us/cmu_us_slt_arctic_hts/hts/cmu_us_slt_arctic_hts.htsvoice"


class Speakers:
    """The table of speakers and the words that need help."""

    def __init__(self, path):
        self.table, self.words, self.foreign = {}, [], {}
        with open(path, encoding="utf-8") as lines:
            for line in lines:
                parts = line.split("#")[0].split()
                if not parts:
                    continue
                if parts[0] == "word":
                    self.words.append((parts[1].lower(), parts[2:]))
                elif parts[0] == "say":
                    self.foreign[parts[1], parts[2].lower()] = f"[[{parts[3]}]]"
                elif parts[0] == "speaker":
                    values = dict(zip(parts[2:10:2], map(float, parts[3:10:2])))
                    values["voice"] = parts[11:15]
                    self.table[parts[1]] = values

    def __getitem__(self, name):
        if name not in self.table:
            raise ValueError(f'there is no speaker "{name}" in sound_speakers.txt')
        return self.table[name]

    def key(self, name, words, language="en"):
        """What these words of this speaker are made from: his voice, and the help that they need."""
        if language != "en":
            return f"{self[name]} {self.as_spoken(language, words)}"
        said = re.findall(r"\w+", words.lower())
        return f"{self[name]} {[word for word in self.words if word[0] in said]}"

    def as_spoken(self, language, words):
        """Spells words the way espeak-ng reads them well. What stands in [[ ]] are its own sounds."""
        if language == "ar":  # doubling before the vowel, and no "t" at the end of a phrase
            words = re.sub("([\u064b-\u0650])\u0651", "\u0651\\1", words)
            words = re.sub("\u0629(?![\u064b-\u0652])", "\u0647", words)
        if language == "uk":
            words = re.sub("[\\w’]*\u0301[\\w’]*", lambda word: f"[[{ukrainian(word[0].lower())}]]", words)
        return re.sub(r"\w+", lambda word: self.foreign.get((language, word[0].lower()), word[0]), words)

    def lexicon(self):
        for word, syllables in self.words:
            spoken = " ".join(
                "((%s) %d)" % (" ".join(s.rstrip("!").split("-")), s.endswith("!")) for s in syllables
            )
            yield f'(lex.add.entry \'("{word}" nil ({spoken})))'


def run(command, data=None):
    done = subprocess.run(command, input=data, capture_output=True)
    if done.returncode != 0:
        raise RuntimeError(f"{command[0]} failed: {done.stderr.decode(errors='replace').strip()[-400:]}")
    return done.stdout


def pronounce(texts, speakers):
    """How Festival says each text: its sounds with their stress and place, as the voice wants them."""
    texts = sorted(set(texts))
    if not texts:
        return {}
    with tempfile.TemporaryDirectory() as folder:
        script = ["(voice_cmu_us_slt_arctic_hts)", *speakers.lexicon(), "(Parameter.set 'Synth_Method 'None)"]
        script.append(
            "(define (labels text file)"
            " (let ((u (eval (list 'Utterance 'Text text))) (out (fopen file \"w\")))"
            " (utt.synth u)"
            ' (mapcar (lambda (s) (format out "%s\\n" s)) (hts_dump_feats_string_list u hts_feats_list))'
            " (fclose out)))"
        )
        for number, text in enumerate(texts):
            script.append(f'(labels "{text}" "{folder}/{number}.lab")')
        path = os.path.join(folder, "script.scm")
        with open(path, "w", encoding="ascii") as out:
            out.write("\n".join(script))
        run(["festival", "-b", path])
        said = {}
        for number, text in enumerate(texts):
            with open(f"{folder}/{number}.lab", encoding="ascii") as lines:
                said[text] = lines.read()
        return said


def english(speaker, said, speakers):
    who = speakers[speaker]
    with tempfile.TemporaryDirectory() as folder:
        made, label = os.path.join(folder, "made.wav"), os.path.join(folder, "said.lab")
        with open(label, "w", encoding="ascii") as out:
            out.write(said)
        run(["hts_engine", "-m", HTS_VOICES, "-fm", str(who["tone"]), "-a", str(who["throat"]),
             "-jf", str(who["lively"]), "-r", str(who["speed"]), "-ow", made, label])
        return samples([made])


def ukrainian(word):
    """The sounds of a word whose stressed vowel bears an accent: espeak-ng reads Ukrainian as if it were Russian."""
    word = re.sub("(?<=[аеєиіїоуюя\u0301])в(?![аеєиіїоуюя])", "w", word)
    word = re.sub("([аеєиіїоуюя])\u0301", "'\\1", word)
    word = re.sub("(?<=[дтзснлцр])('?)([яюєь])", ";\\1\\2", word)
    word = re.sub("(?<!;)(?<!;')([яюєї])", "j\\1", word).replace("'j", "j'")
    return "".join(UKRAINIAN.get(letter, letter) for letter in word)


def foreign(phrases, speakers):
    """The samples of each (language, speaker, words). All lines of a speaker go through sox as one piece."""
    made = {}
    for speaker in sorted({who for _, who, _ in phrases}):
        variant, pitch, speed, shift = speakers[speaker]["voice"]
        own = [phrase for phrase in phrases if phrase[1] == speaker]
        lines = [(speakers.as_spoken(language, words), f"{language}+{variant}", int(pitch), int(speed))
                 for language, _, words in own]
        whole, places = bytearray(), {}
        for phrase, heard in zip(own, pickle.loads(run([sys.executable, "-S", espeak.__file__], pickle.dumps(lines)))):
            first = len(whole)
            whole += GAP + heard + GAP
            places[phrase] = [at // 2 * RATE // espeak.RATE for at in (first, len(whole))]
        sound = samples([*raw(espeak.RATE), "-"], ["pitch", str(round(float(shift) * 100))], whole)
        made |= {phrase: sound[first:last] for phrase, (first, last) in places.items()}
    return made


def raw(rate, channels=1):
    """Tells sox that the file named next is nothing but 16-bit samples."""
    return ["-t", "raw", "-e", "signed", "-b", "16", "-r", str(rate), "-c", str(channels)]


def samples(source, effects=(), data=None):
    """What sox reads by these words, as an array of 16-bit mono samples at RATE."""
    return array.array("h", run(["sox", "-D", *source, *raw(RATE), "-", "highpass", "90", *effects], data))


def loudness(sound, rate, a_second, channels=1):
    """Root mean square of each stretch, from 0 to 1."""
    step = rate // a_second * channels
    result = []
    for start in range(0, len(sound), step):
        part = sound[start : start + step]
        result.append((sum(x * x for x in part) / len(part)) ** 0.5 / 32768)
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
    result = array.array("h", bytes(2 * len(sound)))
    for i, value in enumerate(sound):
        value *= factor
        if value > knee:
            value = knee + room * (1 - 1 / (1 + (value - knee) / room))
        elif value < -knee:
            value = -knee - room * (1 - 1 / (1 + (-value - knee) / room))
        result[i] = int(value)
    return result


def cast(words, speaker):
    """Splits "Tovik: Hi! / Mirel: Hello!" into (speaker, words)."""
    phrases = []
    for part in re.split(r"\s+/\s+", words):
        named = re.match(r"(\w+):\s+(.*)", part)
        phrases.append((named[1], named[2]) if named else (speaker, part))
    return phrases


def speak(phrases, language, speakers, said):
    """Answers the samples and, for each speaker in turn, (name, second at which he begins).

    `said` holds what pronounce() or foreign() has made of these phrases.
    """
    clip, cues = array.array("h"), []
    for who, words in phrases:
        if language == "en":
            sound = english(who, said[words], speakers)
        else:
            sound = said[language, who, words]
        if clip:
            clip.extend(array.array("h", bytes(2 * int(PAUSE * RATE))))
        if not cues or cues[-1][0] != who:
            cues.append((who, len(clip) / RATE))
        clip.extend(trimmed(sound))
    return clip, cues
