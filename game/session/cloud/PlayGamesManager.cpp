/*
 * Signs in to the platform's game services and then carries the cloud save's reads and commits,
 * and the unlocked achievements, to them. Each request is wrapped by Once, which gives it a
 * deadline, and OnFrame fails those whose time is up before it ticks CloudSaveSync. A successful
 * sign-in subscribes to new achievements and applied saves, and only then starts the first cloud
 * read. Without services OnCreate stops before activating anything, yet frames, pauses and the
 * quit still drive CloudSaveSync.
 */
#include "game/session/cloud/PlayGamesManager.h"

#include "engine/Application.h"
#include "game/foundation/GeneralMediator.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/session/cloud/CloudSaveSync.h"

namespace game {

DESCRIBE(PlayGamesManager) {
    BASE(Component);
    STATE(m_UserId);
    OPERATION(Initialized);
}

using SavedGame = GameServices::SavedGame;

// The callback sits in a shared slot that the first answer empties, so an answer after the
// timeout, or the timeout after an answer, finds nothing to call. An answer doesn't take its entry
// out of m_Awaited; the entry fires into the empty slot when its deadline comes. Result is deduced
// from the failure alone, which lets callers pass a plain lambda as the callback.
template <class Result>
PlayGamesManager::Answer<Result> PlayGamesManager::Once(Result failure, std::type_identity_t<Answer<Result>> callback) {
    const auto waiting = std::make_shared<Answer<Result>>(std::move(callback));
    const Answer<Result> first = [waiting, self = Ref(this)](Result result) {
        if (const Answer<Result> callback = std::exchange(*waiting, nullptr); callback && self)
            self->Guarded("an answer of the game services", [&] { callback(std::move(result)); });
    };
    // The timeout is the same for all requests, so appending keeps the list in order of deadline.
    // OnFrame relies on that when it stops at the first entry that isn't due.
    m_Awaited.push_back({Clock::ExactUnscaledTime() + k_AnswerTimeout, [first, failure] { first(failure); }});
    return first;
}

void PlayGamesManager::OnCreate() {
    if (s_Instance)
        return GetObject().Destroy();
    s_Instance = this;
    // This flag outlives the instance, so a later component gets this far but never activates the
    // services.
    if (std::exchange<bool>(s_EverInitialized, true))
        return Log::Error("Tried to initialize Play Games Services twice in one session!");
    GetObject().KeepAcrossScenes();
    if (!GameServices::Get())
        return;
    GameServices::Get()->Activate();
    m_IsActivated = true;
    Authenticate(false);
}

void PlayGamesManager::OnFrame() {
    // A failure can lead its caller to a new request, which appends to the list while the front
    // entry's function is still running. The entry is therefore popped only after the call.
    for (; !m_Awaited.empty() && m_Awaited.front().deadline <= Clock::ExactUnscaledTime(); m_Awaited.pop_front())
        m_Awaited.front().fail();
    CloudSaveSync::Tick();
}

void PlayGamesManager::OnApplicationPause(bool paused) {
    if (paused)
        CloudSaveSync::FlushNow();
}

// Twice, for the first read of a run only schedules the upload that it finds necessary.
void PlayGamesManager::OnApplicationQuit() {
    // Each turn is given half of k_LongestQuit, 1.5 seconds, so that the second still has time if
    // the first uses all of its own.
    for (int turn = 0; turn < 2; ++turn) {
        CloudSaveSync::FlushNow();
        Application::AwaitAnswers([] { return !CloudSaveSync::IsUploading(); }, k_LongestQuit / 2);
    }
}

bool PlayGamesManager::ShouldOfferManualSignIn() {
    return s_Instance && s_Instance->m_IsActivated && !s_Instance->m_Initialized && !s_Instance->m_Authenticating;
}

void PlayGamesManager::TryManualSignIn() {
    // Asked again here, so that a second press during a running sign-in doesn't start another.
    if (!ShouldOfferManualSignIn())
        return;
    GeneralMediator::UpdateSignInButtonVisibility(false);
    s_Instance->Authenticate(true);
}

void PlayGamesManager::Authenticate(bool isManual) {
    // Set before the call, so that an answer given within it is not overwritten.
    m_Authenticating = true;
    GameServices::Get()->SignIn(isManual,
                                Once(SignInStatus::InternalError, [this](SignInStatus it) { OnSignInResult(it); }));
}

// There is no signing out, so success comes once; the subscriptions end with the component.
void PlayGamesManager::OnSignInResult(SignInStatus status) {
    // A sign-in without an answer arrives here as InternalError after 60 seconds and brings the
    // button back. m_Initialized has to be set before the calls below, because achievements and
    // saved games are turned away without it.
    m_Authenticating = false;
    m_Initialized = status == SignInStatus::Success;
    GeneralMediator::UpdateSignInButtonVisibility(!m_Initialized);
    if (!m_Initialized)
        return Log::Warning("[PlayGames] Sign-in failed: {}", status);
    m_UserId = GameServices::Get()->PlayerId();
    AchievementManager::OnAchievementUnlocked.Subscribe(this, [this](const auto&) { SyncUnlockedAchievements(); });
    CloudSaveSync::OnCloudSaveApplied.Subscribe(this, &PlayGamesManager::SyncUnlockedAchievements);
    SyncUnlockedAchievements();
    CloudSaveSync::StartInitialCloudRead();
}

void PlayGamesManager::OpenSavedGame(const std::string& filename, Answer<std::optional<SavedGame>> callback) {
    if (!m_Initialized)
        return callback(std::nullopt);
    GameServices::Get()->Open(filename, Once(std::optional<SavedGame>(), std::move(callback)));
}

// Opening and reading each have a deadline of their own, so the answer can take about 120 seconds
// in the worst case.
void PlayGamesManager::ReadFromCloud(const std::string& filename, Answer<std::optional<std::string>> callback) {
    OpenSavedGame(filename, [this, callback](const std::optional<SavedGame>& game) {
        if (!game)
            return callback(std::nullopt);
        GameServices::Get()->Read(*game, Once(std::optional<std::string>(), callback));
    });
}

void PlayGamesManager::SaveToCloud(const std::string& filename, std::string saveData, double totalPlayedSeconds,
                                   Answer<bool> callback) {
    // Refused before anything is opened: 800,000 bytes still pass, one more doesn't.
    if (saveData.empty() || saveData.size() > MaxSaveSize)
        return callback(false);
    OpenSavedGame(filename, [=, this](const std::optional<SavedGame>& game) {
        if (!game)
            return callback(false);
        GameServices::Get()->Commit(*game, saveData, totalPlayedSeconds, Once(false, callback));
    });
}

void PlayGamesManager::SyncUnlockedAchievements() {
    if (!m_Initialized)
        return;
    for (const AchievementDefinition& achievement : AchievementManager::GetUnlockedAchievements()) {
        const std::string& id = achievement.PlayGamesId;
        // The id is noted before the platform answers, so that another sync in the meantime
        // doesn't send it twice. A refusal or a timeout takes it out again, and the next sync
        // retries.
        if (id.empty() || !m_ReportedAchievementIds.insert(id).second)
            continue;
        GameServices::Get()->Unlock(id, Once(false, [this, id](bool isUnlocked) {
                                        if (!isUnlocked)
                                            m_ReportedAchievementIds.erase(id);
                                    }));
    }
}

} // namespace game
