#include "game/session/replay/input/ReplayInputInjector.h"

#include "engine/canvas/pointer/Pointers.h"
#include "game/input/InputController.h"
#include "game/session/replay/input/ReplayInputDevice.h"
#include "game/session/replay/input/ReplayedAction.h"
#include "game/vehicle/input/VehicleInputActions.h"

namespace game::Autoplay {

namespace {

// Binds the replayed actions to the device and restricts their sets to it; without a device, undoes both.
// The maps are off meanwhile, so that nothing stays held by a device that is no longer heard.
void HandActionsTo(Ref<InputDevice> device) {
    const Ref<ActionSet> sets[] = {InputController::InputActions(), InputController::VehicleInput()};
    std::vector<Ref<ActionMap>> enabled;
    for (const Ref<ActionSet>& set : sets) {
        if (!set)
            continue;
        for (const auto& map : set->Maps())
            if (map->IsEnabled())
                enabled.emplace_back(map.get());
        set->Disable();
        set->RestrictTo(device ? std::optional(std::vector{device}) : std::nullopt);
    }
    for (const ReplayedAction& replayed : ReplayedAction::All()) {
        InputAction* action = replayed.Find();
        if (!action)
            continue;
        const std::string path = Format("<{}>/{}", ReplayInputDevice::LayoutName, replayed.control);
        std::erase_if(action->Bindings(), [&](const Binding& binding) { return binding.Parts()[0].path == path; });
        if (device)
            action->Bindings().push_back(Binding::ToControl(path));
    }
    for (const Ref<ActionMap>& map : enabled)
        map->Enable();
}

} // namespace

bool ReplayInputInjector::IsActive() {
    return bool(ReplayInputDevice::Current());
}

void ReplayInputInjector::Begin() {
    HandActionsTo(ReplayInputDevice::EnsureCreated());
    Pointers::SetHeard(false); // a recording has none
    s_LastEventTime = 0;
}

void ReplayInputInjector::Reattach() {
    if (IsActive())
        HandActionsTo(ReplayInputDevice::Current());
}

void ReplayInputInjector::End() {
    if (!IsActive())
        return;
    HandActionsTo(nullptr);
    Pointers::SetHeard(true);
    ReplayInputDevice::Remove();
}

void ReplayInputInjector::Apply(const InputFrame& frame, double eventTime) {
    s_LastEventTime = std::max<double>(s_LastEventTime, eventTime);
    ReplayInputDevice::QueueState(frame, s_LastEventTime);
}

} // namespace game::Autoplay
