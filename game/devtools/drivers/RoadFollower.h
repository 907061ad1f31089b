// A driver for drive files: it works the virtual pad so that the player's vehicle keeps to a road at a set speed.
// While the touch layout is in use, it drives with its thumbs. It slows down for a herd in its way, and honks.
#pragma once

#include "game/Game.h"

namespace engine {
class SplineContainer;
}

namespace game {

class VehicleController;

class RoadFollower {
public:
    // A negative speed drives towards the road's start; 0 brakes to a standstill, and so does the road's end.
    RoadFollower(Ref<SplineContainer> road, float kmh);

    // Once a frame. False, with all controls let go, once it has stopped or the road or the vehicle is gone.
    bool Drive();
    // Once a frame; Drive does it too. True while a bubble is up, which it reads for a moment and then dismisses.
    bool ReadBubble();
    void SetSpeed(float metresPerSecond) { m_Speed = metresPerSecond; }
    void LeaveRoadFor(const Vec3& aim) { m_OffRoadAim = aim; }
    // Once a frame, with a pedal from 0 to 1. From a standstill the brake only reverses when it is pressed anew.
    void BackUp(const VehicleController& vehicle, float steering, float pedal);

    static Ref<SplineContainer> FindRoad(const std::string& name); // throws if there is none, or no vehicle
    static void LetGo();

private:
    // A point on the road ahead of the spline's t `here`, in the vehicle's frame.
    Vec3 AimFor(const VehicleController& vehicle, float here) const;
    static float SteeringFor(const VehicleController& vehicle, const Vec3& aim);
    // -1 full brake .. 1 full throttle.
    float PedalFor(const VehicleController& vehicle, float speed);
    // Gives the speed that the herds ahead allow.
    float MindHerds(const VehicleController& vehicle);
    void TurnRound(const VehicleController& vehicle, const Vec3& aim, bool facesAim);

    Ref<SplineContainer> m_Road;
    float m_Speed;              // m/s
    float m_CruiseThrottle = 0; // what it takes to hold the speed on this stretch
    std::optional<Vec3> m_OffRoadAim;
    bool m_IsBackingUp = false;
    float m_LegSeconds = 0;
    float m_LiftedAt = -k_Infinity; // game time
    float m_ReadingSeconds = 0;
    float m_LastHonk = -k_Infinity; // unscaled time
};

} // namespace game
