#!/usr/bin/env bash
# ./run and ./test, with a stand-in for scripts/build.
set -euo pipefail
tree=$(mktemp -d)
trap 'rm -r "$tree"' EXIT

fail() {
  echo "$1"
  exit 1
}

mkdir -p "$tree"/{project/scripts,elsewhere}
cp run test "$tree/project"
echo 'echo "builds $*"; exit 1' >"$tree/project/scripts/build"
for script in run test; do
  ln -s "../project/$script" "$tree/elsewhere/$script"
  output=$(cd / && "$tree/elsewhere/$script" 2>&1) || true
  [[ $output == "builds dev"* ]] || fail "$script by a link: $output"
done

# A second player's game is still running.
echo 'exit 0' >"$tree/project/scripts/build"
guest=$tree/project/out/saves/guest/client
mkdir -p "$guest"
touch "$guest/progress"
output=$(flock "$guest/lock" "$tree/project/run" --join ADDRESS --afresh 2>&1) && fail "It starts twice"
[[ -e $guest/progress ]] || fail "--afresh has deleted a running game: $output"

# A mistyped option, which the client refuses, may have been --new-player.
mkdir -p "$tree"/project/{build/dev/apps/client,out/saves/sample}
touch "$tree/project/out/saves/sample/progress"
install -m 755 /dev/stdin "$tree/project/build/dev/apps/client/client" <<<$'#!/usr/bin/env bash\nexit 1'
output=$("$tree/project/run" --new-playr --afresh 2>&1) && fail "It starts with a refused option"
[[ -e $tree/project/out/saves/sample/progress ]] || fail "--afresh has deleted another game: $output"

# Ended by its number, by Ctrl+C or with its terminal, it closes the window first, and then the world, also if the signal
# comes twice. Stand-ins play both.
program() {
  install -m 755 /dev/stdin "$tree/project/build/dev/$1" <<END
#!/usr/bin/env bash
[[ \$1 != --help ]] || exit 0
trap 'sleep 0.1; echo $1 >>$tree/ended; exit' TERM
echo ADDRESS
touch $tree/\${0##*/}
while sleep 0.05; do :; done
END
}
program world_server
program apps/client/client
# The client's log ends with the lines of its errors.
install -Dm 755 /dev/stdin "$tree/bin/llvm-symbolizer-19" <<<$'#!/usr/bin/env bash\necho "${@: -1} at a line"'
PATH=$tree/bin:$PATH
log=$tree/project/out/client.log
set -m # with a process group of its own, which gets the terminal's signals
for signal in TERM INT HUP; do
  rm -f "$tree"/{client,ended}
  echo "error: (thrown at 0x12)" >"$log"
  "$tree/project/run" >/dev/null &
  until [[ -e $tree/client ]]; do sleep 0.05; done
  if [[ $signal == TERM ]]; then kill $!; else kill -$signal -- -$!; sleep 0.05; kill -$signal -- -$!; fi
  wait $! || true
  ended=$(tr '\n' ' ' <"$tree/ended")
  [[ $ended == "apps/client/client world_server " ]] || fail "SIG$signal ended these: $ended"
  [[ $(<"$log") == *"0x12 at a line" ]] || fail "SIG$signal left the log without lines"
done

# A refused option leaves the last game's log alone.
install -m 755 /dev/stdin "$tree/project/build/dev/apps/client/client" <<<$'#!/usr/bin/env bash\nexit 1'
"$tree/project/run" --lgo >/dev/null && fail "It starts with a refused option"
[[ $(wc -l <"$log") == 2 ]] || fail "A refused option has changed the log: $(<"$log")"

# A world that crashes is named, since the client only loses its connection.
install -m 755 /dev/stdin "$tree/project/build/dev/world_server" <<<$'#!/usr/bin/env bash\necho ADDRESS'
install -m 755 /dev/stdin "$tree/project/build/dev/apps/client/client" <<<$'#!/usr/bin/env bash\nsleep 0.3'
output=$("$tree/project/run") && fail "A crashed world counts as success"
[[ $output == *"The world has ended by itself"* ]] || fail "Nothing is said about a crashed world: $output"
