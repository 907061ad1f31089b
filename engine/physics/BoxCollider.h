// A box along its object's axes.
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

class BoxCollider final : public Collider {
    DESCRIBED(BoxCollider)
public:
    const Vec3& Center() const { return m_Center; }
    void SetCenter(const Vec3& center) { SetForm(m_Center, center); }
    const Vec3& Size() const { return m_Size; }
    void SetSize(const Vec3& size) { SetForm(m_Size, size); }

private:
    // The point from which Collider works out the shape's pose.
    Vec3 ShapeCenter() const override { return m_Center; }
    void BuildShape(const Vec3& scale, std::unique_ptr<physics::Shape>& shape) const override;

    // In the object's own space, like the size: the object's scale stretches both, so a scale of 2
    // doubles the offset too.
    Vec3 m_Center{0};
    Vec3 m_Size{1};
};

} // namespace engine
