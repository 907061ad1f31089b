// One step of a mission: the point where it is taken, and what happens there.
#pragma once

#include "game/foundation/kinds/ContractorKey.h"
#include "game/progression/content/CollectibleConfig.h"
#include "game/progression/content/SceneConfig.h"
#include "game/progression/dialogue/DialogStage.h"

namespace game {

struct MissionRouteFragment {
    DESCRIBED(MissionRouteFragment)
    std::vector<std::string> AvailableSplines() const;

    Ref<game::SceneConfig> SceneConfig;
    std::string SplineId;
};

struct MissionStep {
    DESCRIBED(MissionStep)
    std::string EffectiveEventPopupKey() const { return SpecialSettings ? EventPopupKey : ""; }
    bool HasTOOverride() const;
    ContractorKey GetContractorTo(ContractorKey defaultContractor) const;
    ContractorKey GetMapMarkerContractor(ContractorKey defaultContractor) const;

    // For authoring.
    std::string POIString() const;
    Ref<game::SceneConfig> SceneConfigProperty() const { return SceneConfig; }
    void SetSceneConfigProperty(Ref<game::SceneConfig> config); // forgets a point that the new scene doesn't have
    std::vector<std::string> AvailablePOIs() const;
    static std::vector<std::string> GetAllPackageNames();
    bool IsDialogueStagesVisible() const { return SceneConfig && Dialogue && DialogId.empty(); }

    Ref<game::SceneConfig> SceneConfig;
    std::string POI;

    bool Dialogue = false;
    std::string DialogId;
    std::vector<DialogStage> DialogStages; // used when there is no DialogId

    bool GiveCargo = false;
    std::vector<std::string> CargoToGive;
    bool ReceiveCargo = false;
    bool ReceiveAllCargo = true;
    std::vector<std::string> SpecificCargoToReceive;
    bool RequireCargo = false; // must be on the truck, but stays there
    bool RequireAllCargo = true;
    std::vector<std::string> SpecificCargoToRequire;

    bool UnlockCarParts = false;
    std::vector<std::string> CarPartsToUnlock;
    bool OpenGarage = false;
    bool GiveCollectible = false;
    Ref<CollectibleConfig> CollectibleToGive;
    bool DefineRoute = false;
    std::vector<MissionRouteFragment> RouteFragments;

    bool SpecialSettings = false;
    bool AutoActivateNextStep = false;
    bool AutoActivatePOI = false;
    bool CompleteAllActiveSteps = false; // with SpecialSettings
    bool HideIcon = false;
    bool ZiderIsWaiting = false;
    // These four act only with SpecialSettings.
    ContractorKey OverriddenContractor = ContractorKey::Default;
    std::string OverriddenAddress; // a point, or "SceneConfig/Point"
    ContractorKey OverriddenMapMarker = ContractorKey::Default;
    std::string EventPopupKey;
};

} // namespace game
