"""What the sound makers share: running tools, measuring loudness, writing Ogg Vorbis."""
import re
import subprocess
import wave
from pathlib import Path

import numpy as np

SOUNDS = Path(__file__).resolve().parent.parent
SOUNDFONT = "/usr/share/sounds/sf2/MuseScore_General_Full.sf2"
RATE = 44100


def run(*command, feed=None):
    return subprocess.run([str(part) for part in command], input=feed, check=True, capture_output=True)


def measure(path, filters="ebur128=peak=true"):
    """Integrated loudness in LUFS and the true peak in dB."""
    log = run("ffmpeg", "-hide_banner", "-nostats", "-i", path, "-af", filters, "-f", "null", "-").stderr.decode()
    summary = log[log.rindex("Summary:"):]
    return (float(re.search(r"I:\s+(\S+) LUFS", summary)[1]),
            float(re.search(r"Peak:\s+(\S+) dBFS", summary)[1]))


def read_sound(path, channels):
    """Samples from -1 to 1, one row for each moment."""
    raw = run("ffmpeg", "-v", "error", "-i", path, "-f", "f32le", "-ar", RATE, "-ac", channels, "-").stdout
    return np.frombuffer(raw, np.float32).reshape(-1, channels).astype(float)


def write_wav(path, sound, rate=RATE):
    with wave.open(str(path), "wb") as w:
        w.setnchannels(1 if sound.ndim == 1 else sound.shape[1])
        w.setsampwidth(2)
        w.setframerate(rate)
        w.writeframes((np.clip(sound, -1, 1) * 32767).astype("<i2").tobytes())


def write_ogg(wav, path, quality):
    """The serial number is fixed, so that the same sound gives the same file."""
    Path(path).parent.mkdir(parents=True, exist_ok=True)
    run("oggenc", "-Q", "-s", "1", "-q", quality, "-o", path, wav)
