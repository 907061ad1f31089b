#include "engine/input/StalePresses.h"

#include "engine/core/Clock.h"
#include "engine/input/InputDevice.h"

#include <algorithm>

namespace engine {

void StalePresses::Begin(const InputDevice& device, double now, bool isAwaited) {
    m_ReactionEnd = isAwaited ? now : now + k_ReactionSeconds;
    m_PatienceEnd = isAwaited ? now : now + k_PatienceSeconds;
    m_Presses.clear();
    AddWhatIsDown(device);
}

void StalePresses::Update(const InputDevice& device, double now) {
    const bool isReacting = !Clock::HasCome(m_ReactionEnd, now), isPatient = !Clock::HasCome(m_PatienceEnd, now);
    std::erase_if(m_Presses, [&](Press& press) {
        const float value = device.Read(*press.control).x;
        if (!press.letGoAt) {
            if (value < k_ReleasePoint)
                press.letGoAt = now;
            return false;
        }
        if (value < k_PressPoint)
            return false;
        if (!isReacting && !(isPatient && now < *press.letGoAt + k_PauseSeconds))
            return true;
        press.letGoAt.reset();
        return false;
    });
    if (isReacting)
        AddWhatIsDown(device);
}

bool StalePresses::Contains(const Control& control) const {
    return std::ranges::any_of(m_Presses, [&](auto& press) { return press.control == &control && !press.letGoAt; });
}

void StalePresses::AddWhatIsDown(const InputDevice& device) {
    for (const Control& control : ControlLayout::Of(device.Kind()))
        if (control.IsButton() && device.IsPressed(control) &&
            std::ranges::count(m_Presses, &control, &Press::control) == 0)
            m_Presses.push_back({&control, {}});
}

} // namespace engine
