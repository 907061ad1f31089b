#!/usr/bin/env bash
# Holds the includes of engine/ and game/ to their floors (ARCHITECTURE.md), and game/upward.txt to what is needed.
set -euo pipefail
cd "$(dirname "$0")/.."

# From the ground up; rooms joined by a comma share a floor.
FLOORS="engine/core,engine/maths engine/platform,engine/content engine/scene
    engine/render,engine/animation,engine/sound,engine/input engine/physics,engine/canvas,engine/console
    engine,engine/drive game game/foundation game/vehicle game/water game/truck game/input game/localisation
    game/performance game/audio game/ui game/cargo game/progression game/session game/world game/rendering
    game/screens game/devtools tools/cook"

grep -rE --include='*.h' --include='*.cpp' '^#include "' engine game | awk -F '[:"]' -v floors="$(xargs <<<"$FLOORS")" '
    function floor_of(path,    part, room) {
        room = split(path, part, "/") > 2 ? part[1] "/" part[2] : part[1]
        if (!(room in floor) && !told[room]++)
            complain(path ": the room " room " has no floor in tools/floors.sh")
        return floor[room]
    }
    function complain(text) { print text; failed = 1 }
    BEGIN {
        for (level = split(floors, levels, " "); level > 0; --level)
            for (count = split(levels[level], rooms, ","); count > 0; --count)
                floor[rooms[count]] = level
        while ((getline line < "game/upward.txt") > 0)
            if (line !~ /^(#|$)/ && split(line, word, " "))
                unused["game/" word[1] " game/" word[2]] = 1
    }
    floor_of($3) > floor_of($1) {
        if ($1 ~ /\.h$|^engine\/|^game\/(foundation|vehicle)\//)
            complain($1 " includes " $3 ": headers, the engine, foundation and vehicle never include upward")
        else if (($1 " " $3) in unused)
            unused[$1 " " $3] = 0
        else
            complain("game/upward.txt lacks: " substr($1, 6) " " substr($3, 6))
    }
    END {
        for (pair in unused)
            if (unused[pair])
                complain("game/upward.txt lists what is no longer included: " pair)
        exit failed
    }'
