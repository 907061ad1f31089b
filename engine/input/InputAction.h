// Something the player can do, whatever control it is bound to: its value, its phase and its events.
#pragma once

#include "engine/core/Describe.h"
#include "engine/core/Event.h"
#include "engine/input/Binding.h"

namespace engine {

class ActionMap;

enum class ActionType {
    Button,      // starts when a control moves, performs at the press point, cancels when all are at rest
    Value,       // starts, performs at every change, cancels at 0; samples its controls when enabled
    PassThrough, // performs at every change of any of its controls
};
DESCRIBE_ENUM(ActionType, Button, Value, PassThrough)

enum class ActionPhase { Disabled, Waiting, Started, Performed, Canceled };

class InputAction : public Entity {
public:
    static constexpr float k_DefaultHoldSeconds = 0.8f; // longer than anybody taps

    // The second press of a double one counts only for what the first one met.
    static constexpr double k_DoublePressSeconds = 0.3;

    // Made by `ActionMap::Add`. The only interaction is "Hold" or "Hold(duration=SECONDS)".
    InputAction(ActionMap& map, std::string name, std::string id, ActionType type, std::string_view processors,
                std::string_view interactions);

    Event<InputAction&> started;
    Event<InputAction&> performed;
    Event<InputAction&> canceled;

    const std::string& Name() const { return m_Name; }
    const std::string& Id() const { return m_Id; }
    ActionType Type() const { return m_Type; }
    ActionMap& Map() const { return m_Map; }

    void Enable();
    // Cancels the action if it is in progress.
    void Disable();
    bool IsEnabled() const { return m_Phase != ActionPhase::Disabled; }

    ActionPhase Phase() const { return m_Phase; }
    bool IsInProgress() const { return m_Phase == ActionPhase::Started || m_Phase == ActionPhase::Performed; }
    float Value() const { return m_Reading.value.x; }
    Vec2 Vector() const { return m_Reading.value; }
    const DeviceControl& ActiveControl() const { return m_Reading.source; }
    bool IsPressed() const { return m_Pressed; }
    bool WasPressedThisFrame() const;
    bool WasPerformedThisFrame() const;
    // How much of a hold is done, 0 to 1.
    float HoldFraction() const;

    // Whether a button that is bound to it has not been let go yet; the action need not be enabled.
    bool IsAnyButtonDown() const;

    // In stored order. May be changed at any time; a change counts from the next movement on.
    std::vector<Binding>& Bindings() { return m_Bindings; }
    const std::vector<Binding>& Bindings() const { return m_Bindings; }

private:
    friend class Input;

    bool Uses(const Control& control) const;
    void OnControlChanged(const DeviceControl& changed);
    void OnUpdate();

    InputReading ReadStrongest() const;
    void Take(const InputReading& reading);
    void AdvanceButton();
    void AdvanceHold();
    void AdvanceValue(bool changed);
    void Enter(ActionPhase phase);

    ActionMap& m_Map;
    std::string m_Name;
    std::string m_Id;
    ActionType m_Type;
    Processors m_Processors;
    float m_HoldSeconds = 0.0f; // 0 without a hold
    std::vector<Binding> m_Bindings;

    ActionPhase m_Phase = ActionPhase::Disabled;
    InputReading m_Reading;
    DeviceControl m_Finger; // that began the hold, if one did
    bool m_Pressed = false;
    bool m_OwesFirstEvents = false;
    double m_StartTime = 0.0;
    double m_EnabledTime = 0.0;
    // Numbers of the input updates in which these last happened.
    int64_t m_PressedIn = -1;
    int64_t m_PerformedIn = -1;
};

} // namespace engine
