// Turns a vehicle's hard collisions into damage of the parts near the impact, and into dents in its meshes.
#pragma once

#include "engine/physics/Collision.h"
#include "game/Game.h"

#include <deque>

namespace engine {
class Mesh;
class MeshRenderer;
} // namespace engine

namespace game {

class DamageHandler final : public Component {
    DESCRIBED(DamageHandler)

    DamageHandler();
    ~DamageHandler() override;

    // False if the collision is one to ignore.
    bool Enqueue(const Collision& collision, float accelerationMagnitude);
    void Repair();

    static Vec3 AverageCollisionPoint(std::span<const ContactPoint> contacts);
    static Vec3 AverageCollisionNormal(std::span<const ContactPoint> contacts);

    void OnCreate() override;
    void OnCollisionEnter(const Collision& collision) override;
    void OnFrame() override;
    void OnDestroy() override;
    void Validate(Validation& validation) override;

    std::vector<std::string> collisionIgnoreTags{"Wheel"};
    float collisionTimeout = 0.8f;     // real seconds between two collisions that count
    float decelerationThreshold = 200; // the speed of impact in cm/s that must be exceeded
    float damageIntensity = 1;
    bool visualOnly = false;

    bool meshDeform = true;
    std::vector<std::string> deformationIgnoreTags{"Wheel"};
    float deformationRadius = 0.4f; // m, at most
    float deformationRandomness = 0.01f;
    float deformationStrength = 0.5f;
    int deformationVerticesPerFrame = 8000; // a mesh is never split

    float Damage = 0; // 0..1
    std::optional<Collision> lastCollision;
    float lastCollisionTime = -1;

private:
    struct Deformable {
        Ref<MeshRenderer> renderer;
        Ref<Mesh> original;
        std::unique_ptr<Mesh> dented; // a copy, because the original is shared
    };
    // Its contacts are in the vehicle's space, so that a dent made some frames later lies where the hit was.
    struct VehicleCollision {
        Collision collision;
        float decelerationMagnitude;
        size_t nextMesh = 0;
    };

    void AddDamage(const Collision& collision);
    // Returns the number of vertices looked at.
    int Deform(Deformable& part, const VehicleCollision& hit) const;

    std::vector<Deformable> _deformables;
    std::deque<VehicleCollision> _collisionEvents;
};

} // namespace game
