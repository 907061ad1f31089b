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

enum class SkillSlot { Primary, Secondary, Tertiary };
DESCRIBE_ENUM(SkillSlot, Primary, Secondary, Tertiary)

} // namespace game
