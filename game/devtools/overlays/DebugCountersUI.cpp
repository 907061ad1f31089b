/*
 * Reads the body's speed each frame, raises the stored peak when it is beaten and writes both to
 * the text. While the text's object is inactive the peak still grows, as only the writing is
 * skipped.
 */
#include "game/devtools/overlays/DebugCountersUI.h"

#include "engine/canvas/Text.h"
#include "engine/physics/RigidBody.h"

namespace game {

DESCRIBE(DebugCountersUI) {
    BASE(Component);
    FIELD(vehicleRigidbody);
    FIELD(speedText);
    STATE(maxSpeed);
}

void DebugCountersUI::OnFrame() {
    const float speed = Length(vehicleRigidbody->Velocity());
    maxSpeed = std::max(maxSpeed, speed);
    if (speedText->GetObject().IsActive())
        speedText->text = Format("Spd: {0:F2}\nMaxSpd: {1:F2}", speed, maxSpeed);
}

} // namespace game
