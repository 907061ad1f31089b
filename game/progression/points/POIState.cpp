/*
 * Takes in what a refresh found for a point and reports whether its offers changed. An offer that
 * is the same in logic keeps its old object, so whoever holds it isn't disturbed.
 */
#include "game/progression/points/POIState.h"

namespace game {

DESCRIBE(POIState) {
    STATE(m_Config);
    OPERATION(MissionStep);
    OPERATION(Dialog);
    OPERATION(LoreDialog);
    OPERATION(ExtrasRevealed);
    OPERATION(HasAnyMeaning);
}

namespace {

template <class Meaning>
bool Replace(POIState::Offer<Meaning>& shown, POIState::Offer<Meaning> candidate) {
    // With one side missing, the pointers are equal only if both are null.
    const bool isSame = shown && candidate ? shown->IsSameInLogicAs(*candidate) : shown == candidate;
    if (!isSame)
        shown = std::move(candidate);
    return !isSame;
}

} // namespace

std::span<const POIExtras> POIState::Extras() const {
    return m_ExtrasRevealed ? m_Config->Extras : std::span<const POIExtras>();
}

bool POIState::UpdateMeanings(Offer<MissionStepPOI> newMissionStep, Offer<DialogPOI> newDialog,
                              Offer<LoreDialogPOI> newLoreDialog) {
    // All three are replaced before the results are joined; calling them inside the || would skip
    // the rest after the first change.
    const bool stepChanged = Replace(m_MissionStep, std::move(newMissionStep));
    const bool dialogChanged = Replace(m_Dialog, std::move(newDialog));
    const bool loreChanged = Replace(m_LoreDialog, std::move(newLoreDialog));
    return stepChanged || dialogChanged || loreChanged;
}

} // namespace game
