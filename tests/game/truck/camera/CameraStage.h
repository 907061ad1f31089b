// The player's truck on a plane, with a follow camera of default settings and plain framings.
#pragma once

#include "engine/physics/RigidBody.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/camera/VirtualCamera.h"
#include "game/truck/CarTeleporter.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraZoom.h"
#include "tests/support/TestGame.h"

namespace test {

// Base of the camera tests. A test calls Open first, since the references below are empty until
// then, and afterwards places the truck with Move or Teleport and reads the result through Offset.
class CameraStage : public testing::Test {
protected:
    // Further objects are given as in a scene file, each with a comma after it.
    void Open(const std::string& objects = {}) {
        // The ground box is 2 high and centred at -1, so its top lies at 0 and it ends 200 from
        // the origin on x and z.
        game.LoadScene("[" + objects + R"(
            {"template": "SceneSystems"},
            {"name": "World", "components": {"CommonObjectReferences": {}}},
            {"name": "Ground", "components": {"BoxCollider": {"center": [0, -1, 0], "size": [400, 2, 400]}}},
            {"name": "Truck", "template": "Truck", "position": [0, 0.07, 0]},
            {"name": "Follow", "components": {"PositionConstraint": {"source": "Truck/TruckBody"}}},
            {"name": "Camera", "components": {"Camera": {},
                "VirtualCamera": {"follow": "Follow", "body": {}, "aim": {"verticalDamping": 0.3}},
                "CameraZoom": {"mainCamera": ".", "Follow": "Follow", "LookAt": "Follow",
                    "targetRigidbody": "Truck/TruckBody", "DirectionObject": "Truck/TruckBody",
                    "ForwardFollow": {"FollowOffset": [40, 30, -40]},
                    "BackwardFollow": {"FollowOffset": [40, 30, 40]}}}}])");
        zoom = CameraZoom::ActiveInstance();
        camera = zoom->GetVirtualCamera();
        body = zoom->targetRigidbody;
        // Lets the truck and the camera settle before a test measures them.
        game.Seconds(0.2f);
    }

    // As if it had driven there.
    void Move(float z, float yaw = 0) {
        // Sets the pose directly, without the teleporter, so the camera has to follow with its
        // usual blends.
        body->GetObject().SetPose({0, 0.07f, z}, FromEuler(0, yaw, 0));
        game.Frames(3);
    }
    void Teleport(const Vec3& position, const Vec3& euler = {}) {
        // Runs a single frame, so a test can see what the camera does in the first frame after a
        // teleport.
        CarTeleporter::TeleportToWithOffset(*PlayerCar::ActiveInstance(), position, FromEuler(euler), false);
        game.Frames();
    }
    Vec3 Offset() const { return camera->GetObject().Position() - body->GetObject().Position(); }

    // Declared first and so destroyed last, after the references below have been released.
    TestGame game;
    Ref<CameraZoom> zoom;
    Ref<VirtualCamera> camera;
    Ref<RigidBody> body;
};

// Matches within a distance of 0.1 and prints the actual vector on failure.
MATCHER_P(IsAt, expected, ToText(expected)) {
    *result_listener << ToText(arg);
    return Distance(arg, expected) < 0.1f;
}

} // namespace test
