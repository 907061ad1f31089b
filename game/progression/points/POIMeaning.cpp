/*
 * Orders the things that points could offer, and tells whether two of them are the same offer.
 * Sameness needs the same kind and the same content.
 */
#include "game/progression/points/POIMeaning.h"

#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"

namespace game {

DESCRIBE(MissionStepPOI) {
    STATE(Mission);
    STATE(Step);
    OPERATION(IsLastIncompleteMissionStep);
}

DESCRIBE(DialogPOI) {
    STATE(Dialog);
}

DESCRIBE(LoreDialogPOI) {
    STATE(LoreDialog);
}

std::strong_ordering POIMeaning::CompareTo(const POIMeaning& other) const {
    if (const auto byPoint = TargetPOI() <=> other.TargetPOI(); byPoint != 0)
        return byPoint;
    // The priorities are swapped to put the higher first. A mission step of 100002 against a
    // dialog of 80000 compares 80000 with 100002, which is less, so the step comes first.
    return std::pair(other.Priority(), Order()) <=> std::pair(Priority(), other.Order());
}

bool MissionStepPOI::IsSameInLogicAs(const POIMeaning& other) const {
    const auto* step = dynamic_cast<const MissionStepPOI*>(&other);
    // ExtraPriority and MissionIndex are left out, so a change in rank alone doesn't make it
    // another offer.
    return step && step->Mission == Mission && step->Step == Step;
}

bool MissionStepPOI::IsLastIncompleteMissionStep() const {
    const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic();
    // Without the logic or a keeper for the mission, the answer is no.
    Ref<MissionKeeper> keeper = logic ? logic->GetMission(Mission->MissionId) : nullptr;
    return keeper && keeper->StepWillCompleteMission(Step);
}

bool DialogPOI::IsSameInLogicAs(const POIMeaning& other) const {
    const auto* dialog = dynamic_cast<const DialogPOI*>(&other);
    return dialog && dialog->Dialog == Dialog;
}

bool LoreDialogPOI::IsSameInLogicAs(const POIMeaning& other) const {
    const auto* lore = dynamic_cast<const LoreDialogPOI*>(&other);
    return lore && lore->LoreDialog == LoreDialog;
}

} // namespace game
