/*
 * Runs one tween that raises the fader's alpha to 1, derives the volume from that alpha on each
 * update, and opens the scene on completion. The mixer and its earlier volume are stored before
 * the tween starts, because OnDestroy needs them to put the volume back.
 */
#include "game/screens/hud/UIKillzoneController.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Image.h"
#include "engine/sound/SoundMixer.h"
#include "game/screens/hud/UIGameplayPanelView.h"
#include "game/session/QuorinSceneManager.h"
#include "game/ui/UIManager.h"

namespace game {

DESCRIBE(UIKillzoneController) {
    BASE(Component);
    FIELD(m_ScreenFader);
    FIELD(m_FadingDuration);
    OPERATION(StartSceneAfterFading);
}

constexpr std::string_view k_VolumeParameter = "MasterVolume";
constexpr float k_Silence = -80; // dB

void UIKillzoneController::StartSceneAfterFading(std::string sceneName) {
    if (std::exchange(m_IsShown, true))
        return;
    if (sceneName.empty())
        sceneName = QuorinSceneManager::CurrentScene();
    GetObject().SetActive(true);
    // Without the panel or its mixer m_Mixer stays null, SetVolume does nothing and only the
    // picture fades.
    if (const auto panel = UIManager::GetMenuView<UIGameplayPanelView>(UIViewType::Gameplay);
        panel && panel->MainMixer) {
        m_Mixer = panel->MainMixer;
        m_VolumeBefore = m_Mixer->Parameter(k_VolumeParameter).value_or(0);
    }
    // Half way, at alpha 0.5, the volume is -40 dB.
    Tween::Start(*this)
        .To(m_ScreenFader->color.a, 1, m_FadingDuration)
        .OnUpdate([this] { SetVolume(m_ScreenFader->color.a * k_Silence); })
        .OnComplete([sceneName] { QuorinSceneManager::OpenScene(sceneName); });
}

// The mixer outlasts the scene.
void UIKillzoneController::OnDestroy() {
    SetVolume(m_VolumeBefore);
}

void UIKillzoneController::SetVolume(float decibels) const {
    if (m_Mixer)
        m_Mixer->SetParameter(k_VolumeParameter, decibels);
}

} // namespace game
