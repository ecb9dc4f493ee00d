#!/usr/bin/python3
"""Speaks the lines of lines/<locale>.tsv into VO/<locale>/<clip>.ogg, in one warm voice for all languages.
Use: voice.py [LOCALE...]     all of them without a name; about a clip a second and core"""
import os
os.environ["OPENBLAS_NUM_THREADS"] = "1"                # one process a core is faster than many threads
import sys
import tempfile
from concurrent.futures import ProcessPoolExecutor
from pathlib import Path

import numpy as np

from common import SOUNDS, measure, run, write_ogg, write_wav
from net import convert
from readers import BANDS, prepare_espeak, read_english, read_foreign
from singer import RATE, sing

LINES = Path(__file__).with_name("lines")
SPOKEN = Path(__file__).with_name("spoken.tsv")
LOUDNESS, QUALITY = -18.0, 2
CORES = 3
SLT_HEIGHT = 5.17                                       # log of 176 Hz

# half-tones up, width of the melody, size of the mouth (more is smaller), pace
STORYTELLER = (3, 1.6, .95, .96)
FRIENDS = {
    "mirelle": (5, 1.7, .98, .98),
    "tessaly": (2, 1.5, .94, .95),
    "quenby": (6, 1.8, 1.0, 1.0),
    "olvine": (-3, 1.6, .89, .97),
}


def speak(job):
    net, home, locale, clip, text = job
    up, width, mouth, pace = FRIENDS.get(clip.split("_")[0], STORYTELLER)
    if locale == "en":
        with tempfile.TemporaryDirectory() as folder:
            cepstra, melody = next(read_english([text], folder, pace))
    else:
        seen, melody = read_foreign(text, locale, home, f"{locale}-{clip}", pace)
        silent = np.convolve(seen[:, :BANDS].max(1) < -5, np.ones(40), "full")[:len(seen)]
        seen, melody = seen[silent < 40], melody[silent < 40]           # no gap over a fifth of a second
        cepstra, voiced = convert(net, seen)
        melody = np.where(voiced, melody - np.median(melody[voiced]) + SLT_HEIGHT, -1e10)
        width *= .7                                                     # espeak-ng's melody is livelier than slt's
    finish(sing(cepstra, melody, up, width, mouth), SOUNDS / "VO" / locale / f"{clip}.ogg")


def finish(sound, path):
    sound = sound / np.abs(sound).max()
    heard = np.flatnonzero(np.abs(sound) > .004)
    sound = sound[max(0, heard[0] - 300):heard[-1] + 600]
    with tempfile.TemporaryDirectory() as folder:
        raw, warm, loud, done = (f"{folder}/{n}.wav" for n in ("raw", "warm", "loud", "done"))
        write_wav(raw, .67 * sound, RATE)
        run("sox", "-R", raw, "-r", "44100", "-e", "float", "-b", "32", warm,
            "highpass", "80", "equalizer", "220", "1q", "+2", "equalizer", "3200", "1q", "+1.5",
            "compand", "0.005,0.12", "6:-60,-60,-28,-20,-10,-9,0,-6", "0", "-20", "0.005",
            "pad", "0.03", "0.15", "fade", "t", "0.01", "-0", "0.1")
        # The limiter changes the loudness a little, so it is measured again behind it.
        run("sox", "-R", warm, loud, "gain", "-l", f"{LOUDNESS + .5 - loudness(warm):.2f}")
        run("sox", "-R", loud, "-b", "16", done, "gain", f"{LOUDNESS - loudness(loud):.2f}")
        write_ogg(done, path, QUALITY)


def loudness(path):
    return measure(path, "apad=pad_dur=1,ebur128=peak=true")[0]          # short clips need some silence to be measured


def read_lines(locale):
    """Clip and text of each line; words that the readers say wrongly are spelled as they should sound."""
    spoken = [row.split("\t") for row in SPOKEN.read_text(encoding="utf-8").splitlines()]
    for line in (LINES / f"{locale}.tsv").read_text(encoding="utf-8").splitlines():
        clip, text = line.split("\t")
        for where, written, said in spoken:
            if where == locale:
                text = text.replace(written, said)
        yield clip, text


def main(locales):
    net = dict(np.load(Path(__file__).with_name("map.npz")))
    with tempfile.TemporaryDirectory() as home:
        prepare_espeak(home)
        jobs = []
        for locale in locales or sorted(path.stem for path in LINES.glob("*.tsv")):
            jobs += [(net, home, locale, clip, text) for clip, text in read_lines(locale)]
        with ProcessPoolExecutor(CORES) as pool:
            list(pool.map(speak, jobs))
    print(len(jobs), "clips")


if __name__ == "__main__":
    main(sys.argv[1:])
