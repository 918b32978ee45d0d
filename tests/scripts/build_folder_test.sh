#!/usr/bin/env bash
# scripts/build in a copy of the project, after an update of the system's headers, and twice at once. Stand-ins play the
# build tools.
set -euo pipefail
tree=$(mktemp -d --suffix " of Jörg") # with a space
trap 'rm -r "$tree"' EXIT

fail() {
  echo "$1"
  exit 1
}
build() { PATH=$tree/tools:$PATH bash "$tree/scripts/build" dev >/dev/null; }
cache=$tree/build/dev/CMakeCache.txt
configure() {
  mkdir -p "$tree/build/dev"
  printf '%s\n' "CMAKE_HOME_DIRECTORY:INTERNAL=$1" "CMAKE_CXX_COMPILER:STRING=clang++-19" >"$cache"
}

mkdir -p "$tree"/{scripts,tools}
cp scripts/build "$tree/scripts"
for tool in scripts/{install,jobs} tools/cmake; do install -m 755 /dev/stdin "$tree/$tool" <<<'#!/bin/sh'; done
install -m 755 /dev/stdin "$tree/tools/ninja" <<'END'
#!/bin/sh
mkdir running 2>/dev/null || exec touch both
sleep 0.2
rmdir running
END

# The copy came with the build folder, which would go on compiling the first project's sources.
configure "$PWD"
build
[ ! -e "$cache" ] || fail "The copy builds the first project"

configure "$tree"
build
[ -e "$cache" ] || fail "Each build begins anew"
touch --date 2001-01-01 "$cache" # older than the system's headers
build
[ ! -e "$cache" ] || fail "The build goes on with headers that were precompiled before an update"

build & build
wait
[ ! -e "$tree/both" ] || fail "Two builds ran in the same folder"
