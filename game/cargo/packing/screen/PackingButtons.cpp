/*
 * Switches the screen's buttons and hints to suit one situation. Show sets every list anew from
 * its argument and keeps no state, so it must be called after each change of preview, holding,
 * selection or readiness.
 */
#include "game/cargo/packing/screen/PackingButtons.h"

#include "engine/canvas/Rectangle.h"
#include "game/input/InputController.h"

namespace game {

DESCRIBE(PackingButtons) {
    BASE(Component);
    FIELD(m_Button_Abort);
    FIELD(m_Button_StartGame);
    FIELD(m_Button_Simulate);
    FIELD(m_Button_StopSimulation);
    FIELD(m_Button_PlacePackage);
    FIELD(m_Button_TakePackage);
    FIELD(m_Button_DropPackage);
    FIELD(m_Button_UnpackPackage);
    FIELD(m_Button_MovePackage);
    FIELD(m_Button_RotatePackage);
    FIELD(m_StartGameReadyLook);
    FIELD(m_StartGameNotReadyLook);
    FIELD(m_Hints);
    FIELD(m_HintsShift);
}

void PackingButtons::Show(const Situation& now) const {
    const auto show = [](const Objects& objects, bool isShown) {
        for (const Ref<Object>& object : objects)
            object->SetActive(isShown);
    };
    // Idle and placing exclude each other, and a preview rules out both, leaving just the button
    // that stops it.
    const bool isIdle = !now.isPreviewing && !now.isHolding, isPlacing = !now.isPreviewing && now.isHolding;
    show(m_Button_Abort, isIdle);
    show(m_Button_StartGame, isIdle);
    show(m_Button_TakePackage, isIdle);
    show(m_Button_DropPackage, isIdle);
    show(m_Button_Simulate, !now.isPreviewing);
    show(m_Button_StopSimulation, now.isPreviewing);
    // This one depends on the current card and not on holding, so it can show in both the idle and
    // the placing state.
    show(m_Button_UnpackPackage, !now.isPreviewing && now.isCurrentOnGrid);
    show(m_Button_PlacePackage, isPlacing);
    // With touch hints, moving and rotating have no entry here.
    show(m_Button_MovePackage, isPlacing && !InputController::UseTouchHints());
    show(m_Button_RotatePackage, isPlacing && !InputController::UseTouchHints());
    // The hints move left while idle and return to 0 otherwise.
    m_Hints->anchoredPosition.x = isIdle ? -m_HintsShift : 0;

    // A preview counts as not ready even when every card is resolved. Exactly one of the two looks
    // is on.
    const bool isReady = !now.isPreviewing && now.isResolved;
    show(m_StartGameReadyLook, isReady);
    show(m_StartGameNotReadyLook, !isReady);
}

} // namespace game
