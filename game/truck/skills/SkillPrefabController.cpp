/*
 * Describes the four events through which a part's model is told about its skill.
 */
#include "game/truck/skills/SkillPrefabController.h"

namespace game {

DESCRIBE(SkillPrefabController) {
    BASE(Component);
    FIELD(OnSkillUsed);
    FIELD(OnSkillEffectStarted);
    FIELD(OnSkillEffectFinished);
    FIELD(OnSkillEffectRestored);
}

} // namespace game
