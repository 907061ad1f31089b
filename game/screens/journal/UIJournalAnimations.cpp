/*
 * Moves the animator from what is shown towards what is wanted. Calls from outside only record
 * wishes; Update, run by the panel in each frame, acts on one of them whenever the timer has run
 * out.
 */
#include "game/screens/journal/UIJournalAnimations.h"

#include "engine/animation/Animator.h"
#include "game/screens/journal/UIJournalViewBase.h"

namespace game {

void UIJournalAnimations::UpdateMainPanelVisible(bool isVisible) {
    m_IsMainDesiredVisible = isVisible;
    m_AnimatingTimer = 0;
}

void UIJournalAnimations::UpdateView(Ref<UIJournalViewBase> view) {
    m_DesiredView = view;
    // Leaving is remembered even if the view returns before the next step: choosing A, B, A during
    // one transition still takes A's page out and brings it in again.
    m_WasCurrentViewLeft |= m_CurrentView && view != m_CurrentView;
}

void UIJournalAnimations::Update(Animator& animator) {
    if (IsAnimating())
        m_AnimatingTimer -= Clock::UnscaledFrameTime();
    else if (m_IsMainVisible != m_IsMainDesiredVisible)
        ChangeMainPage(animator);
    else if (m_IsMainVisible && (m_CurrentView != m_DesiredView || (m_CurrentView && m_WasCurrentViewLeft)))
        ChangeExtendedPage(animator);
}

void UIJournalAnimations::ChangeMainPage(Animator& animator) {
    m_IsMainVisible = m_IsMainDesiredVisible;
    animator.SetBool(ANIMATOR_KEY_IS_SHOWN, m_IsMainVisible);
    if (!m_IsMainVisible) {
        animator.SetBool(ANIMATOR_KEY_IS_EXTENDED_SHOWN, false);
        m_CurrentView = m_DesiredView = nullptr;
    }
    m_AnimatingTimer = AnimationTime;
}

void UIJournalAnimations::ChangeExtendedPage(Animator& animator) {
    // Going from A to B takes two calls. The first takes A's page out and leaves no current view;
    // the second, after the timer, runs the stored refresh and brings B in. When nothing is
    // leaving, Update's condition ensures that the desired view isn't null. A view without a right
    // page becomes current with no wait.
    const bool isLeaving = bool(m_CurrentView);
    const bool isComing = !isLeaving && m_DesiredView->IsExtendedViewEnabled();
    if (isComing && m_OnExtendedRefresh)
        std::exchange(m_OnExtendedRefresh, nullptr)();
    animator.SetBool(ANIMATOR_KEY_IS_EXTENDED_SHOWN, isComing);
    m_CurrentView = isLeaving ? nullptr : m_DesiredView;
    m_WasCurrentViewLeft = false;
    if (isLeaving || isComing)
        m_AnimatingTimer = AnimationTime;
}

} // namespace game
