#include "game/world/props/authoring/HangingAligner.h"

namespace game {

DESCRIBE(HangingAligner) {
    BASE(Component);
    FIELD(startingRotationXYZ);
    FIELD(targetWorldAlign);
    OPERATION(Align);
}

void HangingAligner::Align() {
    // In the order of TargetWorldAlign, whose value is the index.
    constexpr Vec3 k_Axes[] = {{-1, 0, 0}, {1, 0, 0}, {0, -1, 0}, {0, 1, 0}, {0, 0, -1}, {0, 0, 1}};
    if (m_IsRunning)
        return;
    const Vec3 axis = k_Axes[int(targetWorldAlign)];
    // A vertical axis can't have up as its second reference, so forward stands in. The extra
    // rotation is applied in the aligned object's own axes.
    GetObject().SetRotation(LookRotation(axis, axis.y != 0 ? k_Forward : k_Up) * FromEuler(startingRotationXYZ));
}

} // namespace game
