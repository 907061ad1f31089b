// The gameplay constants that designers tune and several subsystems read.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace game::Core {

// Gives static access to tunable values held by one component. Each getter goes through
// Instance(), which uses the stored reference, or else has GetInstance search the world and,
// failing that, create an object. So callers need no null check, but a mere read can add an object
// to the world. The values below are what such a created object answers with.
class GameplaySetup : public Component {
    DESCRIBED(GameplaySetup)

    static bool KillPlayerAfterPackageLost() { return Instance().m_KillPlayerAfterPackageLost; }
    static float KillPlayerDelay() { return Instance().m_KillPlayerDelay; }
    static float MaxAllowedVehicleVelocityToGameplayInteraction() {
        return Instance().m_MaxAllowedVehicleVelocityToGameplayInteraction;
    }
    static int CurrencyStartingCoins() { return Instance().m_CurrencyStartingCoins; }
    static int CurrencyStartingScrap() { return Instance().m_CurrencyStartingScrap; }
    // The reference points into the component, so copy the text if it must outlive that object.
    static const std::string& ScrapMachineUnlockMissionId() { return Instance().m_ScrapMachineUnlockMissionId; }
    static float HideWindowDelay() { return Instance().m_HideWindowDelay; }
    static Color GreyActorColor() { return Instance().m_GreyActorColor; }

    // Makes one with the initial values if no scene has brought one.
    static GameplaySetup& Instance() { return s_Instance ? *s_Instance : GetInstance(); }
    // Forgets the reference without destroying the component; the next getter searches the world
    // again and can find the same one.
    static void ResetStatics() { s_Instance = nullptr; }

    void OnCreate() override;

private:
    static GameplaySetup& GetInstance();

    bool m_KillPlayerAfterPackageLost = false;
    float m_KillPlayerDelay = 0.6f;                                // s
    float m_MaxAllowedVehicleVelocityToGameplayInteraction = 4.5f; // m/s
    int m_CurrencyStartingCoins = 0;
    int m_CurrencyStartingScrap = 0;
    std::string m_ScrapMachineUnlockMissionId = "MISSION_02-003";
    float m_HideWindowDelay = 0.3f; // s
    Color m_GreyActorColor{1, 0, 1, 1};
    bool m_PreventDestructionOnLoad = true;

    static inline Ref<GameplaySetup> s_Instance;
};

} // namespace game::Core
