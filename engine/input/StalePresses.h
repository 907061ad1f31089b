// Of one kind of device, the buttons that were pressed for what was there before. They move nothing that wants a press
// of its own, until they are let go and pressed anew.
//
// A press is meant for what its player saw. So whatever is down when something new comes up is stale. What comes by
// itself also takes the player by surprise: for half a second all presses are still for what was there before, also on
// a device that is only plugged in now, and then those of a button that is only hammered on. What a press has brought
// up hears the next one at once. When something only goes, a surprise runs on.
#pragma once

#include "engine/input/ControlLayout.h"

#include <optional>
#include <vector>

namespace engine {

class InputDevice;

class StalePresses {
public:
    static constexpr double k_ReactionSeconds = 0.5;
    static constexpr double k_PatienceSeconds = 1; // whoever still hammers then means what is there now
    static constexpr double k_PauseSeconds = 0.25; // without which a press belongs to the one before

    // Something new has come up. Add what is down on each device then.
    void Begin(double now, bool isAwaited);
    void AddWhatIsDown(const InputDevice& device);
    // After every change of a device.
    void Update(const InputDevice& device, double now);
    bool Contains(const InputDevice& device, const Control& control) const;

private:
    struct Press {
        int deviceId;
        const Control* control;
        std::optional<double> letGoAt;
    };

    const Press* Find(const InputDevice& device, const Control& control) const;

    std::vector<Press> m_Presses;
    double m_ReactionEnd = 0, m_PatienceEnd = 0;
};

} // namespace engine
