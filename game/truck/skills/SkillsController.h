// Binds the fitted skill parts to the skill components below it, and turns the slots' buttons into uses.
#pragma once

#include "game/truck/loadout/SkillsSetup.h"

#include <map>

namespace game {

class BaseSkill;
class PlayerSetup;
struct CarSettingsSetup;

class SkillsController : public Component {
    DESCRIBED(SkillsController)

    void OnCreate() override;
    void OnDestroy() override;
    void Validate(Validation& validation) override;

    std::map<SkillType, Ref<BaseSkill>> InstalledSkills;

private:
    // The listeners that publish one skill's events as those of its slot.
    struct Relay {
        Delegate<void()> started, finished, restored;
    };

    void Initialization();
    void GatherInstalledSkills();
    Ref<BaseSkill> Installed(SkillType skillType) const;

    void OnSkillsChanged(const CarSettingsSetup& carSettings);
    void ResetSharedValues() const;
    void BindRelays();
    void RemoveRelays();

    void OnSkillInputDetected(SkillSlot skillSlot, bool isSkillActive);
    void OnSkillActivated(SkillType skillType, bool isActivated);

    bool m_DisableSkills = false; // on the copies of the truck

    Ref<PlayerSetup> m_Setup;
    SkillsSetup m_Skills;
    std::array<Ref<BaseSkill>, k_SkillSlots.size()> m_ActiveSkills;
    std::array<std::optional<Relay>, k_SkillSlots.size()> m_Relays;
};

} // namespace game
