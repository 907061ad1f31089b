// Two frictionless half-cylinders that keep obstacles out of the tyre. The upper one is always solid; the lower one is
// the bump stop, solid only while the spring can't cope.
#pragma once

#include "game/Game.h"

namespace engine {
class MeshCollider;
}

namespace game {

class WheelColliders {
public:
    void Create(Object& controller, Layer layer);
    // Harmless before Create.
    void Resize(float radius, float width);
    bool HasSize(float radius, float width) const { return radius == m_Radius && width == m_Width; }
    void Place(const Vec3& localPosition, const Quat& localRotation);
    void SetBumpStop(bool isSolid);

private:
    Ref<Object> m_Holder;
    Ref<MeshCollider> m_Top, m_Bottom;
    float m_Radius = 0, m_Width = 0;
};

} // namespace game
