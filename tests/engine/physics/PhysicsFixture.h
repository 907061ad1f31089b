// An empty game with quick ways to fill and step it, and a component that notes what touches it.
#pragma once

#include "engine/physics/BoxCollider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "tests/support/TestGame.h"

namespace test {

// Beginnings and ends go through Note in the order they come, so a test compares one string such
// as "enter Part, exit Part"; stays are only counted.
struct Witness : Component {
    void OnTriggerEnter(Collider& other) override { Note("enter", other); }
    void OnTriggerStay(Collider&) override { ++stays; }
    void OnTriggerExit(Collider& other) override { Note("exit", other); }
    // hit is filled before Note runs, so the callback can already read it.
    void OnCollisionEnter(const Collision& collision) override { Note("hit", *(hit = collision).collider); }
    void OnCollisionStay(const Collision&) override { ++stays; }
    void OnCollisionExit(const Collision& collision) override { Note("part", *collision.collider); }

    void Note(const std::string& what, Collider& other) {
        notes += (notes.empty() ? "" : ", ") + what + " " + other.Name();
        // Comes last, since the callback may destroy the other collider.
        if (then)
            then(other);
    }
    // Also empties the notes, so the next check sees only what came after; stays and hit are kept.
    std::string Take() { return std::exchange(notes, {}); }

    std::string notes;
    int stays = 0;
    Collision hit;
    std::function<void(Collider&)> then;
};

class PhysicsFixture : public testing::Test {
protected:
    // Steps physics by 0.02 s at a time without running a frame of the game.
    static void Steps(int count = 1) {
        while (count-- > 0) {
            Physics::BeginStep();
            Physics::Simulate(0.02f);
        }
    }

    // The position is relative to the parent when there is one.
    static Ref<BoxCollider> Box(const std::string& name, const Vec3& position, const Vec3& size = Vec3(1),
                                Ref<Object> parent = {}) {
        const Ref<Object> object = Object::Create(name, parent);
        object->SetLocalPosition(position);
        return object->Add<BoxCollider>([&](BoxCollider& box) { box.SetSize(size); });
    }

    static Ref<RigidBody> Crate(const Vec3& position, const Vec3& size = Vec3(1), float mass = 20) {
        return Box("Crate", position, size)->GetObject().Add<RigidBody>([&](RigidBody& body) { body.SetMass(mass); });
    }

    // Squares of one metre, from -half to half.
    static Ref<MeshCollider> Ground(int half, const std::function<float(float x, float z)>& height) {
        // Three corners make a triangle, clockwise from above. Heights are taken at the corners,
        // so neighbouring squares meet. Ground(4, ...) has 64 squares and so 384 corners.
        std::vector<Vec3> corners;
        for (float x = float(-half); x < float(half); ++x)
            for (float z = float(-half); z < float(half); ++z)
                for (const Vec2& corner : {Vec2(0, 0), {0, 1}, {1, 1}, {0, 0}, {1, 1}, {1, 0}})
                    corners.emplace_back(x + corner.x, height(x + corner.x, z + corner.y), z + corner.y);
        return Object::Create("Ground")->Add<MeshCollider>([&](MeshCollider& mesh) { mesh.SetPoints(corners); });
    }
    static Ref<MeshCollider> FlatGround() {
        return Ground(30, [](float, float) { return 0.0f; });
    }

    // gtest builds the fixture anew for each test, so each gets a game of its own.
    TestGame game;
};

// Compares the distance as a whole, not axis by axis; one equal to the tolerance passes.
MATCHER_P2(IsNear, expected, tolerance, "is near " + ToText(Vec3(expected))) {
    *result_listener << Format("it is ({0:F5}, {1:F5}, {2:F5})", arg.x, arg.y, arg.z);
    return Distance(Vec3(arg), Vec3(expected)) <= tolerance;
}

} // namespace test
