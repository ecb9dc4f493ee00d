"""The music as notes: chords, melodies, and who plays when. music.py plays it.

A melody is written bar by bar: "E5:.5" is an E for half a beat, "G5" lasts one beat, "-" is a rest.
An accompaniment is a pattern for one bar of (beat, length, what, loudness). "what" is a number of a chord tone
(for a bass 0 is the root and 2 the fifth), "*" is the whole chord strummed, and for drums the drum itself.

"plays" has a letter for every eight bars: x where the part plays. It may be longer than the chords and the tune; these
then begin again, and other instruments make them new."""
from dataclasses import dataclass

STRUM = [(0, .9, "*", 74), (1, .4, "*", 58), (1.5, .4, "*", 50), (2, .9, "*", 68), (3, .4, "*", 58), (3.5, .4, "*", 48)]
BOSSA = [(0, .4, "*", 66), (1, .4, "*", 54), (1.5, .9, "*", 60), (3, .8, "*", 62)]
PLUCK = [(.5, .3, 1, 62), (1, .3, 2, 66), (1.5, .3, 1, 58), (2.5, .3, 1, 62), (3, .3, 2, 66), (3.5, .3, 0, 58)]
OFFBEAT = [(1, .35, "*", 64), (3, .35, "*", 66), (3.5, .3, "*", 50)]
HARP = [(i / 2, 2.5, i if i < 5 else 8 - i, 70 - 6 * (i % 2)) for i in range(8)]
TWO = [(0, 1.7, 0, 84), (2, 1.7, 2, 76)]
WALK = [(0, .9, 0, 86), (1.5, .4, 0, 66), (2, .9, 2, 80), (3, .8, 1, 72)]
LONG = [(0, 3.95, "*", 46)]
LOW = [(0, 3.9, 0, 62)]

BIG_DRUM, RIM, CLAP, WOOD_HIGH, WOOD_LOW, SHAKER = 36, 37, 39, 76, 77, 82
SHAKE = [(i / 2, .2, SHAKER, loud) for i, loud in enumerate((52, 30, 44, 30, 52, 30, 44, 34))]
SOFT_BEAT = SHAKE + [(1, .2, RIM, 44), (3, .2, RIM, 48)]
CLAP_BEAT = SOFT_BEAT + [(0, .2, BIG_DRUM, 70), (2, .2, BIG_DRUM, 66), (1, .2, CLAP, 50), (3, .2, CLAP, 54)]
WOOD_BEAT = [(0, .2, WOOD_LOW, 46), (1.5, .2, WOOD_HIGH, 42), (3, .2, WOOD_HIGH, 46)] + SHAKE


@dataclass(frozen=True)
class Part:
    instrument: tuple           # bank and program of the soundfont; DRUMS for the drums
    pattern: object             # TUNE, or one of the patterns above
    plays: str
    volume: int
    place: int = 64             # 0 left, 127 right
    lowest: int = 0             # the chords are laid at or above this note


@dataclass(frozen=True)
class Piece:
    beats_a_minute: int
    chords: str
    tune: str
    parts: tuple


TUNE = "tune"
DRUMS = (0, 40)
PIANO, CELESTA, MUSIC_BOX, MARIMBA, XYLOPHONE = (0, 0), (0, 8), (0, 10), (0, 12), (0, 13)
GUITAR, UKULELE, BASS, DOUBLE_BASS = (0, 24), (8, 24), (0, 32), (0, 43)
PIZZICATO, HARP_STRINGS, STRINGS, SLOW_STRINGS = (0, 45), (0, 46), (0, 48), (0, 49)
CLARINET, FLUTE, WHISTLE = (0, 71), (0, 73), (0, 78)

PIECES = {
    # sunny, bouncing
    "menu": Piece(
        116,
        """C G/B Am F C F G C  C G/B Am F C F G C  F G Em Am F G C G7  C G/B Am F C F G C""",
        """E5 G5 E5:.5 F5:.5 G5 | D5 G5 D5:.5 E5:.5 D5 | C5 E5 A5:1.5 G5:.5 | A5 G5:.5 F5:.5 A5:2 |
           G5 E5 G5:.5 A5:.5 G5 | F5 A5 C6 A5 | B5 A5:.5 G5:.5 F5:.5 D5:.5 B4 | C5 E5:.5 G5:.5 C6:2 |
           E5 G5 E5:.5 F5:.5 G5 | D5 G5 D5:.5 E5:.5 D5 | C5 E5 A5:1.5 G5:.5 | A5 G5:.5 F5:.5 A5:2 |
           G5 E5 G5:.5 A5:.5 G5 | F5 A5 C6 A5 | G5 F5:.5 E5:.5 D5 B4 | C5:3 - |
           A5:1.5 C6:.5 A5 F5 | B5:1.5 D6:.5 B5 G5 | G5 B5 G5 E5 | A5 C6:.5 B5:.5 A5:2 |
           F5:.5 G5:.5 A5 C6 A5 | G5:.5 A5:.5 B5 D6 B5 | C6:1.5 B5:.5 C6:.5 G5:.5 E5 | D5:.5 E5:.5 F5:.5 G5:.5 G5 - |
           E5 G5 E5:.5 F5:.5 G5 | D5 G5 D5:.5 E5:.5 D5 | C5 E5 A5:1.5 G5:.5 | A5 G5:.5 F5:.5 A5:2 |
           G5 E5 G5:.5 A5:.5 G5 | F5 A5 C6 A5 | B5 A5:.5 G5:.5 F5:.5 D5:.5 B4 | C5 G4 C5 -""",
        (Part(MUSIC_BOX, TUNE, "xxxx", 127, 70),
         Part(WHISTLE, TUNE, "..xx", 40, 52),
         Part(UKULELE, STRUM, "xxxx", 48, 44, lowest=60),
         Part(BASS, TWO, "xxxx", 66, lowest=36),
         Part(PIZZICATO, PLUCK, ".xxx", 90, 88, lowest=60),
         Part(STRINGS, LONG, "..xx", 52, 80, lowest=55),
         Part(DRUMS, SOFT_BEAT, "xxxx", 62))),

    # relaxed, curious; it must not tire, since children stay here longest
    "dressup": Piece(
        104,
        """G Em7 Am7 D7 G Em7 Am7 D7  G C D7 G G C D7 G  C D Bm Em C D G G7  C D Bm Em Am7 D7 G D7""",
        """D5:1.5 B4:.5 D5 G5 | E5:1.5 D5:.5 B4:2 | C5:1.5 E5:.5 G5 E5 | F#5:.5 E5:.5 D5:2 - |
           D5:1.5 B4:.5 D5 G5 | G5:1.5 F#5:.5 E5:2 | E5 C5 E5 G5 | F#5:3 - |
           B5:.5 A5:.5 G5 D5 G5 | E5:.5 F#5:.5 G5 E5:2 | F#5:.5 G5:.5 A5 F#5 D5 | G5:2 D5 - |
           B5:.5 A5:.5 G5 D5 G5 | E5:.5 F#5:.5 G5 C6:2 | A5 F#5 E5 F#5 | G5:3 - |
           E5:2 G5 C6 | A5:1.5 G5:.5 F#5:2 | F#5:2 B5 F#5 | G5:1.5 F#5:.5 E5:2 |
           C5 E5 G5 E5 | D5 F#5 A5 F#5 | G5:1.5 A5:.5 B5 G5 | F5 D5 B4 - |
           E5:2 G5 C6 | A5:1.5 G5:.5 F#5:2 | F#5:2 B5 F#5 | G5:1.5 F#5:.5 E5:2 |
           C5 E5 G5 E5 | F#5 A5 C6 A5 | B5:1.5 A5:.5 G5:2 | A4 D5 F#5 -""",
        (Part(CLARINET, TUNE, "xxxx..", 74, 58),
         Part(FLUTE, TUNE, "..xx..", 50, 76),
         Part(FLUTE, TUNE, ".....x", 78, 70),
         Part(MUSIC_BOX, TUNE, "....x.", 127, 60),
         Part(HARP_STRINGS, HARP, "....x.", 98, 84, lowest=55),
         Part(GUITAR, BOSSA, "xxxxxx", 76, 42, lowest=55),
         Part(MARIMBA, PLUCK, ".xxx.x", 73, 90, lowest=67),
         Part(BASS, TWO, "xxxx.x", 75, lowest=31),
         Part(SLOW_STRINGS, LONG, "..xxx.", 64, 70, lowest=55),
         Part(DRUMS, WOOD_BEAT, "xxxx.x", 70))),

    # playful, quick
    "photo": Piece(
        128,
        """F F Bb C F Dm Gm C7  F F Bb C F Dm C7 F  Bb C Am Dm Gm C7 F F7  Bb C Am Dm Gm C7 F C7""",
        """F5:.5 F5:.5 A5 C6 A5 | F5:.5 G5:.5 A5 F5:2 | D5:.5 F5:.5 Bb5 F5 D5 | E5 G5 C6:2 |
           F5:.5 F5:.5 A5 C6 A5 | A5:.5 G5:.5 F5 D5:2 | G5:.5 A5:.5 Bb5 G5 D5 | E5 G5 C5 - |
           F5:.5 F5:.5 A5 C6 A5 | F5:.5 G5:.5 A5 F5:2 | D5:.5 F5:.5 Bb5 F5 D5 | E5 G5 C6:2 |
           C6:.5 Bb5:.5 A5 F5 A5 | D5:.5 F5:.5 A5 F5:2 | E5 G5 Bb5 G5 | F5 A5:.5 C6:.5 F5 - |
           D6:1.5 C6:.5 Bb5 F5 | C6:1.5 Bb5:.5 G5 E5 | C6 A5 E5 A5 | D5:.5 F5:.5 A5 D6:2 |
           Bb5 G5 D5 G5 | C6 Bb5 G5 E5 | F5 A5 C6 A5 | Eb5 A5 F5 - |
           D6:1.5 C6:.5 Bb5 F5 | C6:1.5 Bb5:.5 G5 E5 | C6 A5 E5 A5 | D5:.5 F5:.5 A5 D6:2 |
           Bb5 G5 D5 G5 | C6 Bb5 G5 E5 | F5 C5 F5 A5 | G5 E5 C5 -""",
        (Part(XYLOPHONE, TUNE, "xxxx..xx", 127, 74),
         Part(WHISTLE, TUNE, "..xx...x", 48, 54),
         Part(WHISTLE, TUNE, ".....x..", 56, 60),
         Part(CLARINET, TUNE, "....x...", 69, 70),
         Part(PIANO, OFFBEAT, "xxxxxxxx", 78, 46, lowest=57),
         Part(UKULELE, STRUM, ".xxx.xxx", 49, 88, lowest=60),
         Part(BASS, WALK, "xxxxxxxx", 65, lowest=34),
         Part(PIZZICATO, PLUCK, "..xxx.xx", 104, 92, lowest=65),
         Part(DRUMS, CLAP_BEAT, "xxxx.xxx", 59),
         Part(DRUMS, SOFT_BEAT, "....x...", 59))),

    # dreamy, welcoming
    "landing": Piece(
        88,
        """D A/C# Bm G D G A D  G A F#m Bm Em7 G A A7  D A/C# Bm G D G A7 D""",
        """F#5:2 A5 F#5 | E5:3 - | D5:2 F#5 B5 | B5:1.5 A5:.5 G5:2 |
           F#5:2 A5 D6 | D6 B5 G5:2 | A5 G5:.5 F#5:.5 E5 C#5 | D5:3 - |
           B5:2 D6 B5 | A5:2 E5:2 | A5:2 C#6 A5 | B5:1.5 A5:.5 F#5:2 |
           G5:2 B5 G5 | B5:1.5 A5:.5 G5:2 | A5:2 E5 A5 | G5 E5 C#5 - |
           F#5:2 A5 F#5 | E5:3 - | D5:2 F#5 B5 | B5:1.5 A5:.5 G5:2 |
           F#5:2 A5 D6 | D6 B5 G5:2 | A5 G5 E5 C#5 | D5:3 -""",
        (Part(CELESTA, TUNE, "xxx", 105, 70),
         Part(FLUTE, TUNE, ".xx", 46, 52),
         Part(HARP_STRINGS, HARP, "xxx", 77, 44, lowest=57),
         Part(SLOW_STRINGS, LONG, "xxx", 64, 84, lowest=57),
         Part(DOUBLE_BASS, LOW, "xxx", 87, 60, lowest=38))),
}
