#!/usr/bin/env bash
# The tests' films: 64 × 32, ten frames a second, a second each of red, green and blue; English at 440 Hz, German at 880 Hz.
set -eu
cd "$(dirname "$0")"
make() { ffmpeg -v error -y "$@"; }
colour() { echo "color=$1:s=64x32:r=10:d=1"; }
film=(-f lavfi -i "$(colour red)[a];$(colour lime)[b];$(colour blue)[c];[a][b][c]concat=n=3" -f lavfi -i sine=440:d=3 -f lavfi -i sine=880:d=3:r=22050
    -map 0 -map 1 -map 2 -metadata:s:a:0 language=eng -metadata:s:a:1 language=ger -fflags +bitexact)
own=(-c:v mjpeg -pix_fmt yuvj420p -c:a libvorbis -fflags +bitexact)

make "${film[@]}" "${own[@]}" colours.mkv
make "${film[@]}" -c:v libx264 -pix_fmt yuv420p -c:a aac -b:a 24k colours.mp4
make -f lavfi -i color=red:s=4112x16:r=1:d=1 "${own[@]}" wide.mkv
make -f lavfi -i sine=660:d=2 -b:a 32k tone.mp3
make -f lavfi -i sine=330:d=1:r=8000 -c:a pcm_u8 -fflags +bitexact tone.wav

# as other people make them
red=(-f lavfi -i "$(colour red)")
still=(-f lavfi -i color=red:s=64x32:r=10:d=4 -vf "select='not(between(t,0.05,3.05))'" -vsync vfr)
make "${red[@]}" -i ../../../../content/sounds/Music/menu.ogg -t 1 -map_metadata -1 -pix_fmt yuv420p -movflags faststart -fflags +bitexact music.mp4
make "${red[@]}" -f lavfi -i sine=440:d=1 -af 'pan=5.1|FC=c0' "${own[@]}" surround.mkv
make "${red[@]}" -f lavfi -i sine=440:d=1 -b:a 16k -fflags +bitexact -f webm - >stream.webm
make "${red[@]}" -vf setsar=2 "${own[@]}" oblong.mkv
make "${still[@]}" "${own[@]}" still.mkv
make -f lavfi -i color=red:s=64x32:r=10:d=0.1 -f lavfi -i sine=440:d=3:r=8000 "${own[@]}" outlasted.mkv
make -f lavfi -i color=red:s=2050x128:r=1:d=1 "${own[@]}" large.mkv

# a recorder that was switched off: its last packet of sound is incomplete
make -f lavfi -i sine=440:d=1 -b:a 24k -f adts - | head -c -40 | make "${red[@]}" -f aac -i - -c:a copy -fflags +bitexact unfinished.mp4
