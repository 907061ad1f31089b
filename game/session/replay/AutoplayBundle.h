// The sessions that ship with the game. A manifest lists them, a line "session/file" for each fragment; one that is to
// be played is first copied to the cache.
#pragma once

#include "engine/core/Files.h"
#include "game/Game.h"

namespace game::Autoplay {

class AutoplayBundle final : public Component {
    DESCRIBED(AutoplayBundle)

    static constexpr const char* ManifestFileName = "manifest.txt";

    struct Session {
        std::string id;
        std::vector<std::string> files;
    };
    using Listing = std::vector<Session>;
    using OnReady = Delegate<void(const std::optional<Path>&)>; // the folder, or none

    static bool IsReady() { return s_Instance && s_Instance->m_Ready; } // the manifest has been read, or is missing
    static std::span<const Session> Sessions();
    static bool HasSession(std::string_view sessionId);

    static void Prepare(const std::string& sessionId, OnReady onReady);
    static void PlayBundled(int number); // from 1, and round again past the last

    static Listing ParseManifest(std::string_view text);
    static Listing ScanShippedData(); // what the manifest ought to say
    static void Bootstrap();

private:
    Routine LoadManifest();
    Routine PrepareRoutine(std::string sessionId, OnReady onReady);
    Routine PlayBundledRoutine(int number);

    static inline Ref<AutoplayBundle> s_Instance;

    bool m_Ready = false;
    Listing m_Sessions;
};

} // namespace game::Autoplay
