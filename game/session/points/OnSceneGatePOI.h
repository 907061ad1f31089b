// A gate to another scene: driving into its trigger saves the game and travels; who arrives starts at its spawn point.
#pragma once

#include "game/progression/content/SceneConfig.h"
#include "game/session/points/IPOI.h"

namespace game {

class OnSceneGatePOI final : public Component, public IPOI {
    DESCRIBED(OnSceneGatePOI)

    const std::string& ID() const override;
    Ref<Object> SpawnPoint() const override { return SpawnPointTransform; }
    POIType PointType() const override { return POIType::SceneGate; }

    const SceneGatePOI* GetSceneGatePOI(); // its record in the content; null, with an error, if there is none
    std::string TargetZoneName();          // the translation key of where it leads; empty if unknown

    // Makes that point the checkpoint, saves, and goes there. Through a gate the truck arrives with its engine running.
    static void TeleportToOtherScenePOI(Ref<SceneConfig> targetScene, const std::string& targetPoiId,
                                        bool treatAsSceneGate, bool keepFastTravelRun);

    void OnCreate() override;
    void Validate(Validation& validation) override;

    std::string SceneGateId; // none: its place's name
    Ref<Object> SpawnPointTransform;

private:
    void OnGateCollisionEnter(Collider& collider);

    const SceneGatePOI* m_SceneGatePOI = nullptr;
    bool m_CollisionDetected = false; // it fires once a visit
};

} // namespace game
