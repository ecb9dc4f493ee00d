#!/usr/bin/env bash
# Fetches the game's fonts again, from npm, and cuts the large ones down to the
# letters in use. Needs npm, python3 and fonttools (Debian: apt install fonttools).
set -euo pipefail
here=$(cd "$(dirname "$0")" && pwd)
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
cd "$work"

# take PACKAGE FACE NAME [CHARACTERS]: one face becomes NAME.ttf, its licence goes to licences/
take() {
    [ -d "$1" ] || {
        mkdir "$1"
        tar xzf "$(npm pack --silent "@expo-google-fonts/$1")" -C "$1" --strip-components=1
    }
    local source="$1/$2" target="$here/$3.ttf"
    mkdir -p "$(dirname "$target")"
    if [ $# -gt 3 ]; then
        pyftsubset "$source" --text-file="$4" --layout-features='*' --output-file="$target"
    else
        install -m 644 "$source" "$target"
    fi
    install -m 644 "$1/LICENSE_FONT" "$here/licences/$1.txt"
}

python3 - <<'PYTHON'
def letters(encoding, first=range(0xA1, 0xFF), second=range(0x40, 0xFF)):
    found = set()
    for a in first:
        for b in second:
            try:
                found.add(bytes([a, b]).decode(encoding))
            except UnicodeDecodeError:
                pass
    return found

def write(name, characters):
    with open(name, "w", encoding="utf-8") as file:
        file.write("".join(sorted(c for c in characters if len(c) == 1)))

ascii = {chr(c) for c in range(0x20, 0x7F)}
# simplified letters, and the common traditional ones that names are written with
write("chinese", ascii | letters("gb2312") | letters("big5", first=range(0xA1, 0xC7)))
# Jua has the 2,350 syllables of everyday Korean; while one types, any other can appear
write("korean", {chr(c) for c in [*range(0x3131, 0x3190), *range(0xAC00, 0xD7A4)]})
PYTHON

# Comfortaa's name is reserved for the unchanged font: never cut it down
take comfortaa             700Bold/Comfortaa_700Bold.ttf                       ComfortaaBold
take m-plus-rounded-1c     700Bold/MPLUSRounded1c_700Bold.ttf                  MPlusRoundedBold
take jua                   400Regular/Jua_400Regular.ttf                       Jua
take noto-sans-sc          700Bold/NotoSansSC_700Bold.ttf                      NotoSansSCBold          chinese
take noto-sans-kr          700Bold/NotoSansKR_700Bold.ttf                      NotoSansKRBold          korean
take noto-sans             700Bold/NotoSans_700Bold.ttf                        NotoSansBold
take noto-sans-arabic      700Bold/NotoSansArabic_700Bold.ttf                  NotoSansArabicBold
take noto-sans-hebrew      700Bold/NotoSansHebrew_700Bold.ttf                  NotoSansHebrewBold
take noto-sans-thai        700Bold/NotoSansThai_700Bold.ttf                    NotoSansThaiBold
take noto-emoji            700Bold/NotoEmoji_700Bold.ttf                       NotoEmojiBold
take noto-sans-devanagari  700Bold/NotoSansDevanagari_700Bold.ttf              "hi/Kruti Dev 010 Regular (Shift-0xD000)"
