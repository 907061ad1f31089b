/*
 * Latches the horn into two flags that the creatures below read in place of listening themselves.
 * The first horn of either size raises OnFirstHorn, once; a big one after a small one just adds
 * its flag.
 */
#include "game/world/creatures/NPCHornReceiver.h"

#include "game/progression/achievements/AchievementManager.h"
#include "game/world/creatures/Earshot.h"
#include "game/world/creatures/NPCController.h"

namespace game {

DESCRIBE(NPCHornReceiver) {
    BASE(Component);
    FIELD(SmallHornActivated);
    FIELD(BigHornActivated);
    FIELD(OnFirstHorn);
}

void NPCHornReceiver::OnCreate() {
    // The first controller found, active or not, decides for the whole herd.
    const Ref<NPCController> first = GetObject().FindInChildren<NPCController>(Search::IncludeInactive);
    m_IsSheepHerd = first && first->Kind == NPCKind::Sheep;
}

void NPCHornReceiver::OnFrame() {
    const HeardHorn heard = BigHornActivated ? HeardHorn::None : HornHeardAt(GetObject());
    if (heard == HeardHorn::None)
        return;
    // Can't clear a flag already set, since nothing is heard once it is.
    BigHornActivated = heard == HeardHorn::Big;
    if (std::exchange(SmallHornActivated, true))
        return;
    if (const Ref<AchievementManager> achievements = AchievementManager::ActiveInstance();
        achievements && m_IsSheepHerd)
        achievements->ReportSheepHerdScattered();
    OnFirstHorn.Raise();
}

} // namespace game
