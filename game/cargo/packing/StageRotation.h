// Turns the packing camera around the truck, by stick or by finger.
#pragma once

#include "game/Game.h"

namespace game {

class StageRotation {
    DESCRIBED(StageRotation)

    void TakeInitialAngles();
    void Reset() { m_LocalSceneRotation = m_InitialSceneRotation; }
    void Update(Vec2 stick); // a finger overrules the stick
    Vec2 Angles() const { return m_LocalSceneRotation; }

    void BeginTouch() { m_TouchRotationAnchor = m_LocalSceneRotation; }
    void SetTouch(const Vec2& offsetDegrees);
    // The stick that would have made the last turn by finger, once, and only while that is fresh.
    Vec2 TakeEquivalentStick();

private:
    Vec2 Limited(const Vec2& angles) const;

    Ref<Object> m_RotationRoot;
    float m_RotationSpeed = 100;                                // degrees a second
    Vec2 m_MinRootRotation{-40, -40}, m_MaxRootRotation{0, 40}; // pitch and yaw

    Vec2 m_LocalSceneRotation{0}, m_InitialSceneRotation{0};
    Vec2 m_TouchRotationAnchor{0}, m_TouchRotationOffset{0}, m_TouchRotationEquivalentStick{0};
    int m_TouchRotationOffsetFrame = -2, m_TouchRotationEquivalentStickFrame = -2;
};

} // namespace game
