// A truck's configuration: the part fitted in each category, if any, and its skills.
#pragma once

#include "game/truck/loadout/CarParametersSetup.h"
#include "game/truck/loadout/SkillsSetup.h"
#include "game/truck/parts/BodyColorSettings.h"
#include "game/truck/parts/CargoSpaceSettings.h"
#include "game/truck/parts/TireSettings.h"

namespace game {

struct CarSettingsSetup {
    DESCRIBED(CarSettingsSetup)

    Ref<BaseCarSettings> GetPart(CarPartType category) const;
    // A part of another kind empties the slot.
    void SetPart(CarPartType category, Ref<ScriptableCarObject> part);
    std::array<Ref<BaseCarSettings>, 8> GetBaseCarSettings() const;
    CarParametersSetup GetParameters() const { return CarParametersSetup(GetBaseCarSettings()); }

    Ref<SkillSetting> GetSkill(SkillSlot skillSlot) const { return SkillsSetup.GetSkill(skillSlot); }
    // Takes the skill out of the slot that it was in.
    void ApplySkill(SkillSlot skillSlot, Ref<SkillSetting> skillPart);
    void ApplyHorn(Ref<SkillSetting> skillPart) { SkillsSetup.SetHorn(skillPart); }
    void ApplyLights(Ref<SkillSetting> skillPart) { SkillsSetup.SetLights(skillPart); }
    void ApplyValues(const CarSettingsSetup& configuration) { *this = configuration; }

    Ref<EngineSettings> Engine;
    Ref<BrakeSettings> Brakes;
    Ref<HandlingSettings> Handling;
    Ref<WeightSettings> Weight;
    Ref<TireSettings> Tires;
    Ref<TurningSettings> Turning;
    Ref<BodyColorSettings> BodyColor;
    Ref<CargoSpaceSettings> CargoSpace;
    game::SkillsSetup SkillsSetup;
};

} // namespace game
