#!/usr/bin/env bash
# Draws the apps of apps.json anew, into prod/, and the hub's header. Needs ffmpeg for their films.
set -euo pipefail
cd "$(dirname "$0")"
root=../../..
frames=$(mktemp -d)
trap 'rm -r "$frames"' EXIT

dotnet run -c Release --project $root/tools/ContentBuilder -- samples "$PWD/$root/content" "$PWD/apps.json" "$PWD/prod" "$frames"
for app in "$frames"/*; do
    ffmpeg -v error -nostdin -y -framerate 20 -i "$app/%02d.png" -t 2 -i $root/content/sounds/Music/menu.ogg -af afade=t=out:st=1.5:d=0.5 \
        -c:v mjpeg -q:v 9 -pix_fmt yuvj420p -c:a libvorbis -metadata:s:a:0 language=eng -fflags +bitexact "prod/$(basename "$app")_film_360.mkv"
done
