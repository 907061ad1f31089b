// The game's one link to the platform's game services: it signs in, reads and writes the cloud's saved game, passes
// achievements on, and drives the cloud sync. Without services it only does the last, which counts the play time.
#pragma once

#include "engine/platform/GameServices.h"
#include "game/Game.h"

#include <list>
#include <set>

namespace game {

class PlayGamesManager final : public Component {
    DESCRIBED(PlayGamesManager)

    template <class Result>
    using Answer = GameServices::Answer<Result>;

    static inline const std::string ProgressFilename = "progress.sav";
    static constexpr size_t MaxSaveSize = 800'000; // bytes
    static constexpr double k_AnswerTimeout = 60;  // unscaled seconds
    static constexpr double k_LongestQuit = 3;

    static Ref<PlayGamesManager> Instance() { return s_Instance; }
    static bool Initialized() { return s_Instance && s_Instance->m_Initialized; } // signed in
    bool IsAuthenticating() const { return m_Authenticating; }
    static bool ShouldOfferManualSignIn();
    static void TryManualSignIn();

    // Both answer exactly once: none or false for a failure.
    void ReadFromCloud(const std::string& filename, Answer<std::optional<std::string>> callback);
    void SaveToCloud(const std::string& filename, std::string saveData, double totalPlayedSeconds,
                     Answer<bool> callback);
    void SyncUnlockedAchievements();

    static void ResetStatics() { RunStatic::ResetAllOf<PlayGamesManager>(); }

private:
    struct Awaited {
        double deadline;
        std::function<void()> fail;
    };

    void OnCreate() override;
    void OnFrame() override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;

    void Authenticate(bool isManual);
    void OnSignInResult(SignInStatus status);
    void OpenSavedGame(const std::string& filename, Answer<std::optional<GameServices::SavedGame>> callback);
    // Passes on the platform's first answer alone, or the failure if there is none in time.
    template <class Result>
    Answer<Result> Once(Result failure, std::type_identity_t<Answer<Result>> callback);

    static inline Ref<PlayGamesManager> s_Instance;
    static inline PerRun<bool, PlayGamesManager> s_EverInitialized = false;

    bool m_IsActivated = false, m_Authenticating = false, m_Initialized = false;
    std::string m_UserId;
    std::set<std::string> m_ReportedAchievementIds;
    std::list<Awaited> m_Awaited; // the oldest first
};

} // namespace game
