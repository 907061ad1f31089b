// An axle: its share of steering and brakes, its anti-roll bar, and the geometry of its wheels.
#pragma once

#include "game/Game.h"

namespace game {

class VehicleController;
class WheelComponent;
class WheelInterface;

class WheelGroup {
    DESCRIBED(WheelGroup)

    using WheelList = std::vector<WheelComponent*>;

    void Initialize();
    // Once per physics step: anti-roll bar and solid axle.
    void Update();
    // Turns the wheel objects to the caster and toe angles.
    void ApplyGeometryValues();

    void FindBelongingWheels();
    static WheelList FindWheelsBelongingToGroup(std::span<const std::unique_ptr<WheelComponent>> wheels,
                                                int thisGroupIndex);
    void AddWheel(WheelComponent& wheel);
    void RemoveWheel(WheelComponent& wheel) { std::erase(wheels, &wheel); }
    void SetWheels(WheelList list);

    const WheelList& Wheels() const { return wheels; }
    WheelComponent* Wheel() const { return LeftWheel(); }
    WheelComponent* LeftWheel() const { return wheels.empty() ? nullptr : wheels[0]; }
    WheelComponent* RightWheel() const { return wheels.size() < 2 ? nullptr : wheels[1]; }

    std::string name;
    float steerCoefficient = 0; // negative steers the other way
    bool addAckerman = true;
    float brakeCoefficient = 1;
    float handbrakeCoefficient = 0;
    float antiRollBarForce = 0; // N per metre of difference in spring length
    bool isSolid = false;
    float trackWidth = 0; // m; measured where the axle has two wheels
    bool applyCasterAngle = true;
    float CasterAngle = 0; // degrees
    bool applyToeAngle = true;
    float ToeAngle = 0; // degrees

    VehicleController* vc = nullptr;

private:
    void ApplyAntiRollBar(const WheelInterface& left, const WheelInterface& right) const;

    WheelList wheels;
};

} // namespace game
