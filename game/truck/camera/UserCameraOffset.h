// The orbit and pitch that the player adds to the camera's framing. What was asked for is static, so that it outlives
// the camera of one scene; what is applied follows it smoothly.
#pragma once

#include "game/Game.h"

namespace game {

enum class UserCameraMode { Auto, Manual, ManualBlocked };
DESCRIBE_ENUM(UserCameraMode, Auto, Manual, ManualBlocked)

class UserCameraOffset {
    DESCRIBED(UserCameraOffset)

    struct Blocked {
        bool angle = false, pitch = false;
    };

    static void Reset() { RunStatic::ResetAllOf<UserCameraOffset>(); }
    // Also ignores input for a while, so that a stick still held doesn't undo it.
    void ResetFromInput();

    Vec2 DeltaOfStick(Vec2 input, float deltaTime) const;
    Vec2 DeltaOfDrag(Vec2 pixels) const;
    // x orbits, as far as there is room from the camera's side; y pitches.
    void Request(Vec2 delta, float side, Blocked blocked);
    // Once a frame. A blocked offset eases out, and comes back when the block ends.
    void Update(Blocked blocked, bool snap);

    // The side, shifted towards 0 or 1 by the orbit's share of the way there.
    float Orbited(float side) const;
    float AppliedPitch() const { return m_Pitch.applied; }
    bool HasSignificantInput() const;
    UserCameraMode Mode(Blocked blocked) const;

    float UserAngleOffsetRate = 1.8f;      // per second at full stick
    float UserAngleOffsetBlendSpeed = 2;   // per second while input goes on
    float UserPitchOffsetMax = 15;         // degrees
    float UserPitchOffsetRate = 60;        // degrees per second at full stick
    float UserPitchOffsetBlendSpeed = 80;  // degrees per second while input goes on
    float UserOffsetResetInputFreeze = 1;  // s
    float BlockedInputIndicatorHold = 0.5; // s
    float UserAngleInputMaxZoomThreshold = 0.1f;
    float UserPitchInputMaxZoomThreshold = 3;
    float UserOffsetSystemBlendTime = 0.6f; // s of smoothing without input
    float MouseDragAngleOffsetPerPixel = 0.002f;
    float MouseDragPitchOffsetPerPixel = 0.05f;

private:
    struct Axis {
        float applied = 0, velocity = 0;
        int inputFrame = -10;
    };

    void Blend(Axis& axis, float target, float blendSpeed, bool snap) const;

    static inline PerRun<float, UserCameraOffset> s_UserAngleOffset = 0; // -1..1
    static inline PerRun<float, UserCameraOffset> s_UserPitchOffset = 0; // degrees
    static inline PerRun<float, UserCameraOffset> s_UserAngleInputTravel = 0, s_UserPitchInputTravel = 0;

    Axis m_Angle, m_Pitch;
    float m_BlockedInputUntil = -1; // both in unscaled time
    float m_UserOffsetInputFrozenUntil = -k_Infinity;
};

} // namespace game
