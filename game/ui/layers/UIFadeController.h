// The black cover between scenes. Every scene starts under it; it carries the sound through the transition.
#pragma once

#include "game/Game.h"

namespace engine {
class OpacityGroup;
class Tween;
} // namespace engine

namespace game {

class TranslatedText;

class UIFadeController : public Component {
    DESCRIBED(UIFadeController)

    // Covers the scene, and clears as soon as the graphics are ready.
    void Init();
    // To black. The callback runs at the end of the frame in which that is reached.
    void FadeIn(float transitionTime, Delegate<void()> onFadeComplete);
    // To clear. Both are ignored once it has begun to cover a scene that is being left.
    void FadeOut(float transitionTime, float fadeDelay, Delegate<void()> onFadeComplete);
    bool IsOpaque() const;
    void SetFadeAlpha(float alpha);

    // The translation key of the name that the next black screen shows.
    static void SetPendingZoneName(std::string zoneName) { s_PendingZoneName = std::move(zoneName); }
    void ShowPendingZoneName();

private:
    Routine Reveal();
    Routine CallAtEndOfFrame(Delegate<void()> callback);
    bool IsCoveringLeaving() const; // then no other fade may take its place, or the scene would never be left
    Tween& RestartFade();

    Ref<OpacityGroup> m_FadeCanvasGroup;
    Ref<TranslatedText> m_LoadingText;
    Ref<TranslatedText> m_ZoneText;

    static inline PerRun<std::string> s_PendingZoneName;
    Ref<Tween> m_FadeSequence;
    RoutineHandle m_Reveal;
    bool m_CoversLeaving = false;
};

} // namespace game
