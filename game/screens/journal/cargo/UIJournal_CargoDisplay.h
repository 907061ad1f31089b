// The journal's grid of packages, with a line on their volume and one on their damage.
#pragma once

#include "game/screens/journal/cargo/UIJournal_CargoElement.h"

namespace game {

class MissionKeeper;
class TranslatedText;

class UIJournal_CargoDisplay final : public Component {
    DESCRIBED(UIJournal_CargoDisplay)

    // A mission's packages: as they are now if it has begun, else as it hands them out.
    void GenerateCargo(const std::string& missionId, bool arePackagesInstantiated, bool isCommission);
    // As they were delivered.
    void GenerateCargo(const MissionKeeper& missionKeeper);
    // What is on the truck, and an empty slot for each free cell.
    void GenerateCurrentCargo();

private:
    using Packages = std::vector<UIJournal_CargoElement::Package>;

    void GenerateRunningMission(const MissionKeeper& keeper);
    void GenerateOtherMission(const MissionKeeper& keeper, bool isCommission);
    int Fill(const Packages& packages); // returns their volume, in cells
    void ShowDamage(int percentLeft, const MissionKeeper& keeper);

    Ref<Object> m_Slots; // the parent of the slots, whose number bounds what is shown
    Ref<TranslatedText> m_CargoVolumeText, m_CargoAllowedDamageText;
    std::string m_AllowedDamageKey = "UI_JOURNAL_ALLOWED_DAMAGE";
    std::string m_DamageKey = "UI_JOURNAL_DAMAGE";
    std::string m_VolumeKey = "UI_JOURNAL_VOLUME";
};

} // namespace game
