// A point of interest in a scene: it ties a place to the story's record of it, and the truck can be put down there.
// Not built yet: it has no prompt, so its offer is taken through the console.
#pragma once

#include "game/progression/content/SceneConfig.h"
#include "game/session/points/IPOI.h"

namespace game {

class POIState;

class OnScenePOI : public Component, public IPOI {
    DESCRIBED(OnScenePOI)

    const std::string& ID() const override { return m_POI.POI; }
    Ref<Object> SpawnPoint() const override { return m_SpawnPoint; }
    POIType PointType() const override { return POIType::Default; }
    const POIReference& POI() const { return m_POI; }
    Ref<Object> DroppedCargoZone() const { return m_DroppedCargoZone; }
    static inline bool IsFastTravelInProgress = false;
    void SaveHere();                // makes it the checkpoint; the triggers of checkpoints are wired to it
    void PlayFastTravelArrival() {} // Not built yet: nobody travels fast

    // A restart or replay names the point that it travels to; that holds only if the scene it was bound to loads next.
    static void SetTeleportTargetPOI(std::string poiName);
    static void BindPendingTeleportTargetToScene(std::string sceneName);
    static void PromotePendingTeleportTarget(const std::string& sceneName);
    static void ResetStatics();

    void OnCreate() override;
    void Validate(Validation& validation) override;

private:
    POIReference m_POI;
    Ref<Object> m_SpawnPoint;
    Ref<Object> m_DroppedCargoZone;

    std::shared_ptr<POIState> m_PoiState;
    static inline std::string s_TeleportTargetPOI;
    static inline std::string s_PendingTeleportTargetPOI;
    static inline std::string s_PendingTeleportTargetScene;
};

} // namespace game
