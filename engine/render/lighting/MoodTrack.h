// Lets fog, sun and sky change along the z axis, by the place that the main camera looks at.
#pragma once

#include "engine/render/lighting/Atmosphere.h"
#include "engine/scene/Component.h"

namespace engine {

struct Mood {
    DESCRIBED(Mood)

    float z = 0;
    float fogStart = 0, fogEnd = 0, fogMost = 0;
    Color fogColor;
    float sunIntensity = 1, skyIntensity = 1;
};

class MoodTrack : public Component {
    DESCRIBED(MoodTrack)

    // That of the moods in the last frame, also while it is held.
    FogSpan CurrentFog() const { return m_Fog; }

    bool isFogHeld = false;   // its colour and distances are somebody else's to set
    std::vector<Mood> moods;  // by rising z; eased from one to the next
    float focusDistance = 72; // metres in front of the camera

private:
    void OnLateFrame() override;
    Mood MoodAt(float z) const;

    FogSpan m_Fog;
};

} // namespace engine
