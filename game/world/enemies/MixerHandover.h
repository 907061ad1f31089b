// Lets the sound of a boss that is going fade out through a copy of its mixer, so that the next boss can have the real
// one.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class MixerHandover {
public:
    // Gives the copy the present values of these parameters. Without both mixers it does nothing, nor does all else.
    MixerHandover(Ref<SoundMixer> own, Ref<SoundMixer> copy, std::span<const std::string> parameters);

    // To the copy's bus of the same name.
    void Reroute(SoundSource& source) const;
    // In steps of a tenth of a second, the first at once. The objects go one step after the time is up.
    Routine FadeOut(float seconds, bool inRealTime, std::vector<Ref<Object>> objects) const;

private:
    static Routine Fade(Ref<SoundMixer> mixer, float decibels, int steps, bool inRealTime,
                        std::vector<Ref<Object>> objects);

    Ref<SoundMixer> m_Copy;
    float m_Decibels = 0;
};

} // namespace game
