// The button of a skill slot, the horn or the lights. Not built yet: the display has none.
#pragma once

#include "game/Game.h"

namespace game {

class SkillSetting;

class UISkillButtonController : public Component {
public:
    enum class UISkillType { Primary, Secondary, Tertiary, Horn, Lights }; // begins like SkillSlot

    // Written by the route guidance.
    static inline std::optional<Vec3> GpsDirectionTargetOverride;
    static inline bool GpsOutOfRange = false, GpsNearRangeLimit = false;

    UISkillType m_SkillType = UISkillType::Primary;
    Ref<SkillSetting> CurrentSkillSetting; // that it shows
};

} // namespace game
