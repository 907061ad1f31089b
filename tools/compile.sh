#!/bin/sh
# Compiles through the cache, and keeps an object's warnings beside it: ./play goes on with them, and ./check, which
# shares the build and may have nothing left to compile, still fails on them.
for argument; do
    [ "${previous-}" = -o ] && warnings=$argument.warnings
    previous=$argument
done
ccache "$@" 2>"$warnings"
status=$?
if [ -s "$warnings" ]; then cat "$warnings" >&2; else rm -f "$warnings"; fi
exit $status
