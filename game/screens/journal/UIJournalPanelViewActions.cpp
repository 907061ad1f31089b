// The journal's ways out of a scene, and its cheat.
#include "game/audio/AudioManager.h"
#include "game/progression/ContentManager.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/points/OnSceneGatePOI.h"

namespace game {

// Without a pause nothing happens. The pause state is reset inside the callback handed to
// LeaveScene, just before the main menu opens, and not at the moment of the request.
void UIJournalPanelView::BackToMainMenu() {
    if (!m_IsPaused)
        return;
    QuorinSceneManager::LeaveScene({this, [this] {
                                        ResetPauseState();
                                        QuorinSceneManager::OpenMainMenu();
                                    }});
}

// Unlike BackToMainMenu this does not ask for a pause. The progression is read back from the prefs
// before RestartScene, so that the scene does not start again on what the abandoned run left in
// memory.
void UIJournalPanelView::RestartGame() {
    if (const Ref<AchievementManager> achievements = AchievementManager::ActiveInstance())
        achievements->ReportCheckpointRestart();
    QuorinSceneManager::LeaveScene({this, [this] {
                                        ResetPauseState();
                                        AudioManager::GamePaused(false);
                                        ContentManager::ReloadProgressionFromPrefs();
                                        QuorinSceneManager::RestartScene();
                                    }});
}

void UIJournalPanelView::TeleportToTheresa(Delegate<void()> beforeTeleport) {
    const Ref<SceneConfig> scene = ContentManager::FindSceneConfigWithPoi(TheresaTeleportPoiId);
    // Looked up before the journal closes: with no such scene the journal stays open and
    // beforeTeleport never runs.
    if (!scene)
        return Log::Warning("Journal: no scene contains POI '{}'.", TheresaTeleportPoiId);
    Log::Info("Journal: teleporting to '{}' in '{}'.", TheresaTeleportPoiId, scene->Name());
    // The scene and the delegate are captured by value, since the callback runs only after the
    // journal has closed, when this call is over.
    BackToGame([scene, beforeTeleport] {
        if (beforeTeleport)
            beforeTeleport();
        AudioManager::Play(&GameAudioSettings::UITeleport);
        OnSceneGatePOI::TeleportToOtherScenePOI(scene, std::string(TheresaTeleportPoiId), false, false);
    });
}

bool UIJournalPanelView::CanUseCheat() const {
    return TakesActions() && !m_AdditionalViewEnabled && Turn::Now() == InputType::Menu;
}

// A tap at the wrong moment is not just ignored but resets m_Cheat, so taps before and after it do
// not add up.
void UIJournalPanelView::RegisterCheatTap() {
    if (CanUseCheat())
        m_Cheat.Tap(m_CurrencyPanel);
    else
        m_Cheat.Reset();
}

} // namespace game
