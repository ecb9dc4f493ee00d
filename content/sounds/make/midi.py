"""Notes as a MIDI file, and the soundfont that plays it."""
import struct

from common import RATE, SOUNDFONT, run

TICKS = 480                             # a beat


def message(kind, channel, *values):
    return bytes((kind | channel, *values))


def note(channel, tick, length, key, loudness):
    """Two events (tick, order, message); what ends comes before what begins."""
    return [(tick, 1, message(0x90, channel, key, min(127, loudness))),
            (tick + length, 0, message(0x80, channel, key, 0))]


def write(events, path, beat_microseconds):
    track = b"\0\xff\x51\x03" + beat_microseconds.to_bytes(3, "big")
    last = 0
    for tick, _, data in sorted(events, key=lambda event: event[:2]):
        wait = tick - last
        digits = [wait & 127]
        while wait := wait >> 7:
            digits.insert(0, wait & 127 | 128)
        track += bytes(digits) + data
        last = tick
    track += b"\0\xff\x2f\0"
    with open(path, "wb") as f:
        f.write(struct.pack(">4sIHHH4sI", b"MThd", 6, 0, 1, TICKS, b"MTrk", len(track)) + track)


def play(path, wav, gain, room):
    run("fluidsynth", "-niq", "-r", RATE, "-g", gain, "-o", f"synth.reverb.room-size={room}", "-o", "synth.reverb.level=0.5",
        "-o", "synth.chorus.active=0", "-O", "float", "-T", "wav", "-F", wav, SOUNDFONT, path)
