// The player's ears, usually on the camera. The one enabled last counts; without any, all sound is flat.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

class SoundListener : public Component {
    DESCRIBED(SoundListener)

    static const SoundListener* Current() { return s_Enabled.empty() ? nullptr : s_Enabled.back(); }

    int ExecutionOrder() const override { return -20; }
    void OnEnable() override { s_Enabled.push_back(this); }
    void OnDisable() override { std::erase(s_Enabled, this); }

private:
    static std::vector<const SoundListener*> s_Enabled;
};

} // namespace engine
