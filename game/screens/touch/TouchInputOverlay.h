// The controls with which fingers drive the truck. It reads all pointers itself, and adds what they press to the
// vehicle's input, so that keys or a pad can be used beside them.
#pragma once

#include "engine/input/Fingers.h"
#include "game/screens/touch/CombinedStick.h"
#include "game/screens/touch/TouchClusterLayout.h"

#include <bitset>

namespace game {

class VehicleController;
class VirtualJoystick;

class TouchInputOverlay : public Component {
    DESCRIBED(TouchInputOverlay)

    static constexpr int MousePointerId = -1;

    float Throttle() const { return Controls().throttle; }
    float Brakes() const { return Controls().brakes; }
    float Steering() const { return Controls().steering; }
    float Handbrake() const { return Controls().handbrake; }

    Ref<VehicleController> Vehicle() const { return m_BoundVehicle ? m_BoundVehicle : m_VehicleController; }
    void BindTo(Ref<VehicleController> vehicle);
    void Unbind();
    void ApplyControlProfile(int profile);

    // What lies at the middle of the lower edge, and must not be covered by a cluster.
    static void RegisterCenterObstacles(std::span<const Ref<Rectangle>> rects);
    static void UnregisterCenterObstacles(std::span<const Ref<Rectangle>> rects);
    static void ResetStatics() { RunStatic::ResetAllOf<TouchInputOverlay>(); }

private:
    enum Area { Gas, Brake, Left, Right, Horn, Lights, AreaCount };

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    void UpdateAnchorScales();
    void PollPointers();
    void HandlePointer(const Touch& pointer, bool allowsOneShot);
    void ShowPressed();
    void UpdateCombinedStick();
    DrivingControls Controls() const;
    void ModifyInput();

    std::array<Ref<Rectangle>, AreaCount> Areas() const;
    std::array<Ref<VirtualJoystick>, 2> Joysticks() const { return {m_SteeringJoystick, m_CombinedJoystick}; }

    Ref<VehicleController> m_VehicleController; // none: the player's truck
    // An area's "Pedal/Pressed" is shown while it is pressed.
    Ref<Rectangle> m_GasArea, m_BrakeArea, m_LeftArea, m_RightArea, m_HornArea, m_LightsArea;
    Ref<Rectangle> m_LeftBottomAnchor, m_RightBottomAnchor;
    float m_CenterClearance = 10;
    Vec2 m_MaxCornerInset{110, 40};
    Ref<VirtualJoystick> m_SteeringJoystick, m_CombinedJoystick;
    Ref<Object> m_SteerButtonsRoot, m_GasBrakeButtonsRoot;
    float m_CombinedFullLockAngle = 45;
    float m_CombinedReverseAngle = 140;
    float m_CombinedReverseAngleWhileReversing = 90;
    float m_CombinedBrakeZone = 0.3f;
    float m_CombinedStandstillSpeed = 0.5f;

    static inline PerRun<std::vector<Ref<Rectangle>>, TouchInputOverlay> s_CenterObstacles;
    TouchClusterLayout m_Layout;
    Ref<VehicleController> m_BoundVehicle;
    std::bitset<AreaCount> m_Pressed, m_ShownPressed;
    bool m_WasLightsPressed = false;
    static constexpr int k_PointerCount = 1 + k_TouchSlots; // the mouse comes first
    // Those that have been down ever since the overlay came: they neither honk nor switch.
    std::bitset<k_PointerCount> m_StalePointers;
    DrivingControls m_Combined;
};

} // namespace game
