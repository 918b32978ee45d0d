#!/usr/bin/env bash
# scripts/build after the clock was set back, while another build deletes files, in a copy without the right to run
# scripts. Stand-ins play the build tools.
set -euo pipefail
tree=$(mktemp -d)
trap 'rm -r "$tree"' EXIT

mkdir -p "$tree"/{scripts,src,tools,build/other}
cp scripts/build "$tree/scripts"
for tool in scripts/{install,jobs} tools/{cmake,ninja}; do install -m 755 /dev/stdin "$tree/$tool" <<<'#!/bin/sh'; done
chmod -x "$tree"/scripts/*
touch --date tomorrow "$tree/src/changed.cpp"
ln -s deleted/file "$tree/build/other/object"
touch --no-dereference --date tomorrow "$tree/build/other/object"

PATH=$tree/tools:$PATH bash "$tree/scripts/build" dev >/dev/null || { echo "The other build's files ended this one"; exit 1; }
[ -z "$(find "$tree/src" -newermt now)" ] || { echo "A source is still from the future"; exit 1; }
