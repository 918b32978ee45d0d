#!/usr/bin/env bash
# cmake/job_slot.sh where another account has made the folder of the slots first, or where none can be made.
set -euo pipefail
TMPDIR=$(mktemp -d)
export TMPDIR
trap 'rm -r "$TMPDIR"' EXIT

fail() {
  echo "$1"
  exit 1
}
compile() { timeout 20 cmake/job_slot.sh echo compiled; }

mkdir "$TMPDIR/theirs"
echo kept >"$TMPDIR/own_file"
ln -s ../own_file "$TMPDIR/theirs/queue"
ln -s theirs "$TMPDIR/client-build-slots-$UID"
[[ $(compile) == compiled ]] || fail "Nothing is compiled beside another account's folder"
[[ $(<"$TMPDIR/own_file") == kept ]] || fail "Another account's link has emptied a file"

rm "$TMPDIR/client-build-slots-$UID"
touch "$TMPDIR/client-build-slots-$UID"
[[ $(compile 2>&1) == compiled ]] || fail "Builds hang where no folder can be made"
