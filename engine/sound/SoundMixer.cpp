#include "engine/sound/SoundMixer.h"

#include "engine/core/Text.h"
#include "engine/sound/BusStrip.h"

namespace engine {

DESCRIBE(SoundBus) {
    FIELD(mixer);
    FIELD(name);
}

DESCRIBE(SoundMixer::BusSettings) {
    FIELD(name);
    FIELD(output);
    FIELD(volume);
    FIELD(lowPass);
    FIELD(distortion);
    FIELD(volumeParameter);
    FIELD(lowPassParameter);
    FIELD(distortionParameter);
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

SoundBus SoundMixer::FindBus(std::string_view name) {
    return StripOf(name) ? SoundBus{this, std::string(name)} : SoundBus{};
}

bool SoundMixer::SetParameter(std::string_view name, float value) {
    std::atomic<float>* control = ControlOf(name);
    if (control && std::isfinite(value)) // one not-a-number would stay in the filters for good
        *control = value;
    return control != nullptr;
}

std::optional<float> SoundMixer::Parameter(std::string_view name) const {
    const std::atomic<float>* control = ControlOf(name);
    return control ? std::optional(control->load()) : std::nullopt;
}

// An output must exist before what feeds it, so buses can't form a circle.
void SoundMixer::OnLoaded() {
    if (output.mixer && !output)
        throw std::runtime_error(Format("its output \"{}\" is missing or leads back to it", output.name));
    for (const BusSettings& bus : buses) {
        const auto next = bus.output.empty() ? output.Strip() : StripOf(bus.output);
        if (!next && !bus.output.empty())
            throw std::runtime_error(Format("no bus \"{}\" is listed before \"{}\"", bus.output, bus.name));
        BusStrip& strip = *m_Strips.emplace_back(std::make_shared<BusStrip>(next));
        strip.decibels = bus.volume;
        strip.cutoff = bus.lowPass;
        strip.distortion = bus.distortion;
    }
}

std::shared_ptr<BusStrip> SoundMixer::StripOf(std::string_view name) const {
    for (size_t i = 0; i < m_Strips.size(); ++i)
        if (buses[i].name == name)
            return m_Strips[i];
    return nullptr;
}

std::atomic<float>* SoundMixer::ControlOf(std::string_view parameter) const {
    for (size_t i = 0; i < m_Strips.size() && !parameter.empty(); ++i) {
        if (buses[i].volumeParameter == parameter)
            return &m_Strips[i]->decibels;
        if (buses[i].lowPassParameter == parameter)
            return &m_Strips[i]->cutoff;
        if (buses[i].distortionParameter == parameter)
            return &m_Strips[i]->distortion;
    }
    return nullptr;
}

} // namespace engine
