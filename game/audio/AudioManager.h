// The hub of music and volumes. Not built yet: the hub itself doesn't exist.
#pragma once

#include "game/foundation/kinds/AudioClipsWithVolume.h"

namespace game {

class GameAudioSettings : public Asset {
public:
    AudioClipsWithVolume UIMissionCargoDropped;
};

class AudioManager : public Component {
public:
    static Ref<AudioManager> Instance() { return nullptr; }
    void PlaySound(const AudioClipsWithVolume& sound, float pitch, bool isDialogue) {}

    static void FadeOutMusic(float seconds) {}
    static void UpdateTransitionVolumes(float fraction) {}
    static void ClearMusicObject() {}
    static void CutsceneTransition(bool isAudible) {}
    static void StopMusic() {}

    Ref<GameAudioSettings> Settings;
    static inline bool HoldMusicAutoPlay = false;
};

} // namespace game
