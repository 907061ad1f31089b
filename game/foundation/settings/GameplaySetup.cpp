/*
 * Keeps one settings component current: GetInstance looks one up or creates it, and OnCreate lets
 * the first to arrive claim the shared reference.
 */
#include "game/foundation/settings/GameplaySetup.h"

#include "engine/scene/World.h"

namespace game::Core {

DESCRIBE(GameplaySetup) {
    BASE(Component);
    FIELD(m_KillPlayerAfterPackageLost);
    FIELD(m_KillPlayerDelay);
    FIELD(m_MaxAllowedVehicleVelocityToGameplayInteraction);
    FIELD(m_CurrencyStartingCoins);
    FIELD(m_CurrencyStartingScrap);
    FIELD(m_ScrapMachineUnlockMissionId);
    FIELD(m_HideWindowDelay);
    FIELD(m_GreyActorColor);
    FIELD(m_PreventDestructionOnLoad);
}

GameplaySetup& GameplaySetup::GetInstance() {
    s_Instance = World::FindFirst<GameplaySetup>();
    if (!s_Instance)
        s_Instance = Object::Create("GameplaySetup")->Add<GameplaySetup>();
    return *s_Instance;
}

void GameplaySetup::OnCreate() {
    // A later duplicate destroys its whole object, not just this component, and leaves before it
    // can replace the reference or be kept across scenes.
    if (s_Instance && s_Instance != this) {
        GetObject().Destroy();
        return;
    }
    s_Instance = this;
    if (m_PreventDestructionOnLoad)
        GetObject().KeepAcrossScenes();
}

} // namespace game::Core
