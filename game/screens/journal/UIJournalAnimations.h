// Tells the journal's animator what to show, one transition at a time: first the left page, then the right one, which
// leaves the screen before its content changes.
#pragma once

#include "game/Game.h"

namespace engine {
class Animator;
}

namespace game {

class UIJournalViewBase;

class UIJournalAnimations {
public:
    static constexpr float AnimationTime = 0.3f; // unscaled seconds that one transition is given
    static constexpr std::string_view ANIMATOR_KEY_IS_SHOWN = "IsMainViewVisible";
    static constexpr std::string_view ANIMATOR_KEY_IS_EXTENDED_SHOWN = "IsExtendedViewVisible";

    void Update(Animator& animator);

    void UpdateMainPanelVisible(bool isVisible); // doesn't wait for a running transition
    void UpdateView(Ref<UIJournalViewBase> view);
    // Runs when the right page next comes in.
    void RecordVariantToSet(Delegate<void()> refresh) { m_OnExtendedRefresh = std::move(refresh); }
    void RefreshExtendedView() { m_CurrentView = nullptr; }

private:
    bool IsAnimating() const { return m_AnimatingTimer > 0; }
    void ChangeMainPage(Animator& animator);
    void ChangeExtendedPage(Animator& animator);

    bool m_IsMainVisible = false;
    bool m_IsMainDesiredVisible = false;
    Ref<UIJournalViewBase> m_CurrentView; // whose right page is decided; none in between
    Ref<UIJournalViewBase> m_DesiredView;
    bool m_WasCurrentViewLeft = false; // then its page comes in anew, even if it is the desired one again
    Delegate<void()> m_OnExtendedRefresh;
    float m_AnimatingTimer = 0;
};

} // namespace game
