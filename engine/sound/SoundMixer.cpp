/*
 * Builds one strip for each bus when a mixer is loaded, and lets code turn the strips' controls by
 * parameter name. OnLoaded wires each strip to earlier ones and notes in m_Parameters which name
 * leads to which control; SetParameter and Parameter look there. A SoundBus holds no strip, just a
 * mixer and a name, and has the mixer search for the strip at each call.
 */
#include "engine/sound/SoundMixer.h"

#include "engine/core/Text.h"
#include "engine/sound/mixing/BusStrip.h"

namespace engine {

DESCRIBE(SoundBus) {
    FIELD(mixer);
    FIELD(name);
}

DESCRIBE(SoundMixer::BusSettings) {
    FIELD(name);
    FIELD(output);
    FIELD(send);
    FIELD(distortion);
    FIELD(distortionParameter);
    FIELD(pitch);
    FIELD(pitchParameter);
    FIELD(pitchWindow);
    FIELD(pitchWindowParameter);
    FIELD(lowPass);
    FIELD(lowPassParameter);
    FIELD(highPass);
    FIELD(highPassParameter);
    FIELD(dip);
    FIELD(dipCentre);
    FIELD(echoDelay);
    FIELD(echoDelayParameter);
    FIELD(echoDecay);
    FIELD(echoDecayParameter);
    FIELD(echoWet);
    FIELD(echoWetParameter);
    FIELD(volume);
    FIELD(volumeParameter);
    FIELD(sendLevel);
    FIELD(sendLevelParameter);
}

DESCRIBE(SoundMixer) {
    BASE(Asset);
    FIELD(buses);
    FIELD(output);
    OPERATION(SetParameter);
    OPERATION(Parameter);
}

std::shared_ptr<BusStrip> SoundBus::Strip() const {
    return mixer ? mixer->StripOf(name) : nullptr;
}

bool SoundBus::SetParameter(std::string_view parameter, float value) const {
    return mixer && mixer->SetParameter(parameter, value);
}

std::optional<float> SoundBus::Parameter(std::string_view parameter) const {
    return mixer ? mixer->Parameter(parameter) : std::nullopt;
}

// An unknown name gives an empty SoundBus, not one that carries a name without a strip.
SoundBus SoundMixer::FindBus(std::string_view name) {
    return StripOf(name) ? SoundBus{this, std::string(name)} : SoundBus{};
}

bool SoundMixer::SetParameter(std::string_view name, float value) {
    std::atomic<float>* control = ControlOf(name);
    if (control && std::isfinite(value)) // one not-a-number would stay in the filters for good
        *control = value;
    // Tells whether the name is known, so it is true even when the value was refused.
    return control != nullptr;
}

std::optional<float> SoundMixer::Parameter(std::string_view name) const {
    const std::atomic<float>* control = ControlOf(name);
    return control ? std::optional(control->load()) : std::nullopt;
}

// An output must exist before what feeds it, so buses can't form a circle.
void SoundMixer::OnLoaded() {
    // A mixer has no strips until this method makes them, so an output that names one of its own
    // buses reads as none here and throws.
    if (output.mixer && !output)
        throw std::runtime_error(Format("its output \"{}\" is missing or leads back to it", output.name));
    for (const BusSettings& bus : buses) {
        // A pitch parameter is enough to ask for a shifter, as code may move the pitch away from 1
        // later. An echo is asked for only by a delay above 0.
        const BusStrip::Wiring wiring{.output = bus.output.empty() ? output.Strip() : EarlierStrip(bus.output, bus),
                                      .send = bus.send.empty() ? nullptr : EarlierStrip(bus.send, bus),
                                      .hasEcho = bus.echoDelay > 0,
                                      .hasPitchShifter = bus.pitch != 1 || !bus.pitchParameter.empty(),
                                      .dip = bus.dip,
                                      .dipCentre = bus.dipCentre};
        // Added in the order of `buses`, because StripOf pairs the two lists by index. The strip
        // joins the list only after its own wiring is done, so a bus that names itself as output
        // throws as well.
        BusStrip& strip = *m_Strips.emplace_back(std::make_shared<BusStrip>(wiring));
        // Copies the loaded value into the strip, which holds the current one from then on;
        // `buses` isn't written back. The raw pointers in m_Parameters stay valid while m_Strips
        // grows, since the strips themselves don't move.
        const auto connect = [this](std::atomic<float>& control, float value, const std::string& parameter) {
            control = value;
            if (!parameter.empty())
                m_Parameters.emplace_back(parameter, &control);
        };
        connect(strip.distortion, bus.distortion, bus.distortionParameter);
        connect(strip.pitch, bus.pitch, bus.pitchParameter);
        connect(strip.pitchWindow, bus.pitchWindow, bus.pitchWindowParameter);
        connect(strip.lowPass, bus.lowPass, bus.lowPassParameter);
        connect(strip.highPass, bus.highPass, bus.highPassParameter);
        connect(strip.echoDelay, bus.echoDelay, bus.echoDelayParameter);
        connect(strip.echoDecay, bus.echoDecay, bus.echoDecayParameter);
        connect(strip.echoWet, bus.echoWet, bus.echoWetParameter);
        connect(strip.volume, bus.volume, bus.volumeParameter);
        connect(strip.sendLevel, bus.sendLevel, bus.sendLevelParameter);
    }
}

// Throws instead of returning null, because a null output or send means that none was wanted and a
// misspelt name would pass for that.
std::shared_ptr<BusStrip> SoundMixer::EarlierStrip(const std::string& name, const BusSettings& feeder) const {
    if (auto strip = StripOf(name))
        return strip;
    throw std::runtime_error(Format("no bus \"{}\" is listed before \"{}\"", name, feeder.name));
}

// Goes by the number of strips, not of buses: during loading it sees only those already built. Of
// two buses with one name, the first is found.
std::shared_ptr<BusStrip> SoundMixer::StripOf(std::string_view name) const {
    for (size_t i = 0; i < m_Strips.size(); ++i)
        if (buses[i].name == name)
            return m_Strips[i];
    return nullptr;
}

// If several controls share a parameter name, the one connected first is set and read.
std::atomic<float>* SoundMixer::ControlOf(std::string_view parameter) const {
    for (const auto& [name, control] : m_Parameters)
        if (name == parameter)
            return control;
    return nullptr;
}

} // namespace engine
