// What both cargo meters show of the running mission: how many of its packages are on the bed, whether one lies on the
// road, and how much of the damage that the mission allows they have taken.
#pragma once

#include "game/screens/hud/meters/Gauge.h"

namespace engine {
class Animator;
class OpacityGroup;
class Text;
} // namespace engine

namespace game {

class MissionConfig;
class MissionKeeper;

class CargoMeterBase : public Component {
    DESCRIBED(CargoMeterBase)

    // 0 for a whole load, 1 once its condition has fallen to what the mission requires.
    static float DamageShare(int cargoPercent, int requiredPercent);

protected:
    Gauge m_Damage;

private:
    void OnEnable() override { m_IsMissing = false; } // as the animator has forgotten
    void OnLateFrame() override;
    void ShowTotal(const MissionKeeper& mission);
    void ShowCount(const MissionKeeper& mission);

    Ref<Text> m_CurrentPackagesText, m_TotalPackagesText;
    Ref<OpacityGroup> m_CanvasGroup;
    Ref<Animator> m_Animator;

    bool m_IsMissing = false;
    Ref<MissionConfig> m_CachedMissionConfig;
    int m_CachedCompletedStepsBitmask = -1;
    int m_LastCurrentPackages = -1;
};

} // namespace game
