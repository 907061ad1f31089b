// A tree of named buses. Code reaches their controls through the parameter names that the author has given them.
#pragma once

#include "engine/scene/Asset.h"
#include "engine/sound/SoundFormat.h"

namespace engine {

class BusStrip;
class SoundMixer;

// Names one bus of one mixer. It reads as none unless that bus exists.
struct SoundBus {
    DESCRIBED(SoundBus)

    explicit operator bool() const { return Strip() != nullptr; }
    bool operator==(const SoundBus&) const = default;
    std::shared_ptr<BusStrip> Strip() const;

    // Those of its mixer; false and nothing without one.
    bool SetParameter(std::string_view parameter, float value) const;
    std::optional<float> Parameter(std::string_view parameter) const;

    Ref<SoundMixer> mixer;
    std::string name;
};

class SoundMixer : public Asset {
    DESCRIBED(SoundMixer)

    struct BusSettings {
        DESCRIBED(BusSettings)

        // In the order of the signal's way. A control's parameter is the name under which code may set it.
        std::string name;
        float distortion = 0;                       // 0 to 1
        float pitch = 1;                            // 0.5 to 2; the length stays
        float pitchWindow = 1024;                   // frames
        float lowPass = k_OpenCutoff, highPass = 0; // Hz
        float dip = 0, dipCentre = 200;             // dB and Hz: leaves room for what else lies there
        float echoDelay = 0; // ms. With one the bus puts out only the repetitions, and is there to be sent to
        float echoDecay = 0.5f, echoWet = 1; // the level of each against the one before; that of the first
        float volume = 0;                    // dB; silent from -80 down
        std::string output;                  // a bus listed earlier; empty: the mixer's output
        std::string send;                    // another one listed earlier, which is fed as well
        float sendLevel = k_SilentDecibels;

        std::string distortionParameter, pitchParameter, pitchWindowParameter, lowPassParameter, highPassParameter;
        std::string echoDelayParameter, echoDecayParameter, echoWetParameter, volumeParameter, sendLevelParameter;
    };

    // The first of that name, or none.
    SoundBus FindBus(std::string_view name);

    // False and nothing for a name that no bus has.
    bool SetParameter(std::string_view name, float value);
    std::optional<float> Parameter(std::string_view name) const;

    void OnLoaded() override;

    std::vector<BusSettings> buses;
    SoundBus output; // a bus of another mixer; none: the loudspeakers

private:
    friend struct SoundBus;
    std::shared_ptr<BusStrip> StripOf(std::string_view name) const;
    std::shared_ptr<BusStrip> EarlierStrip(const std::string& name, const BusSettings& feeder) const;
    std::atomic<float>* ControlOf(std::string_view parameter) const;

    std::vector<std::shared_ptr<BusStrip>> m_Strips; // one for each of `buses`
    std::vector<std::pair<std::string, std::atomic<float>*>> m_Parameters;
};

} // namespace engine
