#!/usr/bin/env bash
# ./run and ./test by links from another folder. A stand-in plays scripts/build.
set -euo pipefail
tree=$(mktemp -d)
trap 'rm -r "$tree"' EXIT

mkdir -p "$tree"/{project/scripts,elsewhere}
cp run test "$tree/project"
echo 'echo "builds $*"; exit 1' >"$tree/project/scripts/build"
for script in run test; do
  ln -s "../project/$script" "$tree/elsewhere/$script"
  output=$(cd / && "$tree/elsewhere/$script" 2>&1) || true
  [[ $output == "builds dev"* ]] || { echo "$script by a link: $output"; exit 1; }
done
