#!/usr/bin/env bash
# scripts/build on machines of others. Stand-ins play the build tools.
set -euo pipefail
tree=$(mktemp -d --suffix " of Jörg") # with a space
trap 'rm -r "$tree"' EXIT

fail() {
  echo "$1"
  exit 1
}
build() { PATH=$tree/tools:$PATH "$tree/scripts/build" dev >/dev/null; }
tool() { install -m 755 /dev/stdin "$tree/$1" <<<"#!/bin/sh"$'\n'"${2:-}"; }

mkdir -p "$tree"/{scripts,src,tools,build/other}
cp scripts/build "$tree/scripts"
for each in scripts/{install,jobs} tools/{cmake,ninja}; do tool $each; done

# The clock was set back, while another build deletes files.
touch --date tomorrow "$tree/src/changed.cpp"
ln -s deleted/file "$tree/build/other/object"
touch --no-dereference --date tomorrow "$tree/build/other/object"
build || fail "The other build's files ended this one"
[ -z "$(find "$tree/src" -newermt now)" ] || fail "A source is still from the future"

# The project was copied together with its build folder, which would go on compiling the first one's sources.
mkdir "$tree/build/dev"
printf '%s\n' "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "CMAKE_CXX_COMPILER:STRING=clang++-19" >"$tree/build/dev/CMakeCache.txt"
build
[ ! -e "$tree/build/dev/CMakeCache.txt" ] || fail "The copy builds the first project"

# ./run and ./test in two terminals
tool tools/ninja 'mkdir running && sleep 0.2 && rmdir running || touch both'
build & build
wait
[ ! -e "$tree/both" ] || fail "Two builds ran in the same folder"
