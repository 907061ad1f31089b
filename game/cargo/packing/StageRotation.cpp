/*
 * Keeps the stage's pitch and yaw within limits and writes them to the rotation root on each
 * Update. A finger gives an offset from the angles held at BeginTouch, which must therefore come
 * first; a stick adds to the last frame's angles. SetTouch has to be repeated while the finger is
 * down, or the stick takes over.
 */
#include "game/cargo/packing/StageRotation.h"

namespace game {

DESCRIBE(StageRotation) {
    FIELD(m_RotationRoot);
    FIELD(m_RotationSpeed);
    FIELD(m_MinRootRotation);
    FIELD(m_MaxRootRotation);
    OPERATION(Angles);
}

namespace {

bool IsFresh(int frame) {
    // The last frame's stamp still counts, so it doesn't matter whether the writer runs before or
    // after the reader.
    return frame >= Clock::FrameNumber() - 1;
}

} // namespace

void StageRotation::TakeInitialAngles() {
    const Vec3 euler = m_RotationRoot ? m_RotationRoot->LocalEuler() : Vec3(0);
    // An Euler angle of 350 becomes -10, which fits a range of -40 to 0.
    m_InitialSceneRotation = {DeltaAngle(0, euler.x), DeltaAngle(0, euler.y)}; // the limits are signed
    Reset();
}

Vec2 StageRotation::Limited(const Vec2& angles) const {
    return glm::clamp(angles, m_MinRootRotation, m_MaxRootRotation);
}

void StageRotation::Update(Vec2 stick) {
    const float step = m_RotationSpeed * Clock::UnscaledFrameTime();
    const Vec2 before = m_LocalSceneRotation;
    if (IsFresh(m_TouchRotationOffsetFrame)) {
        m_LocalSceneRotation = Limited(m_TouchRotationAnchor + Vec2(m_TouchRotationOffset.y, -m_TouchRotationOffset.x));
        if (step > 0) {
            // Inverts the stick formula below, after limiting: at 2 degrees a step, a yaw going
            // from 0 to -1 gives a stick x of 0.5.
            m_TouchRotationEquivalentStick =
                Vec2(before.y - m_LocalSceneRotation.y, m_LocalSceneRotation.x - before.x) / step;
            m_TouchRotationEquivalentStickFrame = Clock::FrameNumber();
        }
    } else {
        m_LocalSceneRotation = Limited(before + Vec2(stick.y, -stick.x) * step);
    }
    if (m_RotationRoot)
        m_RotationRoot->SetLocalEuler({m_LocalSceneRotation, 0});
}

void StageRotation::SetTouch(const Vec2& offsetDegrees) {
    m_TouchRotationOffset = offsetDegrees;
    m_TouchRotationOffsetFrame = Clock::FrameNumber();
}

Vec2 StageRotation::TakeEquivalentStick() {
    const Vec2 stick = std::exchange(m_TouchRotationEquivalentStick, Vec2(0));
    return IsFresh(m_TouchRotationEquivalentStickFrame) ? stick : Vec2(0);
}

} // namespace game
