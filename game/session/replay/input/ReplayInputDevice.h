// The virtual device through which a recording acts: it has one control for each replayed action.
#pragma once

#include "engine/input/InputDevice.h"
#include "game/session/replay/format/ReplayFrame.h"

namespace game::Autoplay {

class ReplayInputDevice {
public:
    static constexpr std::string_view LayoutName = "ReplayInput";

    static Ref<InputDevice> Current();
    static Ref<InputDevice> EnsureCreated();
    static void Remove();

    // Queues the whole state that a frame stands for: what its map doesn't have is let go.
    static void QueueState(const InputFrame& frame, double time);
};

} // namespace game::Autoplay
