#!/bin/sh
# How long a player waits after ./run: bench/start.sh [TIMES]. Nobody may play here meanwhile. Needs Debian's xvfb.
cd "$(dirname "$0")/.." || exit 1
screen=$(mktemp -d)
Xvfb -displayfd 3 -screen 0 1280x720x24 -fbdir "$screen" -nolisten tcp 3>"$screen/number" 2>/dev/null &
display=$!
game=$display
trap 'kill $game $display 2>/dev/null; rm -r "$screen"' EXIT
wait_for() {  # what it is, and how one sees it
  what=$1
  shift
  end=$(($(date +%s) + 120))
  until "$@"; do
    kill -0 $game 2>/dev/null && [ "$(date +%s)" -lt $end ] || { echo "$what never comes" >&2; exit 1; }
    sleep 0.01
  done
}
# The button that leads on is all gold there is: so many pixels in a row, wherever they are.
is_gold() { LC_ALL=C grep -qaP '([\x00-\x6d][\x00-\xff][\xb5-\xff]\xff){100}' "$screen/Xvfb_screen0"; }

wait_for "the display" test -s "$screen/number"
export DISPLAY=":$(cat "$screen/number")" XDG_DATA_HOME="$PWD/build/bench"
log=$XDG_DATA_HOME/greyhall/log.txt
for _ in $(seq "${1:-5}"); do
  rm -f "$log"
  begun=$(date +%s%3N)
  ./run >/dev/null &
  game=$!
  wait_for "the program" test -e "$log"
  program=$(($(date +%s%3N) - begun))
  wait_for "the golden button" is_gold
  echo "the program starts after $program ms, its first page is there after $(($(date +%s%3N) - begun)) ms"
  kill $game
  wait $game
done
