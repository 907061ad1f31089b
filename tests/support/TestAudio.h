// A game whose scene holds the audio hub, and clips that are easy to find again in a recording.
#pragma once

#include "engine/content/SoundFileWriter.h"
#include "engine/scene/Assets.h"
#include "engine/sound/SoundSource.h"
#include "game/audio/AudioManager.h"
#include "tests/support/Hearing.h"

namespace test {

class TestAudio : public TestGame {
public:
    TestAudio() { LoadHub(); }

    void LoadHub() {
        LoadScene(R"([{"template": "audio/Hub"}])");
        Frames();
    }

    // Every sample has the same value, so that a recording shows the sum of what plays.
    Ref<SoundClip> AddFlatClip(const std::string& name, float seconds, float level = 0.1f) {
        const Path file = options.dataFolder / "flat.wav";
        SoundFileWriter(file, k_MixRate, 1).Write(std::vector(size_t(std::lround(seconds * k_MixRate)), level));
        Assets::AddFile("sounds/" + name + ".wav", ReadFile(file).value());
        return Assets::Load<SoundClip>(name);
    }

    static float Parameter(std::string_view name, std::string_view mixer = "Sound/GameMixer") {
        return Assets::Load<SoundMixer>(mixer)->Parameter(name).value();
    }

    // The names of the clips of all sources that play one, in alphabetical order.
    static std::vector<std::string> PlayingClips() {
        std::vector<std::string> names;
        for (const Ref<SoundSource>& source : World::FindAll<SoundSource>())
            if (source->IsPlaying() && source->Clip())
                names.push_back(source->Clip()->Name());
        std::ranges::sort(names);
        return names;
    }
};

// Only the sources whose bus or clip has one of these words in its name are heard.
inline Heard Solo(TestGame& game, std::string_view words, float seconds) {
    if (!Assets::Load<SoundMixer>("Silent"))
        game.AddAssets(R"({"Silent": {"type": "SoundMixer", "buses": [{"name": "All", "volume": -80}]}})");
    std::map<Ref<SoundSource>, SoundBus> buses;
    const SoundBus silent = Assets::Load<SoundMixer>("Silent")->FindBus("All");
    SoundRecording recording;
    for (int frame = 0; frame < seconds * 60; ++frame) {
        for (const Ref<SoundSource>& source : World::FindAll<SoundSource>()) {
            const SoundBus& own = buses.try_emplace(source, source->bus).first->second;
            const auto isMeant = [&](std::string_view word) {
                return own.name == word || (source->Clip() && Contains(source->Clip()->Name(), word));
            };
            source->bus = std::ranges::any_of(SplitWords(words), isMeant) ? own : silent;
        }
        game.Frames();
    }
    for (const auto& [source, bus] : buses)
        if (source)
            source->bus = bus;
    return {recording.Take()};
}

} // namespace test
