/*
 * Keeps queued meshes in one shared list, which the first Add or DropOld under a new frame number
 * empties.
 */
#include "engine/render/QueuedDraws.h"

#include "engine/core/Clock.h"

namespace engine {
namespace {

std::vector<QueuedDraw> s_Draws;
std::int64_t s_Frame = 0; // in which they were queued

} // namespace

void QueuedDraws::Add(const QueuedDraw& draw) {
    DropOld();
    s_Draws.push_back(draw);
}

std::span<const QueuedDraw> QueuedDraws::All() {
    return s_Draws;
}

void QueuedDraws::DropOld() {
    // The exchange also remembers the new frame, so later calls within it keep the list.
    if (const std::int64_t now = Clock::FrameNumber(); std::exchange(s_Frame, now) != now)
        s_Draws.clear();
}

void QueuedDraws::Reset() {
    s_Draws.clear();
}

} // namespace engine
