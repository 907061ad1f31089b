// A simulated vehicle: it owns nine sub-systems and runs them in one fixed order, every frame and physics step.
#pragma once

#include "game/vehicle/Vehicle.h"

#include <set>

namespace game {

class Brakes;
class EffectManager;
class GroundDetection;
class ModuleManager;
class NPCInteractionComponent;
class Powertrain;
class SoundManager;
class StateSettings;
class Steering;
class VehicleComponent;
class VehicleInputHandler;

class VehicleController : public Vehicle {
    DESCRIBED(VehicleController)

    VehicleController();
    ~VehicleController() override;

    // In the order in which they are initialised and run.
    std::array<VehicleComponent*, 9> Components() const;
    bool IsInitialized() const { return _isInitialized; }

    int GroundedWheelCount() const;
    bool IsGrounded() const { return GroundedWheelCount() > 0; }
    bool IsFullyGrounded() const;
    bool IsSkidding() const;

    Vec3 WorldEnginePosition() const;
    Vec3 WorldExhaustPosition() const;
    Vec3 WorldTransmissionPosition() const;

    void TurnOffEngine();
    // Also switches input, steering and powertrain off; brakes, sounds and ground detection go on.
    void DisableEngine();
    // Undoes that, but doesn't start the engine.
    void EnableEngine();
    void DisableCarPhysics();
    void EnableCarPhysics();

    void SetDefaults();
    void UpdateComponentLODs();
    // For faults that would otherwise be reported in every frame or step.
    void LogOnce(LogLevel level, std::string_view text);

    int ExecutionOrder() const override { return 90; }
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnCollisionEnter(const Collision& collision) override { onCollision.Raise(collision); }
    void OnDisable() override;
    void Validate(Validation& validation) override;

    // Never null.
    std::unique_ptr<VehicleInputHandler> input;
    std::unique_ptr<SoundManager> soundManager;
    std::unique_ptr<ModuleManager> moduleManager;
    std::unique_ptr<Steering> steering;
    std::unique_ptr<Powertrain> powertrain;
    std::unique_ptr<EffectManager> effectsManager;
    std::unique_ptr<Brakes> brakes;
    std::unique_ptr<GroundDetection> groundDetection;
    std::unique_ptr<NPCInteractionComponent> npcInteraction;

    Ref<StateSettings> stateSettings;
    // Below these a wheel makes neither marks nor noise.
    float lateralSlipThreshold = 0.15f;
    float longitudinalSlipThreshold = 0.3f;
    Vec3 enginePosition{0, 0.4f, 1.5f};
    Vec3 exhaustPosition{0, 0.1f, -2};
    Vec3 transmissionPosition{0, 0.2f, 0.2f};

    Event<> onVehicleInitialized;
    Event<const Collision&> onCollision;

    bool isFrozenInPlace = false;
    float wheelbase = -1;          // m; the steering measures it
    float OverallUpgradeLevel = 0; // of the fitted parts
    int activeLODIndex = -2;       // 0 once the vehicle runs: distance switches nothing off
    float fixedDeltaTime = 0.02f, deltaTime = 0.02f, realtimeSinceStartup = 0;

private:
    void LoadComponentStates();
    void EnableComponents();

    bool _isInitialized = false;
    std::set<std::string, std::less<>> _loggedTexts;
};

} // namespace game
