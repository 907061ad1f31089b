/*
 * Works out from a ripple's elapsed time how far it has faded and travelled, and packs both into
 * vectors for the shader.
 */
#include "game/water/ripples/RippleInfo.h"

namespace game {
namespace {

constexpr float k_NoFade = 1e-5f, k_EndlessReach = 10000;

} // namespace

Vec4 RippleInfo::GetPositionAndTime(const RippleInfo* ripple) {
    if (!ripple)
        return Vec4(0);
    const float age = ripple->TimeToLive > 0 ? ripple->ElapsedTime / ripple->TimeToLive : 1;
    // With FadeOutWithTime 1 it is whole for a third of its life (1.5 - 1.5 / 3 = 1) and gone at
    // the end.
    const float fade = ripple->FadeOutWithTime <= k_NoFade ? 1 : Clamp01(1.5f - 1.5f * ripple->FadeOutWithTime * age);
    return {ripple->PositionInUV, fade * ripple->Foam, fade * ripple->Strength};
}

Vec4 RippleInfo::GetRippleSpecs(const RippleInfo* ripple) {
    if (!ripple)
        return Vec4(0);
    const float way = ripple->Speed * ripple->ElapsedTime;
    return {ripple->FadeOutWithTime <= k_NoFade ? k_EndlessReach : way, way, ripple->FadeOutWithTime, 0};
}

void RippleInfo::Advance(float seconds) {
    ElapsedTime += seconds;
    // Subtracts instead of zeroing, so the overshoot carries into the next loop.
    if (IsLooped && ElapsedTime >= TimeToLive)
        ElapsedTime -= TimeToLive;
}

} // namespace game
