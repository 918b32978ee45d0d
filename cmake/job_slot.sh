#!/usr/bin/env bash
# Runs a compiler in one of the machine's job slots, one for each core, so that the builds of several work trees don't
# overload it. Slots are taken per job and in turn: a short build doesn't wait for a long one to finish.
slots=${TMPDIR:-/tmp}/client-build-slots-$UID
cores=$(nproc)
# Others may write to the temporary files, too. In a folder of theirs, a link could have any file emptied.
mkdir -p -m 700 "$slots" 2>/dev/null
[[ -d $slots && -O $slots && ! -L $slots && -w $slots ]] || exec "$@"

# Compilers touch several hundred MB each. Taken from the kernel in huge pages, that costs a quarter less time.
export GLIBC_TUNABLES=glibc.malloc.hugetlb=1:glibc.malloc.top_pad=67108864:glibc.malloc.mmap_threshold=268435456

exec 8>"$slots/queue"
flock 8
while true; do
  for ((slot = 0; slot < cores; ++slot)); do
    exec 9>"$slots/$slot"
    if flock --nonblock 9; then exec "$@" 8>&-; fi
  done
  sleep 0.1
done
