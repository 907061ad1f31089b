// The game's actions for wired events, timelines and animations to call; among them the ends of the demo and the game.
#pragma once

#include "game/foundation/kinds/KillReason.h"

namespace engine {
class TimelinePlayer;
struct SoundBus;
} // namespace engine

namespace game {

class CameraShakeEffect;
class ScriptableCarObject;
class UICutsceneSkipController;

class GeneralActionsProxy final : public Component {
    DESCRIBED(GeneralActionsProxy)

    void StartCameraShake(Ref<CameraShakeEffect> effect) { StartCameraShakeWithSource(effect); }
    void StartCameraShakeWithSource(Ref<CameraShakeEffect> effect);
    void StopCameraShake(Ref<CameraShakeEffect> effect);
    void KillzoneEntered();
    void StartScene(const std::string& sceneName); // without a name, back to the last save
    void ReturnToMainMenu();
    void UnlockPart(Ref<ScriptableCarObject> carObject);
    void UnlockTutorial(const std::string& key);
    void StopCar();
    void LogDebug(Ref<Object> obj);
    void TurnOnCarLights(const SoundBus& audioMixer);
    void CutsceneTransition(bool isFadeIn);
    void HideGameplayUI();

    // These do nothing while the scene is being left or a kill is pending.
    void ShowPackingView();
    void ShowGarageView();
    void AddMoney(int money);
    void FinishDemo(); // the truck stands for good

    void ShowDemoEndPopup();
    void OnDemoEndChoiceSelected(int choice);

    // Once: completes the game and takes the truck to where the closing cutscene plays, which can now be skipped.
    void TeleportToPacifier(Ref<Object> target);
    Ref<UICutsceneSkipController> GetSkipController(); // none in a scene without talks or driving display
    void FinishCutscene();

    KillReason KillzoneReason = KillReason::Unknown;
    std::string StorePageUrl, CommunityChatUrl;

private:
    Ref<UICutsceneSkipController> m_SkipController;
    Ref<TimelinePlayer> m_CutsceneDirector;
    bool m_PacifierActive = false;
};

} // namespace game
