/*
 * Keeps what the player asked for apart from what the camera shows. DeltaOfStick and DeltaOfDrag
 * turn input into offsets, Request adds them to the shared wishes within their limits, and Update
 * moves the applied values towards those wishes. Blocking changes only the applied target, so the
 * wish survives it. Freezes and indicator times use unscaled time, while the blending uses frame
 * time.
 */
#include "game/truck/camera/UserCameraOffset.h"

namespace game {
namespace {

// An offset that the range has left behind is not pushed further out, and comes back from the range's edge.
float MoveWithin(float offset, float delta, float low, float high) {
    // With a range of -1 to 0 and an offset of 0.8, a delta of 0.1 leaves 0.8, while -0.1 starts
    // from 0 and gives -0.1.
    if (delta < 0) {
        offset = std::min(offset, high);
        return offset > low ? std::max(offset + delta, low) : offset;
    }
    offset = std::max(offset, low);
    return offset < high ? std::min(offset + delta, high) : offset;
}

} // namespace

DESCRIBE(UserCameraOffset) {
    FIELD(UserAngleOffsetRate);
    FIELD(UserAngleOffsetBlendSpeed);
    FIELD(UserPitchOffsetMax);
    FIELD(UserPitchOffsetRate);
    FIELD(UserPitchOffsetBlendSpeed);
    FIELD(UserOffsetResetInputFreeze);
    FIELD(BlockedInputIndicatorHold);
    FIELD(UserAngleInputMaxZoomThreshold);
    FIELD(UserPitchInputMaxZoomThreshold);
    FIELD(UserOffsetSystemBlendTime);
    FIELD(MouseDragAngleOffsetPerPixel);
    FIELD(MouseDragPitchOffsetPerPixel);
    STATE(s_UserAngleOffset);
    STATE(s_UserPitchOffset);
    OPERATION(AppliedPitch);
}

void UserCameraOffset::ResetFromInput() {
    // Only the wishes are cleared; the applied offset eases back in Update.
    Reset();
    m_UserOffsetInputFrozenUntil = Clock::UnscaledTime() + UserOffsetResetInputFreeze;
}

Vec2 UserCameraOffset::DeltaOfStick(Vec2 input, float deltaTime) const {
    return input * Vec2(UserAngleOffsetRate, UserPitchOffsetRate) * deltaTime;
}

Vec2 UserCameraOffset::DeltaOfDrag(Vec2 pixels) const {
    return -pixels * Vec2(MouseDragAngleOffsetPerPixel, MouseDragPitchOffsetPerPixel);
}

void UserCameraOffset::Request(Vec2 delta, float side, Blocked blocked) {
    if (Clock::UnscaledTime() < m_UserOffsetInputFrozenUntil)
        return;
    if ((delta.x != 0 && blocked.angle) || (delta.y != 0 && blocked.pitch))
        m_BlockedInputUntil = Clock::UnscaledTime() + BlockedInputIndicatorHold;
    if (delta.x != 0 && !blocked.angle) {
        // At side 0 there is no room towards -1, and at side 1 none towards 1, so that half of the
        // range is closed.
        s_UserAngleOffset = MoveWithin(s_UserAngleOffset, delta.x, side > 0 ? -1 : 0, side < 1 ? 1 : 0);
        // Travel adds up movement both ways, even against a limit, so it measures input and not
        // the offset reached.
        s_UserAngleInputTravel += std::abs(delta.x);
        m_Angle.inputFrame = Clock::FrameNumber();
    }
    if (delta.y != 0 && !blocked.pitch) {
        s_UserPitchOffset = MoveWithin(s_UserPitchOffset, delta.y, 0, UserPitchOffsetMax);
        s_UserPitchInputTravel += std::abs(delta.y);
        m_Pitch.inputFrame = Clock::FrameNumber();
    }
}

void UserCameraOffset::Update(Blocked blocked, bool snap) {
    Blend(m_Angle, blocked.angle ? 0 : float(s_UserAngleOffset), UserAngleOffsetBlendSpeed, snap);
    Blend(m_Pitch, blocked.pitch ? 0 : float(s_UserPitchOffset), UserPitchOffsetBlendSpeed, snap);
}

void UserCameraOffset::Blend(Axis& axis, float target, float blendSpeed, bool snap) const {
    const float dt = Clock::FrameTime();
    // With time stopped only a snap may act, as smoothing needs a time step.
    if (!snap && dt <= 0)
        return;
    // A difference of one frame still counts as input, so it doesn't matter whether Request runs
    // before or after Update. Steady steps follow the input, and smoothing takes over once it
    // ends.
    if (snap || Clock::FrameNumber() - axis.inputFrame <= 1) {
        axis.applied = snap ? target : MoveTowards(axis.applied, target, dt * blendSpeed);
        axis.velocity = 0;
    } else {
        axis.applied = SmoothDamp(axis.applied, target, axis.velocity, UserOffsetSystemBlendTime, dt);
    }
}

float UserCameraOffset::Orbited(float side) const {
    // From side 0.4 an orbit of 0.5 gives 0.7, halfway to 1, and one of -0.5 gives 0.2, halfway to
    // 0.
    return Lerp(Clamp01(side), m_Angle.applied >= 0 ? 1.0f : 0.0f, std::abs(m_Angle.applied));
}

bool UserCameraOffset::HasSignificantInput() const {
    return s_UserAngleInputTravel >= UserAngleInputMaxZoomThreshold ||
           s_UserPitchInputTravel >= UserPitchInputMaxZoomThreshold;
}

UserCameraMode UserCameraOffset::Mode(Blocked blocked) const {
    const bool orbits = s_UserAngleOffset != 0, pitches = s_UserPitchOffset != 0;
    // A wish held back by a block reports as blocked even without new input; the timer covers
    // attempts that left no wish.
    if ((orbits && blocked.angle) || (pitches && blocked.pitch) || Clock::UnscaledTime() < m_BlockedInputUntil)
        return UserCameraMode::ManualBlocked;
    return orbits || pitches ? UserCameraMode::Manual : UserCameraMode::Auto;
}

} // namespace game
