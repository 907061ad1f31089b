/*
 * Times a body from rest through a list of speeds. Each frame at rest restarts the clock and the
 * list, so the times count from the last frame at which the body stood.
 */
#include "game/devtools/probes/AccelerationControl.h"

#include "engine/physics/RigidBody.h"

namespace game {

DESCRIBE(AccelerationControl) {
    BASE(Component);
    FIELD(SpeedsToReport);
}

void AccelerationControl::OnFirstFrame() {
    m_Body = GetObject().FindInParents<RigidBody>();
    m_StartTime = Clock::GameTime();
}

void AccelerationControl::OnFrame() {
    if (!m_Body)
        return;
    const float speed = Length(m_Body->Velocity()) * k_KmhPerMetrePerSecond;
    if (speed < 0.01f) {
        m_StartTime = Clock::GameTime();
        m_ReportedCount = 0;
    }
    // A loop, since one frame may pass several speeds. It waits at the first speed not yet
    // exceeded, which is why the list must ascend.
    for (; m_ReportedCount < SpeedsToReport.size() && speed > SpeedsToReport[m_ReportedCount]; ++m_ReportedCount)
        Log::Info("Reached {0} km/h in {1:F1} seconds", SpeedsToReport[m_ReportedCount],
                  Clock::GameTime() - m_StartTime);
}

} // namespace game
