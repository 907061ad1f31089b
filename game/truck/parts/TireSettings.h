// A set of wheels.
#pragma once

#include "game/truck/parts/BaseCarSettings.h"

namespace engine {
class Mesh;
}

namespace game {

class TireSettings final : public BaseCarSettings {
    DESCRIBED(TireSettings)

    Ref<Mesh> GetMesh() const { return m_Mesh; }
    // Metres.
    const Vec3& ColliderCenter() const { return m_ColliderCenter; }
    // The collider and the wheel controller have separate radii; changing one leaves the other as
    // it was.
    float ColliderRadius() const { return m_ColliderRadius; }
    float WheelControllerRadius() const { return m_WheelControllerRadius; }
    float VisualOffset() const { return m_VisualOffset; }

    int LevelForMud = 1; // picks a liquid's settings

private:
    Ref<Mesh> m_Mesh, m_MeshPreview;
    Vec3 m_ColliderCenter{0};
    // All of these stay 0 until the part is given values, and the getters pass that 0 on
    // unchanged.
    float m_ColliderRadius = 0, m_WheelControllerRadius = 0, m_VisualOffset = 0;
};

} // namespace game
