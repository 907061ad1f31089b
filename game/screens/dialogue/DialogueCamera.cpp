#include "game/screens/dialogue/DialogueCamera.h"

#include "engine/canvas/Image.h"
#include "game/progression/dialogue/DialogueActorsDatabase.h"

namespace game {

DESCRIBE(DialogueCamera) {
    BASE(Component);
    FIELD(m_SkipIndicatorImage);
    STATE(m_ActorInstances);
}

void DialogueCamera::Show() {
    CancelDelayedHide();
    m_PrevStage_Left = m_PrevStage_Right = {};
    TurnVisible(true);
}

void DialogueCamera::Hide() {
    ClearActors();
    SetSkipProgress(0);
    TurnVisible(false);
    m_PrevStage_Left = m_PrevStage_Right = {};
}

void DialogueCamera::HideDelayed(float delay) {
    CancelDelayedHide();
    m_HideSequence = Tween::Start(*this, TweenClock::Unscaled).Wait(delay).OnComplete([this] { Hide(); });
}

void DialogueCamera::CancelDelayedHide() {
    if (m_HideSequence)
        m_HideSequence->Kill();
}

void DialogueCamera::InitDialogue(const DialogueActorParams& rightActorParams,
                                  const DialogueActorParams& leftActorParams) {
    ShowActor(rightActorParams, m_PrevStage_Right);
    ShowActor(leftActorParams, m_PrevStage_Left);
}

void DialogueCamera::ShowActor(const DialogueActorParams& params, PreviousStage& previous) {
    const Ref<DialogueActorController> model = DialogueActorsDatabase::GetActor(params.ActorId);
    if (!model)
        return;
    const auto actor = model->GetObject().Copy(&GetObject())->Get<DialogueActorController>();
    actor->Init(params, previous.actor, previous.animatorTrigger);
    m_ActorInstances.push_back(actor);
    previous = {params.ActorId, params.AnimatorTrigger};
}

void DialogueCamera::ClearActors() {
    for (const auto actor : std::exchange(m_ActorInstances, {}))
        if (actor)
            actor->GetObject().Destroy();
}

void DialogueCamera::StartHideAnimation() {
    for (const auto actor : m_ActorInstances)
        if (actor)
            actor->SetEndedTrigger();
}

void DialogueCamera::SetSkipProgress(float progress) {
    if (!m_SkipIndicatorImage)
        return;
    m_SkipIndicatorImage->fillAmount = Clamp01(progress);
    m_SkipIndicatorImage->GetObject().SetActive(progress > 0);
}

} // namespace game
