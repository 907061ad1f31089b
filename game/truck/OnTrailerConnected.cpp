/*
 * Waits for a joint to appear on its object and then limits the chosen angular axes once.
 */
#include "game/truck/OnTrailerConnected.h"

#include "engine/physics/Joint.h"

namespace game {

DESCRIBE(OnTrailerConnected) {
    BASE(Component);
    FIELD(LimitAngularX);
    FIELD(AngleXMin);
    FIELD(AngleXMax);
    FIELD(LimitAngularY);
    FIELD(AngleYLimit);
    FIELD(LimitAngularZ);
    FIELD(AngleZLimit);
}

namespace {

void Limit(JointAxis& axis, float low, float high) {
    axis.motion = JointMotion::Limited;
    axis.low = low;
    axis.high = high;
}

} // namespace

// The joint is looked up each frame until found. After that m_Applied stops the search, so later
// changes to the fields, or a new joint, have no effect.
void OnTrailerConnected::OnFrame() {
    const Ref<Joint> joint = m_Applied ? nullptr : Get<Joint>();
    if (!joint)
        return;
    m_Applied = true;
    if (LimitAngularX)
        Limit(joint->settings.angularX, AngleXMin, AngleXMax);
    // Symmetric, unlike x: a limit of 60 allows -60 to 60.
    if (LimitAngularY)
        Limit(joint->settings.angularY, -AngleYLimit, AngleYLimit);
    if (LimitAngularZ)
        Limit(joint->settings.angularZ, -AngleZLimit, AngleZLimit);
}

} // namespace game
