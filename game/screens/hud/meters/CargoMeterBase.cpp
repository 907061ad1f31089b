/*
 * Polls the active mission in each late frame. Without one the meter is made transparent and lets
 * the pointer through, but it is not switched off, so it can go on polling. The texts and the
 * animator's flag are written only when the values kept from the last time differ, while the
 * damage gauge is set each time.
 */
#include "game/screens/hud/meters/CargoMeterBase.h"

#include "engine/animation/Animator.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Text.h"
#include "game/cargo/CargoController.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"

namespace game {

DESCRIBE(CargoMeterBase) {
    BASE(Component);
    FIELD(m_CurrentPackagesText);
    FIELD(m_TotalPackagesText);
    FIELD(m_Damage);
    FIELD(m_CanvasGroup);
    FIELD(m_Animator);
    STATE(m_IsMissing);
    STATE(m_LastCurrentPackages);
}

static int CountOnBed(const std::string& missionId) {
    const Ref<CargoController> cargo = CargoController::PlayerCargo();
    // Packages from another mission may lie on the same bed and are not counted.
    const auto counts = [&](Ref<PackageIdentifier> it) { return it && it->InsideTrunk() && it->Source() == missionId; };
    return cargo ? int(std::ranges::count_if(cargo->CurrentPackages, counts)) : 0;
}

float CargoMeterBase::DamageShare(int cargoPercent, int requiredPercent) {
    const int damage = 100 - cargoPercent, allowed = 100 - requiredPercent;
    // A mission that requires 60 allows 40 points of damage, so a load at 90 gives 10 / 40 = 0.25.
    // One that requires 100 allows none: any damage gives 1 without a division by 0.
    return allowed > 0 ? Clamp01(float(damage) / float(allowed)) : damage > 0 ? 1 : 0;
}

void CargoMeterBase::OnLateFrame() {
    const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic();
    const Ref<MissionKeeper> mission = logic ? logic->ActiveMission() : nullptr;
    m_CanvasGroup->alpha = mission ? 1 : 0;
    m_CanvasGroup->blocksPointer = bool(mission);
    const bool isMissing = mission && GeneralCargoController::HasDroppedPackageFromSource(mission->Config()->MissionId);
    // Stands before the return, so that losing the mission clears the flag too.
    if (std::exchange(m_IsMissing, isMissing) != isMissing && m_Animator)
        m_Animator->SetBool("IsMissing", isMissing);
    if (!mission)
        return;
    ShowCount(*mission);
    ShowTotal(*mission);
    m_Damage.Show(DamageShare(mission->Log().CurrentCargoPercent(), mission->Config()->RequireCargoPercent));
}

void CargoMeterBase::ShowTotal(const MissionKeeper& mission) {
    if (m_CachedMissionConfig == mission.Config() && m_CachedCompletedStepsBitmask == mission.CompletedStepsBitmask())
        return;
    m_CachedMissionConfig = mission.Config();
    m_CachedCompletedStepsBitmask = mission.CompletedStepsBitmask();
    if (m_TotalPackagesText)
        m_TotalPackagesText->text = std::to_string(mission.GetExpectedPackagesCount());
}

void CargoMeterBase::ShowCount(const MissionKeeper& mission) {
    const int count = CountOnBed(mission.Config()->MissionId);
    // The stored count starts at -1, so even a first count of 0 is written.
    if (std::exchange(m_LastCurrentPackages, count) != count && m_CurrentPackagesText)
        m_CurrentPackagesText->text = std::to_string(count);
}

} // namespace game
