// Lets all sounds reverberate while the listener is near. Of several zones, the strongest counts.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

class SoundReverbZone : public Component {
    DESCRIBED(SoundReverbZone)

    static const SoundReverbZone* Strongest(); // none if the listener is in none
    float GainAtListener() const;

    void OnEnable() override { s_Enabled.push_back(this); }
    void OnDisable() override { std::erase(s_Enabled, this); }

    float minDistance = 10, maxDistance = 15; // m: in full within the first, nothing beyond the second
    float level = -12;                        // dB against the dry sound
    float decaySeconds = 1.5f;                // until it is 60 dB softer
    float cutoff = 5000;                      // Hz: what lies above dies sooner

private:
    static std::vector<const SoundReverbZone*> s_Enabled;
};

} // namespace engine
