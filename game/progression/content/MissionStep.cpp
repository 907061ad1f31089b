/*
 * Describes the fields of a mission step and of its route fragments, and answers the questions
 * that depend on several of those fields at once. Contractor and address overrides are read
 * through their switch: with SpecialSettings off, the getters return the caller's default even
 * when an override is filled in. The other methods list the ids that an author can choose from,
 * keep the chosen point in agreement with the scene, and sum up the step in one line.
 */
#include "game/progression/content/MissionStep.h"

#include "game/cargo/PackagesDatabase.h"

namespace game {

DESCRIBE(MissionRouteFragment) {
    FIELD(SceneConfig);
    FIELD(SplineId);
}

DESCRIBE(MissionStep) {
    FIELD(SceneConfig);
    FIELD(POI);
    FIELD(Dialogue);
    FIELD(DialogId);
    FIELD(DialogStages);
    FIELD(GiveCargo);
    FIELD(CargoToGive);
    FIELD(ReceiveCargo);
    FIELD(ReceiveAllCargo);
    FIELD(SpecificCargoToReceive);
    FIELD(RequireCargo);
    FIELD(RequireAllCargo);
    FIELD(SpecificCargoToRequire);
    FIELD(UnlockCarParts);
    FIELD(CarPartsToUnlock);
    FIELD(OpenGarage);
    FIELD(GiveCollectible);
    FIELD(CollectibleToGive);
    FIELD(DefineRoute);
    FIELD(RouteFragments);
    FIELD(SpecialSettings);
    FIELD(AutoActivateNextStep);
    FIELD(AutoActivatePOI);
    FIELD(CompleteAllActiveSteps);
    FIELD(HideIcon);
    FIELD(ZiderIsWaiting);
    FIELD(OverriddenContractor);
    FIELD(OverriddenAddress);
    FIELD(OverriddenMapMarker);
    FIELD(EventPopupKey);
    OPERATION(POIString);
}

// Entries without an id are left out, so a fragment with an empty SplineId matches nothing here
// and StoryCheck::CheckStep refuses it.
std::vector<std::string> MissionRouteFragment::AvailableSplines() const {
    std::vector<std::string> ids;
    if (SceneConfig)
        for (const RouteSplineEntry& entry : SceneConfig->RouteSplines)
            if (!entry.Id.empty())
                ids.push_back(entry.Id);
    return ids;
}

// A contractor or an address is enough. A step that overrides only the map marker gives false.
bool MissionStep::HasTOOverride() const {
    return SpecialSettings && (OverriddenContractor != ContractorKey::Default || !OverriddenAddress.empty());
}

// Default stands for "no override", so a step can't use it to replace another contractor.
ContractorKey MissionStep::GetContractorTo(ContractorKey defaultContractor) const {
    return SpecialSettings && OverriddenContractor != ContractorKey::Default ? OverriddenContractor : defaultContractor;
}

ContractorKey MissionStep::GetMapMarkerContractor(ContractorKey defaultContractor) const {
    return SpecialSettings && OverriddenMapMarker != ContractorKey::Default ? OverriddenMapMarker : defaultContractor;
}

std::string MissionStep::POIString() const {
    const std::pair<bool, const char*> flags[] = {
        {Dialogue, "Dialogue"},
        {ReceiveCargo, "ReceiveCargo"},
        {RequireCargo, "RequireCargo"},
        {GiveCargo, "GiveCargo"},
        {UnlockCarParts, "UnlockCarParts"},
        {OpenGarage, "OpenGarage"},
        {GiveCollectible, "GiveCollectible"},
        {DefineRoute, "Route"},
        {SpecialSettings, "SpecialSettings"},
    };
    std::vector<std::string> actions;
    for (const auto& [isSet, name] : flags)
        if (isSet)
            actions.push_back(name);

    const std::string scene = SceneConfig ? SceneConfig->Name() : "";
    // With the point "Dock" in the scene "Full_SC_Harbor" this gives "Dock, Harbor", and with
    // GiveCargo and OpenGarage on, the result is "Dock, Harbor [GiveCargo, OpenGarage]". Without a
    // scene it is "POI: Dock".
    const std::string place = scene.empty() ? "POI: " + POI : POI + ", " + ReplaceAll(scene, "Full_SC_", "");
    return actions.empty() ? place : Format("{} [{}]", place, Join(actions, ", "));
}

void MissionStep::SetSceneConfigProperty(Ref<game::SceneConfig> config) {
    // Must run before the assignment, which would make both scenes equal. The point stays when the
    // same scene is set again or when the new one has a point of that id.
    if (config != SceneConfig && !(config && config->FindPOI(POI)))
        POI.clear();
    SceneConfig = config;
}

std::vector<std::string> MissionStep::AvailablePOIs() const {
    return SceneConfig ? SceneConfig->POIIds() : std::vector<std::string>();
}

std::vector<std::string> MissionStep::GetAllPackageNames() {
    return PackagesDatabase::GetAllPackageNames();
}

} // namespace game
