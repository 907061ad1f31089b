// The shake test: copies of the stage's truck and load fall onto the stage's stand, in a physics world of their own,
// while the originals are hidden. Nothing comes of it but what the player sees.
#pragma once

#include "game/cargo/CargoController.h"

namespace engine {
class PhysicsScene;
}

namespace game {

class PackingPreview {
public:
    static constexpr float MaxPhysicsSimulationStep = 1 / 30.0f; // seconds

    bool IsRunning() const { return bool(m_PhysicsScene); }
    void Start(CargoController::Items items);
    void Step() const; // by this frame's real time
    void Stop();

private:
    void DuplicateStaticColliders(const Object& stage) const;
    void DuplicateObject(Object& original);
    Ref<Object> CopyInert(const Object& original) const;

    Ref<PhysicsScene> m_PhysicsScene;
    std::vector<Ref<Object>> m_Hidden;
};

} // namespace game
