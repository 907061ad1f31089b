/*
 * Turns a scroll bar's events into sounds. MouseButtonDown and MouseButtonUp set a flag,
 * ScrollCheck passes a change of value on only while it is set, and PlayScrollChange keeps the
 * ticks apart by the length of the clip.
 */
#include "game/audio/interface/UIScrollAudioController.h"

#include "engine/canvas/widgets/Slider.h"
#include "game/audio/AudioManager.h"

namespace game {

DESCRIBE(UIScrollAudioController) {
    BASE(Component);
    FIELD(scrollBar);
    OPERATION(PlayScrollClick);
    OPERATION(PlayScrollChange);
    OPERATION(MouseButtonDown);
    OPERATION(MouseButtonUp);
    OPERATION(ScrollCheck);
}

void UIScrollAudioController::PlayScrollClick() {
    AudioManager::Play(&GameAudioSettings::UIScrollClick);
}

void UIScrollAudioController::ScrollCheck() {
    if (mouseButtonDown)
        PlayScrollChange();
}

void UIScrollAudioController::PlayScrollChange() {
    const Ref<AudioManager> hub = AudioManager::Instance();
    if (!hub || !scrollBar || !scrollBar->GetObject().IsActive() || !GetObject().IsActive() ||
        Clock::RealTime() < m_QuietUntil || scrollBar->NormalizedValue() <= 0 || scrollBar->NormalizedValue() >= 1)
        return;
    float clipLength = 0;
    hub->PlayScroll(hub->Settings->UIScrollChange, clipLength);
    // A clip of 0.2 s begun at 10.0 keeps the bar quiet until 10.2. A negative length keeps it
    // quiet until OnEnable clears the mark.
    m_QuietUntil = clipLength < 0 ? k_Infinity : Clock::RealTime() + clipLength;
}

} // namespace game
