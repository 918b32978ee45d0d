#!/usr/bin/env bash
# scripts/install on a machine without the packages, played by stand-ins for Debian's tools.
set -euo pipefail
tools=$(mktemp -d)
trap 'rm -r "$tools"' EXIT

tool() {
  printf '#!/bin/sh\n%s\n' "$2" >"$tools/$1"
  chmod +x "$tools/$1"
}
expect() {
  local status=0 output
  output=$(PATH=$tools:$PATH scripts/install 2>&1) || status=$?
  [[ $status == "$1" && $output == *"$2"* ]] && return
  echo "Expected status $1 and '$2', got status $status and: $output"
  exit 1
}

tool dpkg-query 'echo "ccache installed"; echo "cmake not-installed"; exit 1'
tool id 'echo 0'
tool apt-get "echo \"\$@\" >>$tools/calls"
expect 0 "Installing:"
grep -q '^install .* cmake' "$tools/calls" || { echo "cmake wasn't installed"; exit 1; }
if grep -q ccache "$tools/calls"; then echo "ccache was installed again"; exit 1; fi

tool apt-get 'exit 100'
expect 1 "package lists can't be fetched"

# Another update holds the lock for a while.
tool apt-get "case \$* in *update*) [ -e $tools/free ] || { touch $tools/free; echo 'E: Could not get lock'; exit 100; } ;; esac"
expect 0 "Installing:"

tool id 'echo 1000'
tool sudo 'exit 1'
expect 1 "No right to install"

# As on cloud images: no password is needed, though "sudo -v" asks for one.
tool sudo '[ "$1" != -v ] && exec "$@"'
tool apt-get 'case $* in *install*) echo "pmerror:cmake:20.0:No space left on device"; exit 100 ;; esac'
expect 1 "No space left on device"

# sudo drops the variables of a proxy, and everybody can read its arguments.
tool sudo "echo \"\$@\" >>$tools/arguments; unset http_proxy https_proxy no_proxy; exec \"\$@\""
tool apt-get '[ "$http_proxy $https_proxy $no_proxy" = "http://office:secret@proxy  intranet" ]'
unset https_proxy
http_proxy='http://office:secret@proxy' no_proxy=intranet expect 0 "Installing:"
if grep secret "$tools/arguments"; then echo "Everybody can read the proxy's password"; exit 1; fi
