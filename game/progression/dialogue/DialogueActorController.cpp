/*
 * Sets up the copy of an actor that a stage shows, and colours and names it. Init takes the
 * stage's data, turns the portrait to its side and hands the trigger to the animator.
 * ValidateVisuals and NameKey work from the flags IsActive and IsActorKnown, so these must be set
 * before they are called.
 */
#include "game/progression/dialogue/DialogueActorController.h"

#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "game/audio/voice/PhonemeSettings.h"
#include "game/foundation/settings/GameplaySetup.h"
#include "game/localisation/LocalText.h"

namespace game {

DESCRIBE(DialogueActorController) {
    BASE(Component);
    FIELD(ActorId);
    FIELD(IsMirrored);
    FIELD(IsActorKnown);
    FIELD(IsActive);
    FIELD(PhonemeSettings);
    FIELD(m_Animator);
    FIELD(m_SpriteRenderers);
    FIELD(m_DefaultNameTranslationKey);
    FIELD(m_UnknownNameTranslationKey);
    FIELD(m_DialogWindowColor);
    OPERATION(GatherAllSpriteRenderers);
}

void DialogueActorController::Init(const DialogueActorParams& data, const std::string& lastActorId,
                                   const std::string& lastAnimatorTrigger) {
    GetObject().SetLocalPosition({0, 0, 10});
    IsMirrored = data.IsMirrored;
    ActorId = data.ActorId;
    IsActorKnown = data.IsKnown;
    GetObject().VisitTree([](Object& part) { part.SetLayer(Layer::UnderDialogUI); });
    RefreshActor();
    if (!m_Animator)
        return;

    // Both must match: a new actor with the old trigger, or the same actor with a new one, is
    // triggered afresh.
    if (data.AnimatorTrigger == lastAnimatorTrigger && data.ActorId == lastActorId)
        m_Animator->PlayFrom(data.AnimatorTrigger, 1);
    else
        m_Animator->SetTrigger(data.AnimatorTrigger);
    // Only the animator is told here. The IsActive field and the pictures' colour stay as the copy
    // inherited them.
    m_Animator->SetBool("IsActive", data.IsActive);
    // No time passes, but the animator takes up what was just set instead of waiting for its next
    // update.
    m_Animator->Advance(0);
}

void DialogueActorController::RefreshActor() {
    // A negative width mirrors the portrait. This replaces the object's whole local scale, so any
    // other scale set on it is lost.
    GetObject().SetLocalScale({IsMirrored ? -1 : 1, 1, 1});
}

void DialogueActorController::ValidateVisuals() {
    for (const Ref<Image> picture : m_SpriteRenderers)
        if (picture)
            picture->color = IsActive ? Color(1, 1, 1, 1) : Core::GameplaySetup::GreyActorColor();
}

void DialogueActorController::SetEndedTrigger() {
    if (m_Animator)
        m_Animator->SetTrigger("Ended");
}

const std::string& DialogueActorController::NameKey() const {
    return IsActorKnown ? m_DefaultNameTranslationKey : m_UnknownNameTranslationKey;
}

std::string DialogueActorController::GetActorName() const {
    return LocalText::Of(NameKey()).text;
}

void DialogueActorController::GatherAllSpriteRenderers() {
    m_SpriteRenderers = GetObject().FindAllInChildren<Image>(Search::IncludeInactive);
}

} // namespace game
