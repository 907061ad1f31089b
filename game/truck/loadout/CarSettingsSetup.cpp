/*
 * Maps part categories to the typed slots of a truck's configuration, for reading and for fitting.
 * GetPart and SetPart must agree on the pairs, whose names differ in places: Steering is Turning,
 * Suspension is Handling, CarBody is Weight. GetBaseCarSettings hands the slots on as one list,
 * from which the driving parameters are computed.
 */
#include "game/truck/loadout/CarSettingsSetup.h"

namespace game {

DESCRIBE(CarSettingsSetup) {
    FIELD(Engine);
    FIELD(Brakes);
    FIELD(Handling);
    FIELD(Weight);
    FIELD(Tires);
    FIELD(Turning);
    FIELD(BodyColor);
    FIELD(CargoSpace);
    FIELD(SkillsSetup);
}

Ref<BaseCarSettings> CarSettingsSetup::GetPart(CarPartType category) const {
    switch (category) {
    case CarPartType::Engine:
        return Engine;
    case CarPartType::Steering:
        return Turning;
    case CarPartType::Suspension:
        return Handling;
    case CarPartType::Wheels:
        return Tires;
    case CarPartType::Brakes:
        return Brakes;
    case CarPartType::CarBody:
        return Weight;
    case CarPartType::BodyColor:
        return BodyColor;
    case CarPartType::CargoSpace:
        return CargoSpace;
    default:
        return nullptr;
    }
}

void CarSettingsSetup::SetPart(CarPartType category, Ref<ScriptableCarObject> part) {
    switch (category) {
    case CarPartType::Engine:
        Engine = part.As<EngineSettings>();
        break;
    case CarPartType::Steering:
        Turning = part.As<TurningSettings>();
        break;
    case CarPartType::Suspension:
        Handling = part.As<HandlingSettings>();
        break;
    case CarPartType::Wheels:
        Tires = part.As<TireSettings>();
        break;
    case CarPartType::Brakes:
        Brakes = part.As<BrakeSettings>();
        break;
    case CarPartType::CarBody:
        Weight = part.As<WeightSettings>();
        break;
    case CarPartType::BodyColor:
        BodyColor = part.As<BodyColorSettings>();
        break;
    case CarPartType::CargoSpace:
        CargoSpace = part.As<CargoSpaceSettings>();
        break;
    // An unknown category changes nothing, unlike a part of the wrong kind.
    default:
        break;
    }
}

std::array<Ref<BaseCarSettings>, 8> CarSettingsSetup::GetBaseCarSettings() const {
    // Empty slots stay in the list as empty entries, because the overall level counts them. A new
    // category must be added here too, or its part has no effect on the driving.
    return {Engine, Brakes, Handling, Weight, Tires, Turning, CargoSpace, BodyColor};
}

void CarSettingsSetup::ApplySkill(SkillSlot skillSlot, Ref<SkillSetting> skillPart) {
    // Clears the old slot before filling the new one. The other way round, the skill just set
    // would be found by its name and removed again. Moving a skill from the second slot to the
    // first thus leaves the second empty.
    for (const SkillSlot slot : k_SkillSlots)
        if (skillPart && PartName(GetSkill(slot)) == skillPart->Name())
            SkillsSetup.SetSkill(slot, nullptr);
    SkillsSetup.SetSkill(skillSlot, skillPart);
}

} // namespace game
