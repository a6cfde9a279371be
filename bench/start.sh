#!/bin/sh
# How long a player waits after ./run: bench/start.sh [TIMES]. Nobody may play here meanwhile. Needs Debian's xvfb.
cd "$(dirname "$0")/.." || exit 1
screen=$(mktemp -d)
Xvfb -displayfd 3 -screen 0 1280x720x24 -fbdir "$screen" -nolisten tcp 3>"$screen/number" 2>/dev/null &
display=$!
trap 'kill $display; rm -r "$screen"' EXIT
wait_until() {
  until "$@"; do
    kill -0 $game 2>/dev/null || exit 1
    sleep 0.01
  done
}
# The button that leads on is all gold there is.
is_gold() {
  set -- $(od -An -tu1 -j $((3232 + (625 * 1280 + 560) * 4)) -N 3 "$screen/Xvfb_screen0")
  [ "$3" -gt 180 ] && [ "$1" -lt 110 ]
}

game=$display
wait_until test -s "$screen/number"
export DISPLAY=":$(cat "$screen/number")" XDG_DATA_HOME="$PWD/build/bench"
log=$XDG_DATA_HOME/greyhall/log.txt
for _ in $(seq "${1:-5}"); do
  rm -f "$log"
  begun=$(date +%s%3N)
  ./run >/dev/null &
  game=$!
  wait_until test -e "$log"
  program=$(($(date +%s%3N) - begun))
  wait_until is_gold
  echo "the program starts after $program ms, its first page is there after $(($(date +%s%3N) - begun)) ms"
  kill $game
  wait $game
done
