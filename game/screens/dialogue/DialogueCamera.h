// The view in which a talk's two portraits stand: in front of the blurred world, behind the box.
#pragma once

#include "engine/animation/Tween.h"
#include "game/progression/dialogue/DialogueActorController.h"

namespace game {

class DialogueCamera final : public Component {
    DESCRIBED(DialogueCamera)

    void Init() { Hide(); }
    void Show();
    void Hide();
    void HideDelayed(float delay); // unscaled seconds
    void CancelDelayedHide();
    void TurnVisible(bool isVisible) { GetObject().SetActive(isVisible); }

    // A side whose actor has no template stays empty.
    void InitDialogue(const DialogueActorParams& rightActorParams, const DialogueActorParams& leftActorParams);
    void ClearActors();
    void StartHideAnimation();
    const std::vector<Ref<DialogueActorController>>& Actors() const { return m_ActorInstances; }

    void SetSkipProgress(float progress);
    Ref<Image> SkipIndicatorImage() const { return m_SkipIndicatorImage; }

private:
    // Who was last shown on a side.
    struct PreviousStage {
        std::string actor, animatorTrigger;
    };

    void ShowActor(const DialogueActorParams& params, PreviousStage& previous);

    Ref<Image> m_SkipIndicatorImage;

    std::vector<Ref<DialogueActorController>> m_ActorInstances;
    Ref<Tween> m_HideSequence;
    PreviousStage m_PrevStage_Left, m_PrevStage_Right;
};

} // namespace game
