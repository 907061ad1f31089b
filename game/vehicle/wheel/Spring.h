// The spring of a wheel's suspension.
#pragma once

#include "engine/maths/Curve.h"
#include "game/Game.h"

namespace game {

struct Spring {
    DESCRIBED(Spring)
    enum class ExtensionState { Normal, OverExtended, BottomedOut };

    // Takes the length that the wheel asks for, as far as its travel allows.
    void MoveTo(float wantedLength, float dt);
    // 0 extended .. 1 compressed.
    float Compression() const { return maxLength == 0 ? 1 : (maxLength - length) / maxLength; }
    float ForceNow() const { return maxForce * forceCurve.Evaluate(Compression()); }

    float maxLength = 0.35f;                    // m; 0 for a wheel without suspension
    float maxForce = 16000;                     // N
    Curve forceCurve = Curve::Line(0, 0, 1, 1); // share of maxForce over compression

    ExtensionState extensionState = ExtensionState::Normal;
    float length = 0;              // m
    float compressionVelocity = 0; // m/s, positive while it shortens
    float force = 0;               // N
};

} // namespace game
