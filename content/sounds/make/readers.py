"""Two readers of text. Festival's trained English voice "slt" gives the sound itself, as mel-cepstra and a melody.
espeak-ng knows the other languages; of its sound only the shape, the timing and the melody are looked at."""
import re
import shutil
import wave

import numpy as np

from common import run

SLT = "/usr/share/festival/voices/us/cmu_us_slt_arctic_hts/hts/cmu_us_slt_arctic_hts.htsvoice"
ORDER = 45                              # mel-cepstra of a step, as slt was made
STEPS = 200                             # steps a second, as slt was made
BANDS = 40

SCHEME = """(voice_cmu_us_slt_arctic_hts)
(define (say sentence file)
  (let ((out (fopen file "w")))
    (utt.synth sentence)
    (mapcar (lambda (label) (format out "%s" label)) (hts_dump_feats_string_list sentence hts_feats_list))
    (fclose out)))
"""


def read_english(texts, folder, pace=1.0):
    """For each text its mel-cepstra and its melody (log frequency, or far below 0 where there is no tone)."""
    script = SCHEME
    for n, text in enumerate(texts):
        script += '(say (Utterance Text "%s") "%s/%d")\n' % (text.replace('"', ""), folder, n)
    with open(f"{folder}/say.scm", "w") as f:
        f.write(script)
    run("festival", "-b", f"{folder}/say.scm")
    for n in range(len(texts)):
        labels = f"{folder}/{n}"
        with open(labels) as f:
            lines = [line.strip() for line in f if line.strip()]
        with open(labels, "w") as f:
            f.write("\n".join(lines) + "\n")
        run("hts_engine", "-m", SLT, "-r", pace, "-b", "0.1", "-om", labels + ".c", "-of", labels + ".p", labels)
        melody = np.fromfile(labels + ".p", np.float32).astype(float)
        yield np.fromfile(labels + ".c", np.float32).reshape(len(melody), ORDER).astype(float), melody


def prepare_espeak(folder):
    """A deep, even voice shows the mouth's shape best; it has to lie in a copy of espeak-ng's data."""
    data = re.search(r"Data at: (.*)", run("espeak-ng", "--version").stdout.decode())[1]
    shutil.copytree(data, folder + "/espeak-ng-data")
    with open(folder + "/espeak-ng-data/voices/!v/low", "w") as f:
        f.write("name low\ngender female\npitch 70 110\nflutter 0\nroughness 0\n")
        for n in range(9):
            f.write(f"formant {n} {112 if n else 108} 80 150\n")


def mel(frequency):
    return 1127 * np.log(1 + frequency / 700)


def read_foreign(text, language, folder, name, pace=1.0, bend=1.0):
    """What espeak-ng says, as loudness in BANDS bands plus a column that tells how much of a tone it is, and the melody."""
    path = f"{folder}/{name}.wav"
    run("espeak-ng", "--path=" + folder, "-v", language + "+low", "-s", round(150 * pace), "-w", path, text)
    with wave.open(path) as w:
        rate, sound = w.getframerate(), np.frombuffer(w.readframes(w.getnframes()), "<i2") / 32768

    size, count = int(.032 * rate), int(len(sound) / rate * STEPS)
    window = np.hanning(size)
    starts = (np.arange(count) * rate / STEPS).astype(int)
    frames = np.pad(sound, (size // 2, 2 * size))[starts[:, None] + np.arange(size)] * window
    power = np.abs(np.fft.rfft(frames, 2048)) ** 2

    edges = np.linspace(mel(60), mel(9000), BANDS + 2)[:, None]
    at = mel(np.arange(1025) * rate / 2048 * bend)
    triangles = np.clip(np.minimum(at - edges[:-2], edges[2:] - at), 0, None) + 1e-9
    bands = np.log(power @ (triangles / triangles.sum(1, keepdims=True)).T + 1e-7)

    # A tone repeats itself: how well, and after how many samples (62 to 150 Hz)?
    shortest, longest = int(rate / 150), int(rate / 62)
    own = np.fft.irfft(np.abs(np.fft.rfft(window, 2048)) ** 2)[shortest:longest] / (window @ window)
    energy = (frames ** 2).sum(1, keepdims=True) + 1e-6
    likeness = np.fft.irfft(power)[:, shortest:longest] / own / energy
    best = (likeness - np.linspace(0, .1, longest - shortest)).argmax(1)
    tone = np.clip(likeness[np.arange(count), best], 0, 1)
    sure = tone > .75
    melody = np.zeros(count)
    if sure.any():
        melody = np.interp(np.arange(count), np.flatnonzero(sure), np.log(rate / (best + shortest))[sure])
    melody = np.median(np.lib.stride_tricks.sliding_window_view(np.pad(melody, 5, "edge"), 11), 1)
    return np.hstack([bands, 4 * tone[:, None]]), melody
