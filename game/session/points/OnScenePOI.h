// A point of interest in a scene. It ties a place to the story's record of it, shows the prompt while the truck is in
// its trigger, and hands what it offers to its chain. The truck can be put down there.
//
// A fast-travel stop also carries the truck away and in on its vehicle: see OnScenePOIFastTravel.cpp.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/progression/content/SceneConfig.h"
#include "game/session/points/IPOI.h"
#include "game/ui/Turn.h"

namespace engine {
class Animator;
class RigidBody;
} // namespace engine

namespace game {

class DialogConfig;
class POIState;
class POIStateHandler;
class UIDialogueController;
class UIGameplayInteractions;
struct DialogStage;

class OnScenePOI final : public Component, public IPOI {
    DESCRIBED(OnScenePOI)

    OnScenePOI();
    ~OnScenePOI() override;

    static Ref<OnScenePOI> Find(std::string_view id); // in the current scene

    const std::string& ID() const override;
    Ref<Object> SpawnPoint() const override;
    POIType PointType() const override { return POIType::Default; }
    POIReference POI() const;
    std::string SceneName() const;
    Ref<Object> DroppedCargoZone() const { return m_DroppedCargoZone; }
    Object& NotificationTarget() const { return m_CustomNotificationPoint ? *m_CustomNotificationPoint : GetObject(); }
    Ref<POIStateHandler> Handler() const; // none before it is registered
    bool HasExtras(POIExtras extras) const;
    bool IsTruckInside() const { return m_PlayerIsInsideTrigger; }

    void PerformPOIAction(); // takes the offer
    bool ShouldActivateAutomatically() const;
    bool DebugOpenExtras(POIExtras extras);
    void ShowDialog(const DialogConfig& dialog, Delegate<void()> onDialogEnded);
    // The stages serve when the id is empty.
    void ShowDialog(const std::string& dialogId, const std::vector<DialogStage>& dialogStages,
                    Delegate<void()> onDialogEnded);

    // A restart or replay names the point that it travels to, whose offer is then taken by itself. That holds only if
    // the scene it was bound to loads next.
    static void SetTeleportTargetPOI(std::string poiName);
    static void BindPendingTeleportTargetToScene(std::string sceneName);
    static void PromotePendingTeleportTarget(const std::string& sceneName);

    void StartFastTravel(Ref<SceneConfig> targetScene, std::string targetPoiId);
    void PlayFastTravelArrival();   // if the last journey led here
    Ref<Object> FastTravelAnchor(); // where the truck stands on the vehicle; none without one
    static void ResetFastTravelStatics() { RunStatic::ResetAllOf<OnScenePOI>(); }
    static inline PerRun<bool, OnScenePOI> IsFastTravelInProgress = false; // no point can be used meanwhile

    WiredEvent<> OnPOIActivated; // its chain has done its work

private:
    struct CarriedBody {
        Ref<RigidBody> body;
        Vec3 position; // relative to the anchor
        Quat rotation;
    };

    void OnCreate() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override { OnTriggerStay(other); }
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void OnDisable() override;
    void Validate(Validation& validation) override;

    void RegisterWithStory();
    void UpdateSceneObjects();
    void OnUIChanged();
    bool IsIconHidden() const;

    Routine Depart(Ref<SceneConfig> targetScene, std::string targetPoiId);
    Routine Arrive();
    Routine WaitForAnimator(std::string stopState, float stopTime);
    Routine CarryCar();
    void StopCarryingCar();
    void SetFastTravelTrigger(std::string_view trigger) const;
    void SetFastTravelRunning(bool isRunning);

    // What it leaves empty follows from the name of its object's parent, the place where it lies.
    POIReference m_POI;
    Ref<Object> m_CustomNotificationPoint;
    Ref<Object> m_SpawnPoint;
    Ref<Object> m_SpawnPointBack;    // instead, if the way leads on only on that side, and no job's step waits here
    Ref<Object> m_DroppedCargoZone;  // where packages go that are left off the truck here
    Ref<Object> m_LinkedWorldObject; // shown while the point offers anything
    Ref<Object> m_ZiderWaitingSpot;  // shown while the offer says that Quill is waiting
    Ref<Animator> m_FastTravelAnimator;

    std::string m_DebugText = "Inactive POI"; // names the offer
    std::shared_ptr<POIState> m_PoiState;
    std::unique_ptr<POIStateHandler> m_PoiStateHandler;
    Ref<UIGameplayInteractions> m_UIInteractionsPopupInstance;
    Ref<UIDialogueController> m_DialogueController;
    bool m_PlayerIsInsideTrigger = false;
    bool m_SpeedIsLowEnough = false;
    bool m_IsUIVisible = false; // on screen
    bool m_FullUpdateDone = false;

    Ref<Object> m_FastTravelAnchor;
    std::vector<CarriedBody> m_FastTravelCarriedBodies;
    Turn m_Journey{Turn::Kind::Journey};

    static inline PerRun<std::string> s_TeleportTargetPOI;
    static inline PerRun<std::string> s_PendingTeleportTargetPOI;
    static inline PerRun<std::string> s_PendingTeleportTargetScene;
    static inline PerRun<std::string, OnScenePOI> s_FastTravelArrivalPOI;
};

} // namespace game
