// The test track, with the pickup's sound hub at hand.
#pragma once

#include "engine/scene/Assets.h"
#include "game/vehicle/sound/SoundManager.h"
#include "tests/support/Hearing.h"
#include "tests/support/TestTrack.h"

namespace test {

inline Ref<SoundClip> Clip(const std::string& name) {
    return Assets::Load<SoundClip>("Sound/" + name);
}

// The name of the clip that a sound plays, or nothing.
inline std::string Playing(const SoundComponent& sound) {
    return sound.IsPlaying() && sound.source->Clip() ? sound.source->Clip()->Name().substr(6) : "";
}

// The sounds that have an object of their own.
inline std::vector<Ref<SoundSource>> PlacedSounds() {
    auto sources = World::FindAll<SoundSource>();
    std::erase_if(sources, [](Ref<SoundSource> source) { return !source->Name().starts_with("One shot audio"); });
    return sources;
}

class SoundTrack : public TestTrack {
public:
    // `changes` are members of the hub, as in a template file.
    explicit SoundTrack(const std::string& changes = {}, float dropHeight = 0)
        : TestTrack({.dropHeight = dropHeight,
                     .changes = R"("components": {"VehicleController": {"soundManager": {)" + changes + "}}}"}) {}

    SoundManager& hub = *vehicle->soundManager;
};

} // namespace test
