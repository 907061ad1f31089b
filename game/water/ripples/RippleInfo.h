// One set of rings on a liquid, and the two vectors that its shader gets.
#pragma once

#include "game/Game.h"

namespace game {

struct RippleInfo {
    // Screen position, foam and strength, both as far as they have faded. All zero without a ripple.
    static Vec4 GetPositionAndTime(const RippleInfo* ripple);
    // How far the rings reach, how far they have travelled, and how fast they fade.
    static Vec4 GetRippleSpecs(const RippleInfo* ripple);

    void Advance(float seconds);

    float ElapsedTime = 0;
    Vec2 PositionInUV{0}; // from the top left of the screen
    float TimeToLive = 1, Speed = 200, Strength = 1;
    bool IsLooped = false;
    float FadeOutWithTime = 1, Foam = 1;
};

} // namespace game
