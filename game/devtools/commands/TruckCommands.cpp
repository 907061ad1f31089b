// Console commands for the truck's parts and place.
#include "engine/console/Console.h"
#include "engine/scene/SplineContainer.h"
#include "engine/scene/World.h"
#include "game/truck/CarTeleporter.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPartsDatabase.h"

namespace game {

namespace {

// Throws instead of giving null, so the commands can use the result at once.
PlayerCar& Truck() {
    if (!PlayerCar::ActiveInstance())
        throw CommandError("there is no truck in this scene");
    return *PlayerCar::ActiveInstance();
}

CarPart& FindPart(const std::string& name) {
    CarPart* part = CarPartsDatabase::GetCarPart(name);
    if (!part)
        throw CommandError(Format("there is no part \"{}\"", name));
    return *part;
}

// The numbers count from 1 but the enum from 0, so "2" is the slot whose value is 1. Names match
// in upper or lower case.
SkillSlot ParseSlot(const std::string& word) {
    for (const SkillSlot slot : k_SkillSlots)
        if (EqualsIgnoringCase(word, ToText(slot)) || word == std::to_string(int(slot) + 1))
            return slot;
    throw CommandError(Format("\"{}\" is no slot: Primary, Secondary and Tertiary are, or 1 to 3", word));
}

// Horns and lights are skills too but have places of their own, so the slot matters only for the
// other skills. A part without a SkillSetting is stored under its category.
void Store(PlayerSetup& setup, const CarPart& part, SkillSlot slot) {
    const Ref<SkillSetting> skill = CarPart::SettingOf<SkillSetting>(&part);
    if (!skill)
        setup.MutateStoredData([&](PlayerData& data) { data.UpdatePart(part.Category(), part.Name()); });
    else if (skill->GrantedSkill == SkillType::Horn)
        setup.ApplyHorn(part.Name());
    else if (skill->GrantedSkill == SkillType::Lights)
        setup.ApplyDefaultLights(part.Name());
    else
        setup.ApplySkill(slot, part.Name());
}

CONSOLE_COMMAND("Fit", "NAME [SLOT]", "Buys the part unless it is owned, and fits it; a skill into slot 1, 2 or 3.") {
    PlayerSetup& setup = *Truck().Setup();
    const CarPart& part = FindPart(line.Text(0));
    const SkillSlot slot = line.Count() > 1 ? ParseSlot(line.Text(1)) : SkillSlot::Primary;
    // Both words have been read by now, so a misspelt part or slot throws before any money is
    // spent. An owned part skips the purchase.
    if (!part.IsBought() && !setup.TryBuyCarPart(part))
        throw CommandError(Format("{} costs {} coins and {} scrap; the wallet holds {} and {}", part.Name(),
                                  part.Price(), part.ScrapPrice(), setup.MoneyValue(), setup.ScrapValue()));
    Store(setup, part, slot);
    // Comes after Store, so that the new choice is there when the configuration is loaded.
    setup.LoadConfiguration("Console");
}

CONSOLE_COMMAND("Unfit", "NAME", "Takes a skill out of its slot.") {
    PlayerSetup& setup = *Truck().Setup();
    setup.UninstallSkill(&FindPart(line.Text(0)));
    setup.LoadConfiguration("Console");
}

CONSOLE_COMMAND("Place", "ROAD Z [back|SIDE]",
                "Sets the truck down on a road or course at that z, perhaps facing back, or that far to its right.") {
    const Ref<Object> object = World::FindObject("Land/" + line.Text(0));
    const Ref<SplineContainer> road = object ? object->Get<SplineContainer>() : nullptr;
    if (!road)
        throw CommandError(Format("there is no road \"{}\"", line.Text(0)));
    // The third word is either "back" or a number, so a truck that faces back is set down without
    // a sideways offset.
    const bool facesBack = line.Count() > 2 && EqualsIgnoringCase(line.Text(2), "back");
    const float side = line.Count() > 2 && !facesBack ? float(line.Number(2)) : 0;

    // Roads run along z, so halving finds the place.
    float low = 0, high = 1;
    // Needs z to grow along the road. On an even road from z 0 to 1000, z 250 sets high to 0.5,
    // then to 0.25, and low closes in from below. A z before the road leads to its start, one
    // beyond it to its end.
    for (int i = 0; i < 24; ++i) {
        const float middle = (low + high) / 2;
        (road->Point(middle).z < line.Number(1) ? low : high) = middle;
    }
    const Quat heading = LookRotation(road->Tangent(low) * (facesBack ? -1.0f : 1.0f));
    // The offset goes along the heading's own right, so a negative side lies to the left.
    CarTeleporter::TeleportToWithOffset(Truck(), road->Point(low) + heading * k_Right * side, heading, false);
}

} // namespace

} // namespace game
