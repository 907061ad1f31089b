// The kinds of skill, and the three slots that the player fires them from.
#pragma once

#include "game/Game.h"

namespace game {

enum class SkillType {
    None,
    Boost,
    StickyCargo,
    Winch,
    Ram,
    Horn,
    Detector,
    Lights,
    UVLights,
    Radio,
    Snorkel,
    Pilot,
    HornModded,
    StickyTires,
    DizzyBoss,
    SlowerBoss,
    RatioBoss,
};
DESCRIBE_ENUM(SkillType, None, Boost, StickyCargo, Winch, Ram, Horn, Detector, Lights, UVLights, Radio, Snorkel, Pilot,
              HornModded, StickyTires, DizzyBoss, SlowerBoss, RatioBoss)

// What sets the kinds apart: a row each, in the order above.
struct SkillTraits {
    SkillType type;
    bool isActive = false;     // fired by a button; the others work while they are fitted
    bool isPredefined = false; // has a button of its own, and sits in no slot
    bool isToggle = false;
    bool isMeshBased = false; // shown by meshes on the truck
    int meshPriority = 0;     // of two that share a place there, the higher one is shown
};
inline constexpr SkillTraits k_SkillTraits[] = {
    {.type = SkillType::None},
    {.type = SkillType::Boost, .isActive = true},
    {.type = SkillType::StickyCargo, .isActive = true},
    {.type = SkillType::Winch, .isActive = true},
    {.type = SkillType::Ram, .isMeshBased = true, .meshPriority = 40},
    {.type = SkillType::Horn, .isActive = true, .isPredefined = true},
    {.type = SkillType::Detector, .isMeshBased = true, .meshPriority = 20},
    {.type = SkillType::Lights, .isActive = true, .isPredefined = true, .isToggle = true, .isMeshBased = true},
    {.type = SkillType::UVLights, .isMeshBased = true, .meshPriority = 10},
    {.type = SkillType::Radio},
    {.type = SkillType::Snorkel},
    {.type = SkillType::Pilot},
    {.type = SkillType::HornModded, .isActive = true},
    {.type = SkillType::StickyTires, .isActive = true, .isMeshBased = true, .meshPriority = 30},
    {.type = SkillType::DizzyBoss, .isActive = true, .isMeshBased = true, .meshPriority = 50},
    {.type = SkillType::SlowerBoss, .isMeshBased = true, .meshPriority = 60},
    {.type = SkillType::RatioBoss, .isMeshBased = true, .meshPriority = 70},
};

constexpr const SkillTraits& TraitsOf(SkillType type) {
    return k_SkillTraits[size_t(type)];
}
static_assert(std::size(k_SkillTraits) == CountMembers(SkillType()));
static_assert(std::ranges::all_of(k_SkillTraits, [](const SkillTraits& row) { return &row == &TraitsOf(row.type); }));

enum class SkillSlot { Primary, Secondary, Tertiary };
DESCRIBE_ENUM(SkillSlot, Primary, Secondary, Tertiary)

} // namespace game
