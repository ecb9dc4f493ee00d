#!/usr/bin/python3
"""Measures every sound and compares the files with the catalogue. Ends with an error when something is wrong.
Use: check.py [-v]     -v also prints the figures of each file"""
import sys
import xml.etree.ElementTree as xml
from concurrent.futures import ThreadPoolExecutor

import numpy as np

from common import RATE, SOUNDS, measure, read_sound
from effects import EFFECTS, loudest

CATALOGUE = SOUNDS.parent / "configs/XML/Audio/AudioXML.xml"
MOST_BYTES = 25_000_000

# What the game asks the catalogue for, and how many clips it counts on.
CATEGORIES = {
    "SFX": {"stickerdown": 4, "delete_sticker": 1, "button_sound": 1},
    "VO": {"mainmenu/welcome": 1, "mainmenu/dressup": 1, "mainmenu/photofun": 1, "mainmenu/prompt": 4,
           "dress_up_intro": 3, "scale_tutorial": 1, "categories": 18, "character_mirelle": 2,
           "character_tessaly": 2, "character_quenby": 2, "character_olvine": 2},
}
MUSIC = {"menu", "dressup", "photo", "landing"}


def compare_names():
    """The catalogue lists exactly what the game asks for, and each listed clip is there, in every language."""
    root = xml.parse(CATALOGUE).getroot()
    for section, categories in CATEGORIES.items():
        listed = []
        for category, count in categories.items():
            element = root.find(f"{section}/{category}")
            clips = [] if element is None else [path.text for path in element.findall("path")]
            if len(clips) != count:
                yield f"{section} {category} lists {len(clips)} clips, not {count}"
            listed += clips
        if len(listed) != len(list(root.find(section).iter("path"))):
            yield f"{section} lists clips that no category of the game holds"
        if section == "SFX":
            yield from difference("SFX", set(EFFECTS), {path.stem for path in (SOUNDS / "SFX").iterdir()})
            yield from difference("SFX", set(listed), set(listed) & set(EFFECTS))
        else:
            for folder in sorted((SOUNDS / "VO").iterdir()):
                yield from difference(f"VO {folder.name}", set(listed), {path.stem for path in folder.iterdir()})
    yield from difference("Music", MUSIC, {path.stem for path in (SOUNDS / "Music").iterdir()})


def difference(where, wanted, there):
    for name in sorted(wanted - there):
        yield f"{where}: {name} is missing"
    for name in sorted(there - wanted):
        yield f"{where}: nothing plays {name}"


def check_voice(path):
    sound, (loudness, peak) = read_sound(path, 1), measure(path, "apad=pad_dur=1,ebur128=peak=true")
    seconds = len(sound) / RATE
    quiet_start = np.flatnonzero(np.abs(sound) > .02)[0] / RATE
    return (f"{loudness} LUFS, peak {peak} dB, {seconds:.1f} s",
            abs(loudness + 18) <= .7 and peak <= -1 and .6 <= seconds <= 6 and quiet_start < .1)


def check_music(path):
    sound, (loudness, peak) = read_sound(path, 2), measure(path)
    seam = np.abs(sound[0] - sound[-1]).max()               # played round and round, a larger step is heard as a click
    return (f"{loudness} LUFS, peak {peak} dB, {len(sound) / RATE:.1f} s, step at the seam {seam:.3f}",
            abs(loudness + 24) <= .5 and peak <= -3 and len(sound) >= 60 * RATE and seam < .01)


def check_effect(path):
    sound = read_sound(path, 1)[:, 0]
    level, longest, _ = EFFECTS[path.stem]
    power = np.abs(np.fft.rfft(sound)) ** 2
    sharp = power[int(5000 * len(sound) / RATE):].sum() / power.sum()
    return (f"{loudest(sound):.1f} dB, peak {20 * np.log10(np.abs(sound).max()):.1f} dB, {len(sound) / RATE:.2f} s, {sharp:.0%} above 5 kHz",
            abs(loudest(sound) - level) <= 1 and np.abs(sound).max() <= .5 and sharp < .15 and len(sound) <= (longest + .03) * RATE)


def main(wordy):
    faults = list(compare_names())
    files = sorted(SOUNDS.glob("*/**/*.ogg"))
    checks = {"VO": check_voice, "Music": check_music, "SFX": check_effect}
    with ThreadPoolExecutor(3) as pool:
        results = list(pool.map(lambda path: checks[path.relative_to(SOUNDS).parts[0]](path), files))
    for path, (figures, good) in zip(files, results):
        if wordy or not good:
            print(path.relative_to(SOUNDS), figures)
        if not good:
            faults.append(f"{path.relative_to(SOUNDS)}: {figures}")
    size = sum(path.stat().st_size for path in files)
    if size > MOST_BYTES:
        faults.append("all files together are too large")
    print(f"{len(files)} files, {size / 1e6:.1f} MB, {len(faults)} faults")
    sys.exit("\n".join(faults) if faults else 0)


if __name__ == "__main__":
    main("-v" in sys.argv)
