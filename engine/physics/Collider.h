// A solid or a trigger volume. It belongs to the nearest RigidBody on or above its object; without one it is static.
#pragma once

#include "engine/maths/Bounds.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/scene/Component.h"

namespace engine {

class RigidBody;

namespace physics {
struct Fixture;
class SceneLink;
class Shape;
struct PlacedShape;
} // namespace physics

class Collider : public Component {
    DESCRIBED(Collider)
public:
    ~Collider() override;

    // Null for a static collider.
    RigidBody* Body() const;

    bool IsTrigger() const { return m_IsTrigger; }
    void SetTrigger(bool isTrigger);
    void SetMaterial(const PhysicsMaterial& material);
    // Layers that it meets, or passes through, whatever the matrix says. Leaving out wins.
    void SetLayerExceptions(LayerMask taken, LayerMask leftOut);

    // At the physics pose, also while it is switched off.
    Bounds WorldBounds() const;
    // The point itself if that lies inside.
    Vec3 ClosestPoint(const Vec3& point) const;

    void OnEnable() override;
    void OnDisable() override;

    // For the physics layer: the simulation's fixture, up to date with all that was written.
    const physics::Fixture& Simulated() const;
    // None if there is nothing to hit.
    std::optional<physics::PlacedShape> Placed() const;

protected:
    Collider();

    // Where the shape stands on the object, before the object's scale.
    virtual Vec3 ShapeCenter() const { return Vec3(0); }
    // Brings the shape up to date with the settings and the object's scale; leaves none if there is nothing to hit.
    virtual void BuildShape(const Vec3& scale, std::unique_ptr<physics::Shape>& shape) const = 0;

    template <class T>
    void SetForm(T& setting, const T& value) {
        if (std::exchange(setting, value) != value)
            FormChanged();
    }
    void FormChanged();

private:
    friend class RigidBody;
    friend class physics::SceneLink;

    void OnObjectChanged(ObjectChange change, Object& origin) override;
    void BodyChanged();
    void Enqueue();
    void Refresh();
    void FindBody();

    bool m_IsTrigger = false;
    PhysicsMaterial m_Material;
    LayerMask m_TakenLayers, m_LeftOutLayers;

    std::unique_ptr<physics::Fixture> m_Fixture;
    std::unique_ptr<physics::Shape> m_Shape;
    RigidBody* m_Body = nullptr; // valid unless stale
    Vec3 m_Scale{0};             // that the shape was built for
    bool m_IsWanted = false;     // between OnEnable and OnDisable
    bool m_IsQueued = false;
    bool m_IsStale = true, m_FormIsStale = true, m_BodyIsStale = true;
};

} // namespace engine
