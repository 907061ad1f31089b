// The recording of one visit to a scene, from its header to its closing frame. Writing throws when the file fails.
#pragma once

#include "game/session/replay/format/FragmentWriter.h"
#include "game/session/replay/input/InputSampler.h"

namespace game {
class PackageIdentifier;
}

namespace game::Autoplay {

class FragmentRecording final : public Entity {
public:
    explicit FragmentRecording(const Path& path);

    void WriteInputFrame();
    void WritePhysicsFrame(); // not without a truck
    void Close(SceneEndReason reason);

private:
    using Package = Ref<PackageIdentifier>;
    struct PendingEvent {
        ReplayEvent event;
        Package package; // that has appeared: it may be told who it is only afterwards
    };

    FragmentHeader BuildHeader();
    uint16_t GiveKey(Package package);
    void OnPackageRegistered(Package package);
    void OnPackageUnregistered(Package package);
    void TakePendingEvents();
    void Write(FrameKind kind);

    std::vector<std::pair<Package, uint16_t>> m_PackageKeys;
    uint16_t m_NextPackageKey = 0;
    FragmentWriter m_Writer; // after the keys, which its header gives out
    InputSampler m_Input;
    std::vector<PendingEvent> m_PendingEvents;
    ReplayFrame m_Frame; // keeps its room
    float m_StartRealtime = Clock::RealTime();
};

} // namespace game::Autoplay
