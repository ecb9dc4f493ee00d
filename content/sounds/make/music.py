#!/usr/bin/python3
"""Plays the pieces of score.py into Music/<piece>.ogg, as loops without a seam.
Use: music.py [PIECE...]     all of them without a name"""
import re
import sys
import tempfile

import numpy as np

import midi
from common import RATE, SOUNDS, measure, read_sound, run, write_ogg, write_wav
from midi import TICKS
from score import DRUMS, GUITAR, PIECES, TUNE

LOUDNESS, QUALITY = -24.0, 3
BARS = 8                                # to a letter of Part.plays
DRUM_CHANNEL = 9
STEPS = dict(zip("CDEFGAB", (0, 2, 4, 5, 7, 9, 11)))
SEVENTHS = {"7": 10, "m7": 10, "maj7": 11}


def pitch_class(letter, accidental):
    return STEPS[letter] + (accidental == "#") - (accidental == "b")


def key(name):
    """F#5 is 78."""
    letter, accidental, octave = re.fullmatch(r"([A-G])([#b]?)(\d)", name).groups()
    return pitch_class(letter, accidental) + 12 * (int(octave) + 1)


def chord(name):
    """Bass and tones of a name like Am7/G, as pitch classes."""
    letter, accidental, kind, bass = re.fullmatch(r"([A-G])([#b]?)(m7|maj7|m|7|)(?:/([A-G][#b]?))?", name).groups()
    root = pitch_class(letter, accidental)
    third = 3 if kind in ("m", "m7") else 4
    tones = [root, root + third, root + 7]
    if kind in SEVENTHS:
        tones.append(root + SEVENTHS[kind])
    return (pitch_class(bass[0], bass[1:]) if bass else root) % 12, [tone % 12 for tone in tones]


def at_or_above(lowest, tone):
    return lowest + (tone - lowest) % 12


def melody(piece, part, channel):
    beat = 0.0
    for word in piece.tune.replace("|", " ").split():
        name, _, length = word.partition(":")
        length = float(length or 1)
        if name != "-":
            loudness = 84 + 10 * (beat % 4 == 0) - 6 * (beat % 1 > 0)
            for again in range(0, BARS * len(part.plays), len(piece.chords.split())):
                section = int(again + beat // 4) // BARS
                if part.plays[section:section + 1] == "x":              # the last round may end early
                    tick = round((4 * again + beat) * TICKS)
                    yield from midi.note(channel, tick, max(30, round(length * .92 * TICKS)), key(name), loudness)
        beat += length
    assert beat == 4 * len(piece.chords.split()), f"the tune has {beat} beats"


def accompaniment(piece, part, channel):
    chords = piece.chords.split()
    for bar in range(BARS * len(part.plays)):
        bass, tones = chord(chords[bar % len(chords)])
        stack = sorted(at_or_above(part.lowest, tone) for tone in tones)
        for beat, length, what, loudness in part.pattern if part.plays[bar // BARS] == "x" else ():
            tick, length = round((4 * bar + beat) * TICKS), max(30, round(length * TICKS))
            loudness += (bar * 7 + int(beat * 4) * 5) % 7 - 3           # a little life
            if channel == DRUM_CHANNEL:
                keys = [what]
            elif part.lowest < 45:
                keys = [at_or_above(part.lowest, bass if what == 0 else tones[what % len(tones)])]
            elif what == "*":
                keys = stack
            else:
                keys = [stack[what % len(stack)] + 12 * (what // len(stack))]
            strummed = 9 if part.lowest > 57 or part.instrument == GUITAR else 0
            for n, one in enumerate(keys):
                yield from midi.note(channel, tick + n * strummed, length, one, loudness - 2 * n)


def write_midi(piece, path):
    """The piece twice; returns how many samples one time lasts."""
    once, setup = [], []
    for n, part in enumerate(piece.parts):
        channel = DRUM_CHANNEL if part.instrument == DRUMS else n
        bank, program = part.instrument
        setup += [(0, -1, midi.message(0xB0, channel, 0, bank)), (0, -1, midi.message(0xC0, channel, program))]
        for control, value in ((7, part.volume), (10, part.place), (91, 40)):
            setup.append((0, -1, midi.message(0xB0, channel, control, value)))
        once += (melody if part.pattern == TUNE else accompaniment)(piece, part, channel)
    beats, beat = 4 * BARS * len(piece.parts[0].plays), round(60e6 / piece.beats_a_minute)
    midi.write(setup + once + [(tick + beats * TICKS, order, data) for tick, order, data in once], path, beat)
    return round(beats * beat / 1e6 * RATE)


def loop(sound, length):
    """The second time through, which begins with the ring of the first one's end. The two times differ by a hair, so its
    last moment melts into the moment before its beginning: played round and round, there is no seam."""
    second = sound[length:2 * length].copy()
    melt = np.linspace(0, 1, RATE // 25)[:, None]
    second[-len(melt):] = (1 - melt) * second[-len(melt):] + melt * sound[length - len(melt):length]
    return second


def main(names):
    for name in names or PIECES:
        with tempfile.TemporaryDirectory() as folder:
            notes, played, toned, done = (f"{folder}/{n}" for n in ("notes.mid", "played.wav", "toned.wav", "done.wav"))
            length = write_midi(PIECES[name], notes)
            midi.play(notes, played, .5, .5)
            run("sox", played, "-e", "float", "-b", "32", toned, "highpass", "40", "bass", "-2", "100", "treble", "-1", "8000")
            sound = loop(read_sound(toned, 2), length)
            write_wav(done, sound)
            write_wav(done, sound * 10 ** ((LOUDNESS - measure(done)[0]) / 20))
            write_ogg(done, SOUNDS / "Music" / f"{name}.ogg", QUALITY)
        print(name, f"{length / RATE:.1f} s")


if __name__ == "__main__":
    main(sys.argv[1:])
