/*
 * Collects startup actions by layer and runs them in a fixed order when Init is called. Register
 * queues an action until its layer begins and runs it at once after that, so late callers aren't
 * lost.
 */
#include "game/foundation/startup/GameInitializer.h"

#include "engine/physics/Physics.h"

namespace game::Core {

DESCRIBE(GameInitializer) {
    BASE(Component);
    STATE(m_IsInitialized);
}

namespace {

// This order decides, not the values of the enumerators. A layer missing here would leave its
// queued actions unrun.
constexpr InitLayer k_RunOrder[] = {
    InitLayer::PlatformSetup,
    InitLayer::GameSetup,
    InitLayer::POIPreregistration,
    InitLayer::Input,
    InitLayer::Skills,
    InitLayer::UI,
    InitLayer::PlayerCar,
    InitLayer::GeneralCargo,
    InitLayer::CargoController,
    InitLayer::DroppedPackages,
    InitLayer::Garage,
    InitLayer::PackingView,
    InitLayer::ProgressionLogicPerScene,
    InitLayer::MapPoints,
    InitLayer::Missions,
    InitLayer::GameProgress,
    InitLayer::LateUI,
    InitLayer::LateInit,
};

constexpr uint32_t BitOf(InitLayer layer) {
    // The mask has 32 bits, so a layer's value must stay below 32.
    return 1u << int(layer);
}

} // namespace

void GameInitializer::OnCreate() {
    m_Instance = this;
    Physics::SetMode(PhysicsMode::Scripted);
}

void GameInitializer::Register(InitLayer initLayer, InitLayerAction initialization) {
    // The action is dropped, not kept, so OnCreate must have run before anyone registers.
    if (!m_Instance)
        return;
    // During the first Init, an Input action that registers for Skills is queued and still runs in
    // this pass; one that registers for Input runs immediately.
    const bool hasBegun = m_Instance->m_IsInitialized || m_Instance->m_InitializedLayersMask & BitOf(initLayer);
    if (!hasBegun)
        m_Instance->m_InitLayers[initLayer].push_back(std::move(initialization));
    else if (initialization)
        InvokeSafely(initLayer, initialization);
}

void GameInitializer::Init() {
    GameInitializer* initializer = m_Instance.Get();
    if (!initializer)
        return;
    initializer->m_InitializedLayersMask = 0;
    for (InitLayer layer : k_RunOrder)
        initializer->ExecuteLayer(layer);
    initializer->m_IsInitialized = true;
}

void GameInitializer::ExecuteLayer(InitLayer layer) {
    m_InitializedLayersMask |= BitOf(layer); // first, so that this layer's list can't grow while it runs
    for (const InitLayerAction& action : m_InitLayers[layer])
        InvokeSafely(layer, action);
}

void GameInitializer::InvokeSafely(InitLayer layer, const InitLayerAction& action) {
    try {
        action();
    } catch (const std::exception& error) {
        Log::Error("Error during initialization of layer {0}, continuing with the remaining steps.", layer);
        Log::Error(error.what());
    }
}

} // namespace game::Core
