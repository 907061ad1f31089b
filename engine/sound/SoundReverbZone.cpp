/*
 * Works out which enabled zone the listener hears most. Zones enter and leave s_Enabled as they
 * are enabled and disabled, and Strongest compares their gains afresh at each call.
 */
#include "engine/sound/SoundReverbZone.h"

#include "engine/maths/Filter.h"
#include "engine/sound/SoundListener.h"

namespace engine {

DESCRIBE(SoundReverbZone) {
    BASE(Component);
    FIELD(minDistance);
    FIELD(maxDistance);
    FIELD(level);
    FIELD(decaySeconds);
    FIELD(cutoff);
    OPERATION(GainAtListener);
}

std::vector<const SoundReverbZone*> SoundReverbZone::s_Enabled;

const SoundReverbZone* SoundReverbZone::Strongest() {
    const auto zone = std::ranges::max_element(s_Enabled, {}, &SoundReverbZone::GainAtListener);
    // The list may be empty, and a zone out of reach has gain 0; both count as none.
    return zone != s_Enabled.end() && (*zone)->GainAtListener() > 0 ? *zone : nullptr;
}

float SoundReverbZone::GainAtListener() const {
    const SoundListener* listener = SoundListener::Current();
    if (!listener)
        return 0;
    const float distance = Distance(listener->GetObject().Position(), GetObject().Position());
    // The ends are swapped so that it falls with distance: with 10 and 15 m, 12.5 m gives half.
    return DecibelsToGain(level) * (distance <= minDistance ? 1 : InverseLerp(maxDistance, minDistance, distance));
}

} // namespace engine
