// Sets a scene up in layers: components register actions while they are created, and the launcher then runs them.
#pragma once

#include "game/Game.h"

#include <map>

namespace game::Core {

// The values are bit indices; the order in which the layers run is GameInitializer's own list.
enum class InitLayer {
    GameSetup = 0,
    POIPreregistration = 1,
    PlayerCar = 2,
    UI = 3,
    Input = 4,
    Garage = 5,
    Skills = 6,
    PackingView = 7,
    LateUI = 8,
    Missions = 9,
    GameProgress = 10,
    MapPoints = 11,
    LateInit = 12,
    DroppedPackages = 13,
    GeneralCargo = 14,
    CargoController = 15,
    ProgressionLogicPerScene = 16,
    PlatformSetup = 17,
};
DESCRIBE_ENUM(InitLayer, GameSetup, POIPreregistration, PlayerCar, UI, Input, Garage, Skills, PackingView, LateUI,
              Missions, GameProgress, MapPoints, LateInit, DroppedPackages, GeneralCargo, CargoController,
              ProgressionLogicPerScene, PlatformSetup)

class GameInitializer : public Component {
    DESCRIBED(GameInitializer)

    using InitLayerAction = Delegate<void()>; // {this, &Class::Initialization}, or a closure

    // Runs the action at once if its layer has already begun. Without an initialiser in the scene it is lost.
    static void Register(InitLayer initLayer, InitLayerAction initialization);
    static void Init();

    int ExecutionOrder() const override { return -30000; }
    void OnCreate() override;

private:
    void ExecuteLayer(InitLayer layer);
    static void InvokeSafely(InitLayer layer, const InitLayerAction& action);

    static inline Ref<GameInitializer> m_Instance;
    bool m_IsInitialized = false;
    uint32_t m_InitializedLayersMask = 0;
    std::map<InitLayer, std::vector<InitLayerAction>> m_InitLayers;
};

} // namespace game::Core
