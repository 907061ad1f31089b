// How a package looks on the packing stage. Its body jumps from cell to cell; its model glides after it.
#pragma once

#include "game/Game.h"

namespace engine {
class Outline;
}

namespace game {

class StagedPackage final : public Component {
    DESCRIBED(StagedPackage)
    static constexpr int PackingItemStencilBit = 2; // the lines of the bed's room aren't drawn over it

    // For a model that has just been spawned on the stage.
    static Ref<StagedPackage> Dress(Object& package);

    void SetOutlined(bool isOutlined) const;
    void DropIn();
    void Settle(); // at once where its body is

private:
    void OnLateFrame() override;
    Vec3 BodyMiddle() const { return GetObject().PointToWorld(m_Middle); }
    void Show() const;

    Ref<Outline> m_Outline;
    Vec3 m_Middle{0}; // of its colliders, in its own space
    Vec3 m_ShownMiddle{0}, m_Velocity{0};
    Quat m_ShownRotation{1, 0, 0, 0};
};

} // namespace game
