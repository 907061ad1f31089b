/*
 * Tracks presses that don't count as fresh. `Begin` sets two deadlines and empties the list,
 * `AddWhatIsDown` fills it, and `Update` follows each entry through release and new press until it
 * is erased. `Contains` reports an entry only while its button is still held.
 */
#include "engine/input/StalePresses.h"

#include "engine/core/Clock.h"
#include "engine/input/InputDevice.h"

#include <algorithm>

namespace engine {

void StalePresses::Begin(double now, bool isAwaited) {
    m_ReactionEnd = isAwaited ? now : now + k_ReactionSeconds;
    m_PatienceEnd = isAwaited ? now : now + k_PatienceSeconds;
    m_Presses.clear();
}

void StalePresses::AddWhatIsDown(const InputDevice& device) {
    for (const Control& control : ControlLayout::Of(device.Kind()))
        if (control.IsButton() && device.IsPressed(control) && !Find(device, control))
            m_Presses.push_back({device.Id(), &control, {}});
}

void StalePresses::Update(const InputDevice& device, double now) {
    // After `Begin(10, false)` the reaction ends at 10.5 and the patience at 11. A button let go
    // at 10.6 stays stale if pressed again at 10.7, but at 10.9 the pause of 0.25 is over and its
    // entry goes.
    const bool isReacting = !Clock::HasCome(m_ReactionEnd, now), isPatient = !Clock::HasCome(m_PatienceEnd, now);
    std::erase_if(m_Presses, [&](Press& press) {
        if (press.deviceId != device.Id())
            return false;
        const float value = device.Read(*press.control).x;
        if (!press.letGoAt) {
            if (value < k_ReleasePoint)
                press.letGoAt = now;
            return false;
        }
        // Between the two points nothing changes, so a wavering value doesn't count as a new
        // press.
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

bool StalePresses::Contains(const InputDevice& device, const Control& control) const {
    const Press* press = Find(device, control);
    return press && !press->letGoAt;
}

const StalePresses::Press* StalePresses::Find(const InputDevice& device, const Control& control) const {
    // Controls are compared by address, so callers must pass the one from `ControlLayout`, not a
    // copy.
    const auto found = std::ranges::find_if(
        m_Presses, [&](auto& press) { return press.control == &control && press.deviceId == device.Id(); });
    return found == m_Presses.end() ? nullptr : &*found;
}

} // namespace engine
