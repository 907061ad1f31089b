// What one point of interest offers now: at most one meaning of each kind, and its services once they are revealed.
#pragma once

#include "game/progression/points/POIMeaning.h"

namespace game {

class POIState {
    DESCRIBED(POIState)
    // Shared, since whoever takes an offer still needs it after the refresh that withdraws it.
    template <class Meaning>
    using Offer = std::shared_ptr<const Meaning>;

    explicit POIState(const POI& config) : m_Config(&config) {}

    const POI& Config() const { return *m_Config; }
    Offer<MissionStepPOI> MissionStep() const { return m_MissionStep; }
    Offer<DialogPOI> Dialog() const { return m_Dialog; }
    Offer<LoreDialogPOI> LoreDialog() const { return m_LoreDialog; }
    bool ExtrasRevealed() const { return m_ExtrasRevealed; }
    std::span<const POIExtras> Extras() const;
    bool HasExtras(POIExtras extras) const { return m_ExtrasRevealed && m_Config->HasExtras(extras); }
    bool IsImportant() const { return m_MissionStep || m_Dialog; }
    bool HasAnyMeaning() const { return IsImportant() || m_LoreDialog || !Extras().empty(); }

    // Both tell whether something changed.
    bool UpdateMeanings(Offer<MissionStepPOI> newMissionStep, Offer<DialogPOI> newDialog,
                        Offer<LoreDialogPOI> newLoreDialog);
    bool UpdateExtrasRevealed(bool revealed) { return std::exchange(m_ExtrasRevealed, revealed) != revealed; }

private:
    const POI* m_Config;
    Offer<MissionStepPOI> m_MissionStep;
    Offer<DialogPOI> m_Dialog;
    Offer<LoreDialogPOI> m_LoreDialog;
    bool m_ExtrasRevealed = true;
};

} // namespace game
