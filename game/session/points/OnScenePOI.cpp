#include "game/session/points/OnScenePOI.h"

#include "engine/scene/Validation.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"

namespace game {

DESCRIBE(OnScenePOI) {
    BASE(Component);
    FIELD(m_POI);
    FIELD(m_SpawnPoint);
    STATE(m_PoiState);
    STATE(s_TeleportTargetPOI);
    OPERATION(SaveHere);
}

STARTUP_HOOK(Registration, OnScenePOI::ResetStatics);

void OnScenePOI::OnCreate() {
    const auto registerWithSave = [this] { GameProgressController::RegisterPOI(this); };
    const auto registerWithStory = [this] {
        m_PoiState = ContentManager::ProgressionLogic()->RegisterScenePOI(ID(), {});
    };
    Core::GameInitializer::Register(Core::InitLayer::POIPreregistration, {this, registerWithSave});
    Core::GameInitializer::Register(Core::InitLayer::MapPoints, {this, registerWithStory});
}

void OnScenePOI::Validate(Validation& validation) {
    if (std::ranges::count(m_POI.GetTargetPOIs(), ID()) == 0)
        validation.Error("the scene's configuration has no point \"{}\"", ID());
    if (!m_SpawnPoint)
        validation.Error("the point \"{}\" has no spawn point", ID());
}

void OnScenePOI::SaveHere() {
    if (!QuorinSceneManager::IsWorldInteractionBlocked())
        GameProgressController::SaveGame(QuorinSceneManager::CurrentScene(), ID());
}

void OnScenePOI::SetTeleportTargetPOI(std::string poiName) {
    s_PendingTeleportTargetPOI = std::move(poiName);
    s_PendingTeleportTargetScene.clear();
}

void OnScenePOI::BindPendingTeleportTargetToScene(std::string sceneName) {
    s_PendingTeleportTargetScene = std::move(sceneName);
}

void OnScenePOI::PromotePendingTeleportTarget(const std::string& sceneName) {
    s_TeleportTargetPOI = sceneName == s_PendingTeleportTargetScene ? s_PendingTeleportTargetPOI : "";
    SetTeleportTargetPOI("");
}

void OnScenePOI::ResetStatics() {
    s_TeleportTargetPOI.clear();
    SetTeleportTargetPOI("");
}

} // namespace game
