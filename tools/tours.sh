# Read by test and wander: plays the drives of tests/screens and tests/speed side by side, and runs the tests beside them.
# A drive's head may hold these lines (see client/debug/drive/README.md):
#   # options: --profile played --seed 1     what it is started with; a drive without this line is no tour
#   # then: NAME                             the drive that follows in the same data folder
#   # data: NAME                             a folder inside that one for this drive: another computer's
#   # save: NAME                             a folder of tests/saves, laid over its data folder before it begins
#   # server: HOST [OPTIONS]                 plays on a shared server under that name of this machine, started with these options

# Every language once and both widths; KITRA_VARIANTS=all takes all eight, "en:1334" just that one.
variants="${KITRA_VARIANTS:-en:1334 ko:1334 ja:1334 zh:1750}"
[ "$variants" != all ] || variants="$(echo {en,ko,ja,zh}:{1334,1750})"

# So that no tour depends on the day it is run: a Wednesday evening in the middle of an event.
tour_date="2027-01-13 19:00"

head_line() { sed -n "s/^# $2: *//p" "$root/tests/$1.drive"; }

# start_server DATA [OPTIONS]: a shared server on a free port, which it leaves in $port. It ends with this process.
start_server() {
  : >"$1/server.log"
  TZ=UTC "$(built server GameServer)" --port 0 --data "$1/shared" --profile played --date "$tour_date" --seed 1 "${@:2}" >"$1/server.log" 2>&1 &
  trap "kill $!" EXIT
  until port="$(sed -nE 's/^listening on .*:([0-9]+).*/\1/p' "$1/server.log")" && [ -n "$port" ]; do
    kill -0 $! 2>/dev/null || { cat "$1/server.log"; return 1; }
    sleep .1
  done
}

# play_headless FOLDER SECONDS OPTIONS…: what the player would find among their documents and pictures goes into that folder.
# In the foreground, as Ctrl+C would not reach the game otherwise.
play_headless() {
  TZ=UTC XDG_DOCUMENTS_DIR="$1/documents" XDG_PICTURES_DIR="$1/pictures" timeout --foreground "$2" "$game" --headless "${@:3}"
}

# play_tour FOLDER/NAME LANGUAGE WIDTH
play_tour() {
  local folder="${1%/*}" name="${1#*/}" run data status=0 options save other host server port= started=$SECONDS
  run="${1#screens/}-$2-$3"
  run="${run/\//-}"
  local shots="$root/.build/shots/$run" defaults=(--date "$tour_date" --seed 1 --size "$3x750" --lang "$2")
  data="$(mktemp -d)"
  rm -rf "$shots" && mkdir -p "$shots"
  while [ -n "$name" ] && [ $status = 0 ]; do
    save="$(head_line "$folder/$name" save)"
    [ -z "$save" ] || cp -r "$root/tests/saves/$save/." "$data"
    mapfile -t options < <(head_line "$folder/$name" options | xargs -r printf '%s\n')
    other="$(head_line "$folder/$name" data)"
    read -ra server < <(head_line "$folder/$name" server) || true
    host="${server[0]:-}"
    [ -z "$host" ] || [ -n "$port" ] || start_server "$data" "${server[@]:1}"
    [ -z "$host" ] || options+=(--server "http://$host:$port")
    play_headless "$data" 1200 "${defaults[@]}" "${options[@]}" --data "$data/$other" --shots "$shots" \
      --drive "$root/tests/$folder/$name.drive" >>"$shots/log" 2>&1 || status=$?
    name="$(head_line "$folder/$name" then)"
    # The game comes back in the language that the player chose.
    defaults=("${defaults[@]:0:6}")
  done
  rm -rf "$data"
  tell_end "$run" $status $((SECONDS - started)) "$shots"
}

# play_with RUN COMMAND…: a run that has no drive.
play_with() {
  local run="$1" status=0 started=$SECONDS shots="$root/.build/shots/$1"; shift
  rm -rf "$shots" && mkdir -p "$shots"
  "$@" >"$shots/log" 2>&1 || status=$?
  tell_end "$run" $status $((SECONDS - started)) "$shots"
}

# What ./bench measures without a drive, each for a moment and in no window.
play_bench() {
  KITRA_BRIEF=1 SDL_VIDEODRIVER=offscreen play_with bench timeout --foreground 600 "$(built tools/bench Bench)" "$root/.build/content" "$game"
}

# One short game of a long campaign.
play_campaign() { play_with campaign "$root/tools/wander" 1 1 6; }

# tell_end RUN STATUS SECONDS FOLDER
tell_end() {
  if [ "$2" = 0 ]; then echo "tour passed: $1 ($3 s)"; return; fi
  printf 'tour FAILED: %s (exit %s), see %s\n%s\n' "$1" "$2" "${4#"$root"/}" "$(grep -v '^ok \|^   at ' "$4/log" | tail -n 20 | cut -c1-400)"
  return 1
}

# A tour that names its own language reads texts, and is played once; so is one that measures.
list_runs() {
  local prefix file name variant
  if is_of_bench "$@"; then echo play_bench; fi
  if [ $# = 0 ] || [[ " $* " = *" wander "* ]]; then echo play_campaign; fi
  for prefix in "${@:-}"; do
    for file in "$root"/tests/{screens,speed}/"$prefix"*.drive; do
      [ -e "$file" ] && grep -q '^# options:' "$file" || continue
      name="${file#"$root/tests/"}"
      name="${name%.drive}"
      if [[ "$(head_line "$name" options)" =~ --lang\ ([a-z]+) ]]; then echo "play_tour $name ${BASH_REMATCH[1]} 1334"; continue; fi
      if [[ "$name" = speed/* ]]; then echo "play_tour $name en 1334"; continue; fi
      for variant in $variants; do echo "play_tour $name ${variant/:/ }"; done
    done
  done
}

# Without names everything is tested, ./bench too.
is_of_bench() { [[ " ${*:-bench} " = *" bench "* ]]; }

# The tests keep little more than one core busy. What they print comes at their end, not between the tours.
run_tests() {
  local status=0
  "$(built tests tests)" -noColor "$@" >"$root/.build/tests.log" 2>&1 || status=$?
  cat "$root/.build/tests.log"
  return $status
}

# Reads a line for each run, such as those of list_runs.
run_side_by_side() {
  export root game tour_date
  export -f run_tests play_tour play_headless start_server play_with play_bench play_campaign tell_end head_line built
  xargs -r -L 1 -P "${KITRA_JOBS:-$(cores)}" bash -c '"$@"' run
}
