#!/usr/bin/python3
"""Short sounds for SFX/<name>.ogg: sines and moving noise made here, and notes of the soundfont.
Use: effects.py [NAME...]     all of them without a name"""
import math
import sys
import tempfile

import numpy as np

import midi
from common import RATE, SOUNDS, read_sound, write_ogg, write_wav
from score import CELESTA, MARIMBA, MUSIC_BOX

QUALITY = 3


def along(points, seconds):
    """The values of a line through (time, value) points."""
    times, values = zip(*points)
    return np.interp(seconds, times, values)


def tone(pitch, loud, bright=0.0, start=0.0):
    """A sine whose pitch and loudness follow lines; bright adds the octave above."""
    seconds = np.arange(int(loud[-1][0] * RATE)) / RATE
    phase = 2 * np.pi * np.cumsum(along(pitch, seconds)) / RATE
    return start, along(loud, seconds) ** 2 * (np.sin(phase) + bright * np.sin(2 * phase))


def air(centre, loud, narrow=1.2, start=0.0, seed=1):
    """Noise through a band-pass that moves."""
    seconds = np.arange(int(loud[-1][0] * RATE)) / RATE
    noise = np.random.default_rng(seed).normal(0, .3, len(seconds))
    turn = 2 * np.sin(np.pi * np.minimum(along(centre, seconds), RATE / 7) / RATE)
    low, band, out = 0.0, 0.0, np.zeros(len(seconds))
    for n in range(len(seconds)):
        low += turn[n] * band
        band += turn[n] * (noise[n] - low - band / narrow)
        out[n] = band
    return start, along(loud, seconds) ** 2 * out


def notes(instrument, keys, gap=0.0, loud=90, length=1.2, start=0.0):
    """Notes of the soundfont, one after the other; a key may be a chord."""
    bank, program = instrument
    events = [(0, -1, midi.message(0xB0, 0, 0, bank)), (0, -1, midi.message(0xC0, 0, program))]
    for n, chord in enumerate(keys):
        for key in chord if isinstance(chord, tuple) else (chord,):
            events += midi.note(0, round(n * gap * 960), round(length * 960), key, loud)
    with tempfile.TemporaryDirectory() as folder:
        midi.write(events, folder + "/notes.mid", 500_000)
        midi.play(folder + "/notes.mid", folder + "/notes.wav", .8, .4)
        sound = read_sound(folder + "/notes.wav", 1)[:, 0]
    heard = np.flatnonzero(np.abs(sound) > .01 * np.abs(sound).max())
    return start, sound[max(0, heard[0] - 40):]          # a sound must come with the finger, not after it


def plop(low, high, key):
    """Something lands on the picture: a bubble's pop with a small note of a wooden bar in it."""
    return [(1, tone([(0, low), (.07, high)], [(0, 0), (.006, 1), (.05, .8), (.10, 0)], .15)),
            (.5, air([(0, 2500)], [(0, .6), (.012, 0)])),
            (.55, notes(MARIMBA, [key], loud=84, start=.01))]


# name: (loudest 50 ms in dB, longest time in seconds, layers with their share)
# The notes of stickerdown belong to the scale of the dress-up music and to that of the photo music.
EFFECTS = {
    "stickerdown_1": (-20, .50, lambda: plop(320, 980, 79)),
    "stickerdown_2": (-20, .50, lambda: plop(360, 1100, 81)),
    "stickerdown_3": (-20, .50, lambda: plop(280, 870, 74)),
    "stickerdown_4": (-20, .50, lambda: plop(410, 1240, 86)),
    "delete_sticker": (-21, .45, lambda: [
        (1, tone([(0, 760), (.22, 190)], [(0, 0), (.01, .9), (.18, .7), (.26, 0)], .2)),
        (1, air([(0, 1400), (.16, 350)], [(0, 0), (.03, .8), (.18, 0)], start=.16))]),
    "button_sound": (-21, .70, lambda: [
        (1, notes(MARIMBA, [72, 79, 84], .07, 92)),
        (.5, notes(MUSIC_BOX, [84, 91, 96], .07, 80))]),
    "home": (-21, .85, lambda: [
        (1, notes(MARIMBA, [84, 79, 72], .11, 92)),
        (.5, notes(CELESTA, [84, 79, 72], .11, 80))]),
    "tab_click": (-24, .16, lambda: [
        (1, tone([(0, 1100), (.02, 760)], [(0, 0), (.002, 1), (.06, 0)], .25)),
        (.7, tone([(0, 330)], [(0, 0), (.003, .7), (.09, 0)])),
        (.3, air([(0, 2200)], [(0, .8), (.02, 0)]))]),
    "shutter": (-20, .35, lambda: [
        (1, air([(0, 3800)], [(0, 1), (.004, .9), (.030, 0)], 2)),
        (1, tone([(0, 210), (.03, 120)], [(0, .7), (.05, 0)])),
        (1, air([(0, 2600)], [(0, 1), (.005, .8), (.050, 0)], 2, start=.09, seed=2)),
        (1, tone([(0, 170), (.04, 90)], [(0, .8), (.06, 0)], start=.09))]),
    "button_down": (-26, .12, lambda: [
        (1, tone([(0, 900), (.02, 560)], [(0, 0), (.002, 1), (.05, 0)], .2)),
        (.8, tone([(0, 300)], [(0, 0), (.002, .6), (.07, 0)]))]),
    "button_fire": (-24, .14, lambda: [
        (1, tone([(0, 620), (.05, 1180)], [(0, 0), (.003, 1), (.04, .7), (.08, 0)], .2)),
        (.6, tone([(0, 420)], [(0, 0), (.002, .6), (.07, 0)]))]),
    "item_lift": (-22, .25, lambda: [
        (1, tone([(0, 500), (.09, 760)], [(0, 0), (.01, .9), (.13, 0)], .1))]),
    "item_drop": (-22, .25, lambda: [
        (1, tone([(0, 640), (.10, 380)], [(0, 0), (.008, 1), (.14, 0)], .1)),
        (1, air([(0, 900)], [(0, .5), (.03, 0)]))]),
    "wrong_picture": (-25, .45, lambda: [
        (1, tone([(0, 392), (.14, 370)], [(0, 0), (.015, 1), (.16, 0)], .1)),
        (1, tone([(0, 311), (.22, 277)], [(0, 0), (.015, 1), (.26, 0)], .1, start=.15))]),
    "panel_in": (-25, .40, lambda: [
        (1, air([(0, 500), (.20, 1900), (.34, 1300)], [(0, 0), (.18, 1), (.34, 0)], 3))]),
    "panel_out": (-25, .40, lambda: [
        (1, air([(0, 1700), (.10, 1600), (.34, 400)], [(0, 0), (.09, 1), (.34, 0)], 3))]),
    "KRV_CP_TrayIN": (-26, .42, lambda: [
        (1, air([(0, 380), (.22, 1300), (.32, 1100)], [(0, 0), (.17, 1), (.32, 0)], 4, seed=2)),
        (.35, tone([(0, 392), (.04, 523)], [(0, 0), (.012, 1), (.13, 0)], .1, start=.24))]),
    "KRV_CP_TrayOUT": (-26, .42, lambda: [
        (1, air([(0, 1200), (.08, 1150), (.32, 320)], [(0, 0), (.09, 1), (.32, 0)], 4, seed=3)),
        (.35, tone([(0, 330), (.05, 262)], [(0, 0), (.012, 1), (.13, 0)], .1, start=.24))]),
    "sparkle": (-23, 1.2, lambda: [
        (1, notes(MUSIC_BOX, [79, 84, 86, 91, 96, 98, 103], .05, 90)),
        (.8, notes(CELESTA, [91, 96, 98, 103], .09, 60, start=.3))]),
}


def mix(longest, layers):
    sound = np.zeros(int(longest * RATE))
    for share, (start, samples) in layers:
        first = int(start * RATE)
        samples = samples[:len(sound) - first]
        sound[first:first + len(samples)] += share * samples / np.abs(samples).max()
    fade = int(min(.6, longest * .4) * RATE)
    sound[-fade:] *= np.linspace(1, 0, fade) ** 2
    return sound


def loudest(sound):
    """Level of the loudest 50 ms in dB."""
    size = RATE // 20
    return 10 * math.log10(max(np.mean(sound[n:n + size] ** 2) for n in range(0, len(sound) - size + 1, size // 4)))


def main(names):
    for name in names or EFFECTS:
        level, longest, layers = EFFECTS[name]
        sound = mix(longest, layers())
        sound *= 10 ** ((level - loudest(sound)) / 20)
        with tempfile.TemporaryDirectory() as folder:
            write_wav(folder + "/a.wav", sound)
            write_ogg(folder + "/a.wav", SOUNDS / "SFX" / f"{name}.ogg", QUALITY)
        print(f"{name}: {longest} s, peak {20 * math.log10(np.abs(sound).max()):.1f} dB")


if __name__ == "__main__":
    main(sys.argv[1:])
