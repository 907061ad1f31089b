/*
 * ReportWhenStopped notes where the object is, and the first later frame slower than 0.01 m/s logs
 * the straight distance from there. Taking the start out of its optional makes each request log
 * once.
 */
#include "game/devtools/probes/BrakingControl.h"

#include "engine/physics/RigidBody.h"

namespace game {

DESCRIBE(BrakingControl) {
    BASE(Component);
    OPERATION(ReportWhenStopped);
}

void BrakingControl::OnFirstFrame() {
    m_Body = GetObject().FindInParents<RigidBody>();
}

void BrakingControl::OnFrame() {
    if (m_Body && m_Start && Length(m_Body->Velocity()) < 0.01f)
        Log::Info("Car stopped after {} meters.",
                  Distance(*std::exchange(m_Start, std::nullopt), GetObject().Position()));
}

} // namespace game
