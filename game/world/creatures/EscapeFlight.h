// A bird that takes off when something enters its trigger, flies about in a volume for a while, and returns to its
// perch.
#pragma once

#include "game/Game.h"

namespace engine {
class Animator;
}

namespace game {

class EscapeFlight final : public Component {
    DESCRIBED(EscapeFlight)

    void OnTriggerEnter(Collider& other) override;
    void Validate(Validation& validation) override;

    Ref<Object> movingObject;
    float movingObjectSpeedMin = 1, movingObjectSpeedMax = 5; // the higher one on the way into the volume
    float movingObjectNoise = 0.5f;                           // has no effect
    Ref<Collider> volumeArea;
    float flightTimeMin = 3, flightTimeMax = 10;
    LayerMask triggeringLayer;
    Ref<Animator> animator; // its "Flight" is 1 in the air

    bool isActivated = false, isReturning = false;

private:
    void OnCreate() override;
    void OnFrame() override;

    void Roam();
    void Return();
    bool FlyTowards(const Vec3& point, float speed) const; // true once it is there

    Vec3 rootPosition{0}, targetPosition{0};
    Quat rootRotation{1, 0, 0, 0};
    float flightTime = 0, flightTimer = 0;
};

} // namespace game
