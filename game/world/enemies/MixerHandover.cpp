/*
 * Copies chosen parameters from one mixer to another, moves sources onto the second by bus name,
 * and lowers its attenuation step by step before destroying the given objects. Sources must be
 * rerouted to be heard fading, as the fade touches only the copy.
 */
#include "game/world/enemies/MixerHandover.h"

namespace game {

namespace {

constexpr std::string_view k_Attenuation = "attenuation";
constexpr float k_Step = 0.1f, k_SilentGain = 0.0001f;

} // namespace

MixerHandover::MixerHandover(Ref<SoundMixer> own, Ref<SoundMixer> copy, std::span<const std::string> parameters) {
    if (!own || !copy)
        return;
    m_Copy = copy;
    m_Decibels = own->Parameter(k_Attenuation).value_or(0);
    for (const std::string& name : parameters)
        if (const std::optional<float> value = own->Parameter(name))
            copy->SetParameter(name, *value);
}

void MixerHandover::Reroute(SoundSource& source) const {
    // If the copy has no bus of that name, the source stays on its old one.
    if (const SoundBus bus = m_Copy ? m_Copy->FindBus(source.bus.name) : SoundBus{})
        source.bus = bus;
}

Routine MixerHandover::FadeOut(float seconds, bool inRealTime, std::vector<Ref<Object>> objects) const {
    return Fade(m_Copy, m_Decibels, RoundToInt(seconds / k_Step), inRealTime, std::move(objects));
}

// Being static and taking its arguments by value, the routine needs nothing from the MixerHandover
// once it has started. Without a mixer it still waits and then destroys the objects.
Routine MixerHandover::Fade(Ref<SoundMixer> mixer, float decibels, int steps, bool inRealTime,
                            std::vector<Ref<Object>> objects) {
    // The fade is linear in gain, not in decibels: from 0 dB the gain is 1, and half way it is
    // about 0.5, or -6 dB.
    const float gain = std::pow(10.0f, decibels / 20);
    for (int step = 1; step <= steps + 1; ++step) {
        if (mixer)
            mixer->SetParameter(k_Attenuation, 20 * std::log10(Lerp(gain, k_SilentGain, float(step) / float(steps))));
        if (inRealTime)
            co_await UnscaledSeconds{k_Step};
        else
            co_await Seconds{k_Step};
    }
    for (const Ref<Object>& object : objects)
        if (object)
            object->Destroy();
}

} // namespace game
