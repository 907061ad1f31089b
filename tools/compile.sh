#!/bin/sh
# Compiles through the cache, and keeps an object's warnings beside it: ./play goes on with them, and ./check, which
# shares the build and may have nothing left to compile, still fails on them.
for argument; do
    [ "${previous-}" = -o ] && warnings=$argument.warnings
    previous=$argument
done
# Large pages spare the compiler most of its page faults.
GLIBC_TUNABLES=glibc.malloc.hugetlb=1 ccache "$@" 2>"$warnings"
status=$?
if [ $status != 0 ] && grep -q '^ccache: error' "$warnings"; then # as with a cache that can't be written
    "$@" 2>"$warnings"
    status=$?
fi
if [ -s "$warnings" ]; then cat "$warnings" >&2; else rm -f "$warnings"; fi
exit $status
