// Fades picture and sound out, and then opens a scene. For events that are wired in a scene.
#pragma once

#include "game/Game.h"

namespace engine {
class Image;
class SoundMixer;
} // namespace engine

namespace game {

class UIKillzoneController final : public Component {
    DESCRIBED(UIKillzoneController)

    // Without a name, the current scene. Only the first call counts.
    void StartSceneAfterFading(std::string sceneName);

private:
    void OnDestroy() override;
    void SetVolume(float decibels) const;

    Ref<Image> m_ScreenFader;
    float m_FadingDuration = 0.5f; // seconds

    bool m_IsShown = false;
    Ref<SoundMixer> m_Mixer;
    float m_VolumeBefore = 0;
};

} // namespace game
