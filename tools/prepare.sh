# Read by all commands: installs, builds and packs what is missing or changed.
# Quick when nothing changed: one look at the files' dates, no build tool is started.

root="$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd -P)"
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

# Analyzers take almost half of a build; the full ./test still runs them.
[ -z "${KITRA_QUICK:-}" ] || export RunAnalyzers=false

# Large memory pages: without a graphics card pictures then lie ready in two thirds of the time, and the game's frames are
# steadier. Memory that grows in small steps would get small pages.
large_pages=glibc.malloc.hugetlb=1:glibc.malloc.top_pad=67108864

say() { printf '%s\n' "$*" >&2; }

# Microsoft's install script puts the SDK into ~/.dotnet and tells nobody, also beside an older one of the system; what it builds
# would look for .NET only in the system's folders.
find_sdk() { sdk="$(dotnet --list-sdks 2>/dev/null | sed -nE 's|^[1-9][0-9].* \[(.*)/sdk\]$|\1|p' | tail -n 1)"; [ -n "$sdk" ]; }
find_sdk || { PATH=~/.dotnet:"$PATH"; find_sdk; } || { say "The .NET 10 SDK is missing: install it from https://dotnet.microsoft.com/download, then run this again."; exit 1; }
export DOTNET_ROOT="${DOTNET_ROOT:-$sdk}"

# alone STEP…: takes these steps while no other command does, as all of them write the same files.
alone() {
  local step
  # Made later, bin and obj would let their parents look changed.
  mkdir -p "$root/.build" "$root"/{contract,engine,client,server,tests,tools/{bench,check,pack}}/{bin,obj}
  exec 9>"$root/.build/lock"
  lock_file -n || { say "Waiting for another command that builds or packs…"; lock_file; }
  discard_unfinished
  for step; do "$step"; done
  exec 9>&-
}

# Locks file 9 until all who have it open are gone; with -n only if that takes no waiting. macOS has no flock, but Perl.
lock_file() {
  if command -v flock >/dev/null; then flock "$@" 9
  elif command -v perl >/dev/null; then perl -e 'open my $file, ">&=", 9; exit !flock $file, @ARGV ? 6 : 2' -- "$@"
  fi
}

need_packages() {
  local stamp="$root/.build/packages" unknown=() missing=() tool known=
  [ ! -e "$stamp" ] || known="$(<"$stamp")"
  for tool in fonts-inter fonts-noto-cjk fonts-noto-color-emoji ffmpeg libgl1 libegl1 libgl1-mesa-dri fontconfig "$@"; do
    [[ " $known " == *" $tool "* ]] || unknown+=("$tool")
  done
  [ ${#unknown[@]} -gt 0 ] || return 0
  if command -v apt-get >/dev/null; then
    for tool in "${unknown[@]}"; do
      dpkg -s "$tool" >/dev/null 2>&1 || missing+=("$tool")
    done
    if [ ${#missing[@]} -gt 0 ]; then
      local sudo=; [ "$(id -u)" = 0 ] || sudo=sudo
      say "Installing what the game needs of the system, once: ${missing[*]}"
      { $sudo apt-get update -qq; $sudo env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}"; } >/dev/null 2>&1 || {
        say "That did not work. Please run as root: apt-get install ${missing[*]}"; exit 1; }
    fi
  fi
  mkdir -p "$root/.build" && echo "$known ${unknown[*]}" >"$stamp"
}

# True if a file below the named places is newer than the stamp.
changed() {
  local stamp="$1"; shift
  [ -e "$stamp" ] || return 0
  [ -n "$(cd "$root" && find "$@" \( -name bin -o -name obj \) -prune -o -newer "$stamp" -print -quit 2>/dev/null)" ]
}

# Only what went wrong is shown, and lines that begin with "…", which tell how far it is.
run_quietly() {
  local log="$root/.build/$1.log" status=0; shift
  # The build tool leaves helpers running, which must not keep the lock. What the shell itself says of an ended program helps nobody.
  { (set -o pipefail; "$@" 2>&1 3>&- 9>&- | tee "$log" | { grep --line-buffered '^…' >&3 || true; }) 2>/dev/null || status=$?; } 3>&2
  grep -h "warning NU190[1-4]" "$log" | sort -u >&2 || true
  [ $status = 0 ] || { explain $status "$log"; exit 1; }
}

# explain STATUS LOG: what the user can mend is said in one sentence, all else in the words of the program that failed.
explain() {
  [ "$1" != 137 ] || say "The system has ended this, most likely as memory ran out. Close other programs and start again."
  if { ! echo >>"$2"; } 2>/dev/null || grep -qE "No space left on device|Disk quota exceeded" "$2"; then
    say "The disk is full. Make room and start again: what is finished stays."
    return
  fi
  if grep -q "error NU1301" "$2"; then say "Libraries could not be fetched: check the internet connection and start again."
  else { grep -E "error|Error|Exception|FAILED" "$2" || tail -n 20 "$2"; } | awk '!seen[$0]++ && ++shown <= 30' >&2
  fi
  say "The whole output is in ${2#"$root"/}"
}

# compile LOG DOTNET_ARGUMENTS…: the build tool, with a mark for as long as its files may be unfinished.
compile() {
  local log="$1"; shift
  touch "$root/.build/compiling"
  run_quietly "$log" dotnet "$@"
  rm "$root/.build/compiling"
}

# A build that was interrupted leaves half files, which the next one would take for finished: all that it made goes.
discard_unfinished() {
  local mark="$root/.build/compiling"
  [ -e "$mark" ] || return 0
  rm -f "$root"/.build/built-*
  find "$root"/{contract,engine,client,server,tests,tools/*}/{bin,obj} "$root"/.build/{game,server,bench} -type f -newer "$mark" -delete 2>/dev/null || true
  rm "$mark"
}

# build_project FOLDER OTHER_SOURCES…: builds it if code has changed there or in the folders that it refers to.
# One MSBuild process and no needless restore take a tenth of the processor time of a plain `dotnet build`.
build_project() {
  local stamp="$root/.build/built-${1//\//-}" restore=--no-restore
  newer() { [ -n "$(cd "$root" && find "${folders[@]}" Directory.*.* \( -name bin -o -name obj \) -prune -o \( "$@" \) -newer "$stamp" -print -quit)" ]; }
  # Without its obj folder a project cannot be built before a restore.
  unrestored() { local folder; for folder; do [ -e "$root/$folder/obj/project.assets.json" ] || return 0; done; return 1; }
  local folders=("$@")
  if [ ! -e "$stamp" ] || unrestored "$@" || newer -name '*.csproj' -o -name 'Directory.*'; then restore=
  else newer -name '*.cs' -o -type d || return 0; fi
  touch "$stamp.next"
  DOTNET_TieredPGO=0 DOTNET_gcServer=0 compile build build "$root/$1" -c Release -m:1 $restore
  mv "$stamp.next" "$stamp"
}

# The program that build_project makes of a folder.
built() { printf '%s' "$root/$1/bin/Release/net10.0/$2"; }

build_tests() { build_project tests contract engine client server tools/pack tools/check; }
build_bench() { build_project tools/bench contract engine client server; }

# Whoever installs "ffmpeg" after the first start gets the films then.
has_new_encoder() {
  [ ! -e "$root/.build/content/Prologue.mp4" ] && ffmpeg -v quiet -h encoder=libx264 2>/dev/null | grep ^Encoder >/dev/null
}

pack_content() {
  changed "$root/.build/packed" content tools/pack engine contract/Language.cs || has_new_encoder || return 0
  if [ -e "$root/.build/packed" ]; then say "Packing content that changed…"
  else say "Packing content: pictures, sounds and films are made from their sources. The first time takes about $((1 + 18 / $(cores))) minutes…"; fi
  touch "$root/.build/packed.next"
  build_project tools/pack contract engine
  GLIBC_TUNABLES=$large_pages run_quietly pack "$(built tools/pack Pack)"
  mv "$root/.build/packed.next" "$root/.build/packed"
}

# publish_program FOLDER NAME OTHER_SOURCES…: compiles it into .build/NAME, ahead of time, so that it starts in half the time.
# That folder is given from the project's own: in a full path the build tool would take an apostrophe or comma for its own sign.
publish_program() {
  local folder="$1" name="$2" stamp="$root/.build/built-$2" up; shift 2
  up="$(sed 's|[^/][^/]*|..|g' <<<"$folder")"
  changed "$stamp" "$folder" "$@" Directory.Build.props Directory.Build.targets Directory.Packages.props || return 0
  if [ -e "$stamp" ]; then say "Building the ${name}…"
  else say "Building the $name: the first time takes about a minute, as it also fetches libraries…"; fi
  touch "$stamp.next"
  compile build publish "$root/$folder" -c Release -p:PublishReadyToRun=true --use-current-runtime --self-contained false -p:PublishDir="$up/.build/$name/"
  mv "$stamp.next" "$stamp"
}

# While developing, an incremental build saves more than the start loses.
game="$root/.build/game/Kitra"
[ -z "${KITRA_QUICK:-}" ] || game="$(built client Kitra)"

build_game() {
  if [ -n "${KITRA_QUICK:-}" ]; then build_project client contract engine server
  else publish_program client game contract engine server; fi
}

# Side by side, as the first time both mostly wait for downloads.
need_packages_and_game() {
  build_game &
  local building=$!
  need_packages
  wait "$building"
}

# A running server keeps its program while the tests build theirs.
build_server() { publish_program server server contract; }

cores() { nproc 2>/dev/null || getconf _NPROCESSORS_ONLN 2>/dev/null || echo 4; }

# C# files that are changed but not committed take the project's layout.
format_changes() {
  local files=() file
  # The Bash of macOS has no mapfile.
  while IFS= read -r file; do files+=("$file"); done < <(cd "$root" && { git diff --name-only --diff-filter=d HEAD; git ls-files -o --exclude-standard; } 2>/dev/null | grep '\.cs$')
  [ ${#files[@]} -gt 0 ] || return 0
  (cd "$root" && run_quietly format dotnet tool restore && run_quietly format dotnet csharpier format "${files[@]}")
}
