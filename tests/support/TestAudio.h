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

} // namespace test
