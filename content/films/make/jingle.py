#!/usr/bin/python3
"""Plays the opening film's jingle, as loud as the music. Its notes stand at the seconds of what happens in opening.cs.
Use: jingle.py FILE.wav"""
import sys
import tempfile
from pathlib import Path

import numpy as np

sys.dont_write_bytecode = True
sys.path.insert(0, str(Path(__file__).resolve().parents[2] / "sounds/make"))
import midi
from common import RATE, measure, read_sound, write_wav
from music import LOUDNESS, key
from score import CELESTA, HARP_STRINGS, MARIMBA, PIZZICATO, UKULELE

SECONDS, FADE = 2.5, .35


def run_of(names, start, apart, length, loudness):
    return [(start + n * apart, length, name, loudness) for n, name in enumerate(names.split())]


PARTS = {
    # the title rises
    HARP_STRINGS: run_of("C4 E4 G4 C5 E5", .02, .045, .6, 70),
    # the kitten's leaps
    PIZZICATO: run_of("C3 G3 C4 G3", .35, .3, .25, 92) + run_of("C3", 1.55, 0, .5, 100),
    # one friend after the other lands
    MARIMBA: run_of("C5 D5 E5 G5 A5", .65, .1, .2, 92) + run_of("G5 B5 C6", 1.25, .15, .3, 98),
    UKULELE: run_of("G4 B4 D5", 1.25, .015, .25, 66) + run_of("G4 C5 E5", 1.55, .015, .7, 76),
    # the wool is caught, and sparkles
    CELESTA: run_of("C6 E6 G6 C7", 1.55, .07, .5, 74) + run_of("G6 C7", 1.98, .12, .3, 56),
}

events = []
for channel, ((bank, program), notes) in enumerate(PARTS.items()):
    events += [(0, -1, midi.message(0xB0, channel, 0, bank)), (0, -1, midi.message(0xC0, channel, program)), (0, -1, midi.message(0xB0, channel, 91, 40))]
    for start, length, name, loudness in notes:
        events += midi.note(channel, round(start * midi.TICKS), round(length * midi.TICKS), key(name), loudness)

with tempfile.TemporaryDirectory() as folder:
    midi.write(events, f"{folder}/notes.mid", 1_000_000)
    midi.play(f"{folder}/notes.mid", f"{folder}/played.wav", .5, .5)
    sound = read_sound(f"{folder}/played.wav", 2)[:round(SECONDS * RATE)]
sound *= np.clip((SECONDS - np.arange(len(sound)) / RATE) / FADE, 0, 1)[:, None]
write_wav(sys.argv[1], sound)
write_wav(sys.argv[1], sound * 10 ** ((LOUDNESS - measure(sys.argv[1])[0]) / 20))
