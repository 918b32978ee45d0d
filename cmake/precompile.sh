#!/usr/bin/env bash
# Compiler launcher for precompiled headers. Such a header holds absolute paths, so it isn't cached. A checksum of its
# sources is written beside it, which ccache uses in its place: equal in all work trees with the same sources.
set -euo pipefail
"$(dirname "$0")/job_slot.sh" "$@"

while (($#)); do
  case $1 in
    -o) output=$2 ;;
    -MF) dependencies=$2 ;;
  esac
  shift
done
if [[ $output == *.pch ]]; then
  # A space in a file's name is written as "\ ".
  sed 's/\\ /\a/g' "$dependencies" | tr -s ' \\' '\n' | tr '\a' ' ' | grep -v -e ':$' -e '^$' |
    tr '\n' '\0' | xargs -0 cat | sha256sum >"$output.sum"
fi
