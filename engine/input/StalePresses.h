// Of one device, the buttons that were pressed for what was there before. They move nothing that wants a press of its
// own, until they are let go and pressed anew.
//
// A press is meant for what its player saw. So whatever is down when something new comes up is stale. What comes by
// itself also takes the player by surprise: for half a second all presses are still for what was there before, and
// then those of a button that is only hammered on. What a press has brought up hears the next one at once.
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

    // Something new has come up.
    void Begin(const InputDevice& device, double now, bool isAwaited);
    // After every change of the device.
    void Update(const InputDevice& device, double now);
    bool Contains(const Control& control) const;

private:
    struct Press {
        const Control* control;
        std::optional<double> letGoAt;
    };

    void AddWhatIsDown(const InputDevice& device);

    std::vector<Press> m_Presses;
    double m_ReactionEnd = 0, m_PatienceEnd = 0;
};

} // namespace engine
