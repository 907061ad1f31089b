/*
 * Turns movements of the bound controls into the phase, value and events of an action. A changed
 * control leads to a reading from the bindings through the processors; Take stores it together
 * with the pressed state, and one of the Advance methods moves the phase on, chosen by the hold
 * first and the type second. OnUpdate does the work that no movement triggers: holds that run out
 * and first events that are owed. Enter sets the phase before it announces it, so handlers see the
 * new state, and may change it again before the next step.
 */
#include "engine/input/InputAction.h"

#include "engine/input/ActionSet.h"
#include "engine/input/Fingers.h"
#include "engine/input/Input.h"
#include "engine/input/Notation.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace engine {

InputAction::InputAction(ActionMap& map, std::string name, std::string id, ActionType type, std::string_view processors,
                         std::string_view interactions)
    : m_Map(map), m_Name(std::move(name)), m_Id(std::move(id)), m_Type(type), m_Processors(processors) {
    // Of several Hold terms the last one counts. A duration of 0 equals no hold, since the hold is
    // tested with "more than 0" throughout.
    for (const NotationTerm& term : ParseNotation(interactions)) {
        if (term.name != "Hold")
            throw std::invalid_argument("There is no interaction \"" + term.name + "\"");
        m_HoldSeconds = term.Parameter("duration", k_DefaultHoldSeconds);
    }
}

void InputAction::Enable() {
    // Enabling twice changes nothing, so a hold in progress isn't interrupted.
    if (IsEnabled() || m_Map.Set().IsDisposed())
        return;
    m_Phase = ActionPhase::Waiting;
    m_EnabledTime = Input::Time();
    if (m_Type == ActionType::Value) {
        // The value holds at once; the events wait for the next update, so that enabling never calls back.
        Take(ReadStrongest());
        m_OwesFirstEvents = true;
    }
}

void InputAction::Disable() {
    // Asked before the phase is overwritten. The announcement comes last, so a handler of
    // `canceled` already finds the action disabled and its value 0, and may enable it again.
    const bool wasInProgress = IsInProgress();
    m_Phase = ActionPhase::Disabled;
    m_Reading = {};
    m_Pressed = m_OwesFirstEvents = false;
    if (wasInProgress)
        Input::Announce(*this, ActionPhase::Canceled, canceled);
}

bool InputAction::WasPressedThisFrame() const {
    return m_PressedIn == Input::UpdateNumber();
}

bool InputAction::WasPerformedThisFrame() const {
    return m_PerformedIn == Input::UpdateNumber();
}

float InputAction::HoldFraction() const {
    // A hold of 0.8 seconds that began 0.2 seconds ago gives 0.25. Once performed it stays at 1
    // until the action is let go.
    if (m_Phase == ActionPhase::Started && m_HoldSeconds > 0.0f)
        return std::min(1.0f, static_cast<float>(Input::Time() - m_StartTime) / m_HoldSeconds);
    return m_Phase == ActionPhase::Performed ? 1.0f : 0.0f;
}

bool InputAction::IsAnyButtonDown() const {
    // Asks the devices and not m_Reading, which Disable has emptied.
    for (const Binding& binding : m_Bindings)
        for (const Binding::Part& part : binding.Parts())
            for (const Ref<InputDevice>& device : m_Map.Set().Devices())
                if (device && part.control && part.control->IsButton() && !device->IsReleased(*part.control))
                    return true;
    return false;
}

bool InputAction::Uses(const Control& control) const {
    return std::ranges::any_of(m_Bindings, [&](const Binding& binding) { return binding.Uses(control); });
}

void InputAction::OnControlChanged(const DeviceControl& changed) {
    InputReading reading = ReadStrongest();
    if (m_Type == ActionType::PassThrough) {
        // Only the device that changed is read, so a stronger control elsewhere can't hide this
        // one. The action must use the control, for the search is expected to find a binding.
        const auto binding = std::ranges::find_if(m_Bindings, [&](auto& each) { return each.Uses(*changed.control); });
        reading = {m_Processors.Apply(binding->Read({&changed.device, 1}).value), changed};
    }
    // Letting one control go must not wake a button on another that was down before it was enabled.
    if (m_Type == ActionType::Button && !IsInProgress() &&
        (changed.Magnitude() == 0.0f || (m_HoldSeconds == 0.0f && Input::IsSecondPress(changed, m_EnabledTime))))
        return;

    // The exchange stands first so that the debt is settled whatever the value is. Enable has
    // already stored the value, so comparing alone would find nothing new and the first events
    // would be lost.
    const bool isNew = std::exchange(m_OwesFirstEvents, false) || reading.value != m_Reading.value;
    Take(reading);
    if (m_HoldSeconds > 0.0f)
        AdvanceHold();
    else if (m_Type == ActionType::Button)
        AdvanceButton();
    else if (m_Type == ActionType::Value)
        AdvanceValue(isNew);
    else
        Enter(ActionPhase::Performed);
}

void InputAction::OnUpdate() {
    // A hold runs out by time alone, while its control lies still.
    if (m_HoldSeconds > 0.0f)
        AdvanceHold();
    else if (std::exchange(m_OwesFirstEvents, false))
        AdvanceValue(true);
}

InputReading InputAction::ReadStrongest() const {
    InputReading strongest;
    // On a tie the earlier binding wins. The action's own processors come after the choice, so
    // they don't affect which binding is strongest.
    for (const Binding& binding : m_Bindings)
        if (const InputReading reading = binding.Read(m_Map.Set().Devices());
            reading.Magnitude() > strongest.Magnitude())
            strongest = reading;
    strongest.value = m_Processors.Apply(strongest.value);
    return strongest;
}

void InputAction::Take(const InputReading& reading) {
    m_Reading = reading;
    // The limit depends on the state before: 0.45 still counts as pressed on the way down from
    // 0.6, but not yet on the way up from 0.
    const bool pressed = reading.Magnitude() >= (m_Pressed ? k_ReleasePoint : k_PressPoint);
    if (pressed && !m_Pressed)
        m_PressedIn = Input::UpdateNumber();
    m_Pressed = pressed;
}

// A handler may disable the action, so each of the steps below looks at the phase anew.

void InputAction::AdvanceButton() {
    // Going from 0 to 0.6 starts and performs in one call. Falling to 0.3 goes back to Started
    // without an event, so that 0.6 performs again; 0 cancels.
    const bool moved = m_Reading.Magnitude() > 0.0f;
    if (m_Phase == ActionPhase::Waiting && moved)
        Enter(ActionPhase::Started);
    if (m_Phase == ActionPhase::Started && m_Pressed)
        Enter(ActionPhase::Performed);
    else if (IsInProgress() && !moved)
        Enter(ActionPhase::Canceled);
    else if (m_Phase == ActionPhase::Performed && !m_Pressed)
        m_Phase = ActionPhase::Started;
}

void InputAction::AdvanceHold() {
    // If a finger began the hold, that finger alone decides how long it lasts. One left from an
    // earlier hold does no harm, since it is replaced before the phase leaves Waiting.
    const bool isHeld = m_Finger ? m_Finger.Magnitude() > 0.0f : m_Pressed;
    if (m_Phase == ActionPhase::Waiting && m_Pressed && !Fingers::IsGrip(m_Reading.source)) {
        m_Finger = Fingers::Holder(m_Reading.source);
        Enter(ActionPhase::Started);
    } else if (IsInProgress() && !isHeld) {
        Enter(ActionPhase::Canceled);
    } else if (m_Phase == ActionPhase::Started && HoldFraction() >= 1.0f) {
        // The phase stays Performed until the control is let go, so each hold performs once.
        Enter(ActionPhase::Performed);
    }
}

void InputAction::AdvanceValue(bool changed) {
    const bool moved = m_Reading.Magnitude() > 0.0f;
    // From rest to 0.7 the action starts and performs in one call, 0.9 performs again, and 0
    // cancels. At rest in Waiting nothing is announced, even when first events are owed.
    if (m_Phase == ActionPhase::Waiting && moved)
        Enter(ActionPhase::Started);
    if (IsInProgress() && changed)
        Enter(moved ? ActionPhase::Performed : ActionPhase::Canceled);
}

void InputAction::Enter(ActionPhase phase) {
    // Canceled is only announced and never stored: the action waits for its next start at once.
    m_Phase = phase == ActionPhase::Canceled ? ActionPhase::Waiting : phase;
    if (phase == ActionPhase::Started)
        m_StartTime = Input::Time();
    if (phase == ActionPhase::Performed)
        m_PerformedIn = Input::UpdateNumber();
    Input::Announce(*this, phase,
                    phase == ActionPhase::Started     ? started
                    : phase == ActionPhase::Performed ? performed
                                                      : canceled);
}

} // namespace engine
