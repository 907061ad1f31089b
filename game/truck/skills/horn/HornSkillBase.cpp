/*
 * Holds the steps both horns take: finding the truck's horn component, lending it clips and
 * announcing a press. The derived classes watch the button themselves and finish the effect on
 * release, since AnnouncePress only starts it.
 */
#include "game/truck/skills/horn/HornSkillBase.h"

#include "game/progression/achievements/AchievementManager.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(HornSkillBase) {
    BASE(BaseSkill);
    FIELD(m_MinDuration);
    STATE(m_HornIsPressed);
}

HornComponent* HornSkillBase::Horn() {
    SoundManager* sounds = CarSounds();
    return sounds ? &sounds->hornComponent : nullptr;
}

bool HornSkillBase::IsModdedHornFitted() {
    const Ref<PlayerSetup> setup = PlayerCar::ActiveSetup();
    return setup && setup->Configuration.SkillsSetup.SkillExists(SkillType::HornModded);
}

void HornSkillBase::LendClips(Ref<SkillSetting> setting, float baseVolume) {
    HornComponent* horn = Horn();
    if (!horn || !setting || !setting->HornLoop)
        return;
    // Only the loop was checked above; the start and end clips are handed over even when they are
    // null.
    horn->SetHornStartClip(setting->HornStart);
    horn->SetHornLoopClip(setting->HornLoop, setting->CustomClipVolume);
    horn->SetHornEndClip(setting->HornEnd);
    horn->baseVolume = baseVolume;
}

void HornSkillBase::AnnouncePress() {
    // The use is raised before the effect starts, so listeners hear the two in that order.
    InvokeOnSkillUsed();
    if (const Ref<AchievementManager> achievements = AchievementManager::ActiveInstance())
        achievements->ReportHornUsed();
    InvokeOnSkillEffectStarted();
}

} // namespace game
