/*
 * Goes through the story's records and reports each broken reference, bad id or impossible setting
 * as an error. The constructor first gathers the known packages, car parts, actors, texts and
 * listed records into sets, and Run then compares the content with them. A check names its record
 * through Enter before it calls the smaller checks, because Refuse puts that name in front of the
 * message. A refusal doesn't stop the run, so one pass can report many problems.
 */
#include "game/progression/content/StoryCheck.h"

#include "engine/scene/Assets.h"
#include "engine/scene/Scenes.h"
#include "game/cargo/PackagesCollection.h"
#include "game/localisation/TranslationTable.h"
#include "game/progression/contractors/ContractorsCollection.h"
#include "game/progression/dialogue/DialogueActorsCollection.h"
#include "game/truck/parts/CarPartsCollection.h"

namespace game {

namespace {

constexpr std::string_view k_Separators = "|;=>#"; // of saved texts and checkpoints

// Passes over empty references in a list. The view refers to that list and must not outlive it.
auto Loaded(const auto& records) {
    return records | std::views::filter([](const auto& record) { return bool(record); });
}

// Only variables are worked out from other conditions when asked; all else is stored, and can't run in circles.
bool DependsOn(const VariableConfig& variable, Ref<VariableConfig> wanted, std::set<Ref<VariableConfig>>& visited) {
    // Follows enablers and disablers depth first. The test for wanted comes before visited, which
    // ends circles that don't lead back to it: from A, with A asking for B, B for C and C for B,
    // the second B is already visited and the answer is false. If C asked for A, it would be true.
    for (const ConditionalPair& pair : variable.ConditionalPair.Conditions)
        for (const ConditionalHandler* side : {&pair.Enabler, &pair.Disabler})
            if (const auto other = side->Condition.As<VariableConfig>())
                if (other == wanted || (visited.insert(other).second && DependsOn(*other, wanted, visited)))
                    return true;
    return false;
}

} // namespace

StoryCheck::StoryCheck(const ContentCollection& content, Validation& validation)
    : m_Content(content), m_Validation(validation), m_Record(&content) {
    // LoreDialogs are not gathered here, so CheckListed refuses a condition on a talk that is
    // listed only there. Empty references may get in, but CheckListed tests for null before it
    // looks.
    const auto list = [this](const auto& records) { m_Listed.insert(records.begin(), records.end()); };
    list(content.Missions);
    list(content.Dialogs);
    list(content.AllVariables());
    list(content.Collectibles);
    for (const auto& catalogue : Assets::LoadAll<PackagesCollection>())
        for (const std::string& id : catalogue->GetAllPackageNames())
            m_Packages.insert(id);
    // A part without a setting is left out, so a record that names it is refused like one that
    // names an unknown part.
    for (const auto& catalogue : Assets::LoadAll<CarPartsCollection>())
        for (const CarPart& part : catalogue->CarParts)
            if (part.Setting())
                m_CarParts.insert(part.Name());
    for (const auto& actors : Assets::LoadAll<DialogueActorsCollection>())
        for (const std::string& id : actors->GetAllActorNames())
            m_Actors.insert(id);
    // The English dictionary alone decides whether a text exists. Keys missing in other languages
    // are not reported.
    TranslationTable texts = TranslationTable::Load();
    for (const auto& [key, text] : texts.languagesToDictionaries[Language::English])
        m_TextKeys.insert(key);
    m_TextData = std::move(texts.idToData);
}

// The order of the checks sets the order of the messages and, of two equal ids, which record is
// blamed: the one met later.
void StoryCheck::Run() {
    for (const SceneData& scene : m_Content.Scenes)
        CheckScene(scene);
    for (const auto& mission : Loaded(m_Content.Missions))
        CheckMission(*mission);
    for (const auto* dialogs : {&m_Content.Dialogs, &m_Content.LoreDialogs})
        for (const auto& dialog : Loaded(*dialogs))
            CheckDialog(*dialog);
    for (const auto* variables : {&m_Content.Variables, &m_Content.ZiderVariables})
        for (const auto& variable : Loaded(*variables))
            CheckVariable(variable);
    for (const auto& collectible : Loaded(m_Content.Collectibles)) {
        Enter(*collectible);
        CheckId("collectible", collectible->CollectibleId);
        CheckText(collectible->Title);
        CheckText(collectible->Description);
    }
    CheckRoutes();
    CheckListing();
}

// Must come before the checks of a record or part, or their messages would carry the previous
// name. Leaving out the part clears the old one.
void StoryCheck::Enter(const Asset& record, std::string part) {
    m_Record = &record;
    m_Part = part.empty() ? "" : ", " + part;
}

void StoryCheck::CheckScene(const SceneData& scene) {
    // The scene entry is part of the content's own list, so problems with it are reported there
    // and not at the configuration.
    Enter(m_Content);
    CheckId("scene", scene.SceneName);
    if (std::ranges::count(Scenes::AllNames(), scene.SceneName) == 0)
        Refuse("there is no scene \"{}\"", scene.SceneName);
    if (!scene.Config)
        return Refuse("the scene \"{}\" has no configuration", scene.SceneName);
    // Without this, the second scene to share a configuration would have its points and gates
    // refused as duplicates. The kind "configuration" keeps these names apart from the ids of
    // scenes.
    if (!m_SeenIds.emplace("configuration", scene.Config->Name()).second)
        return; // scenes may share one

    for (const POI& point : scene.Config->POIs) {
        Enter(*scene.Config, point.Id);
        // The kind is the same in all scenes, so a point's id must be unique across them. The kind
        // of a gate below includes the configuration's name, so two scenes may each have a gate of
        // the same id.
        CheckId("point", point.Id);
        if (point.Address_Key.empty())
            Refuse("it has no Address_Key, by which jobs and map name the place");
        CheckText(point.Address_Key);
        CheckCondition(point.ExtrasRevealedBy);
    }
    for (const SceneGatePOI& gate : scene.Config->SceneGates) {
        Enter(*scene.Config, gate.Id);
        CheckId("gate in " + scene.Config->Name(), gate.Id);
        CheckText(gate.ZoneName);
        // The missing target is tested separately because ValidateGateWarningVisible gives false
        // for it.
        if (!gate.TargetConfig || gate.ValidateGateWarningVisible())
            Refuse("the gate has no partner that names it");
    }
}

void StoryCheck::CheckMission(const MissionConfig& mission) {
    Enter(mission);
    CheckId("mission", mission.MissionId);
    CheckText(mission.TranslationKey_MissionName);
    CheckContractor("ContractorFrom", mission.ContractorFrom);
    CheckContractor("ContractorTo", mission.ContractorTo);
    CheckCondition(mission.RevealedBy);
    CheckCondition(mission.InvalidatedBy);
    CheckGoal(mission.BasicGoal);
    CheckGoal(mission.MedalGoal);
    if (mission.MedalGoal.IsDefault())
        Refuse("it has no MedalGoal, so whoever delivers anything wins its medal");
    // The else also protects Steps[0], which doesn't exist in a mission without steps. The first
    // step's scene is the fallback for AddressFrom.
    if (mission.Steps.empty() || mission.StepCount() > MissionConfig::k_MostSteps)
        Refuse("a mission has 1 to {} steps", MissionConfig::k_MostSteps);
    else
        CheckAddress(mission.AddressFrom, mission.Steps[0].SceneConfig);
    // Enter changes the part here, so checks of the mission as a whole belong above this loop.
    for (int index = 0; index < mission.StepCount(); ++index) {
        Enter(mission, Format("step {}", index));
        CheckStep(mission.Steps[index]);
    }
}

void StoryCheck::CheckStep(const MissionStep& step) {
    CheckPoint(step.SceneConfig, step.POI);
    // Stages written into the step have no text keys to look up. Without them the DialogId must
    // lead to a talk in the text table.
    if (step.Dialogue && step.DialogStages.empty())
        CheckTalk(step.DialogId);
    CheckText(step.EventPopupKey);
    CheckAddress(step.OverriddenAddress, step.SceneConfig);
    // Names are checked even when their switch is off.
    for (const auto* packages : {&step.CargoToGive, &step.SpecificCargoToReceive, &step.SpecificCargoToRequire})
        CheckNames("package", *packages, m_Packages);
    if (step.GiveCargo && step.CargoToGive.empty())
        Refuse("it gives cargo but names none, which would count as a cancelled packing");
    CheckNames("car part", step.CarPartsToUnlock, m_CarParts);
    CheckListed(step.CollectibleToGive);
    // Each row holds whether a field is filled, its name, whether its switch is on, and the
    // switch's name. A filled CargoToGive with GiveCargo off gives "its CargoToGive counts only
    // with GiveCargo". A new field that depends on a switch needs a row here to be checked.
    const std::tuple<bool, const char*, bool, const char*> switched[] = {
        {!step.DialogId.empty(), "DialogId", step.Dialogue, "Dialogue"},
        {!step.CargoToGive.empty(), "CargoToGive", step.GiveCargo, "GiveCargo"},
        {!step.CarPartsToUnlock.empty(), "CarPartsToUnlock", step.UnlockCarParts, "UnlockCarParts"},
        {bool(step.CollectibleToGive), "CollectibleToGive", step.GiveCollectible, "GiveCollectible"},
        {!step.RouteFragments.empty(), "RouteFragments", step.DefineRoute, "DefineRoute"},
        {!step.EventPopupKey.empty(), "EventPopupKey", step.SpecialSettings, "SpecialSettings"},
        {!step.OverriddenAddress.empty(), "OverriddenAddress", step.SpecialSettings, "SpecialSettings"},
    };
    for (const auto& [isFilled, field, isOn, name] : switched)
        if (isFilled && !isOn)
            Refuse("its {} counts only with {}", field, name);
    // The routes come from the fragment's own scene, not the step's. A fragment without a scene
    // has none, so it is refused.
    for (const MissionRouteFragment& fragment : step.RouteFragments)
        if (std::ranges::count(fragment.AvailableSplines(), fragment.SplineId) == 0)
            Refuse("there is no route \"{}\"", fragment.SplineId);
}

void StoryCheck::CheckContractor(std::string_view field, ContractorKey contractor) {
    // The contractor must be found in each collection that loads, and each one that lacks it gives
    // its own message. Default is looked up like any other key.
    for (const auto& known : Assets::LoadAll<ContractorsCollection>())
        if (!known->Find(contractor))
            Refuse("its {}, {}, has no name and face in {}", field, contractor, known->Source());
}

void StoryCheck::CheckGoal(const MissionGoal& goal) {
    // A limit matters only for its own type: a Distance goal with a TimeLimit of 0 passes if its
    // DistanceLimit is above 0.
    if ((goal.Type == MedalType::Time && goal.TimeLimit <= 0) ||
        (goal.Type == MedalType::Distance && goal.DistanceLimit <= 0))
        Refuse("a goal of type {} needs a limit above 0", goal.Type);
}

void StoryCheck::CheckDialog(const DialogConfig& dialog) {
    Enter(dialog);
    CheckId("dialog", dialog.DialogId);
    CheckPoint(dialog.POI.TargetSceneConfig, dialog.POI.POI);
    CheckConditions(dialog.Conditions);
    CheckTalk(dialog.DialogTextId());
    CheckText(dialog.EventPopupKey);
    CheckNames("car part", dialog.CarPartsToUnlock, m_CarParts);
    for (const auto& collectible : dialog.CollectiblesToGive)
        CheckListed(collectible);
}

void StoryCheck::CheckVariable(Ref<VariableConfig> variable) {
    Enter(*variable);
    CheckId("variable", variable->Name());
    CheckConditions(variable->ConditionalPair);
    // The set starts empty for each variable. The variable itself needn't be in it, since
    // DependsOn compares with wanted first.
    if (std::set<Ref<VariableConfig>> visited; DependsOn(*variable, variable, visited))
        Refuse("the variable depends on itself");
}

void StoryCheck::CheckRoutes() {
    Enter(m_Content);
    std::set<std::string> stops;
    for (const POI* stop : m_Content.GetFastTravelPOIs())
        stops.insert(stop->Id);
    // Both ends must be among the fast-travel points, so a route with two unknown ends gives two
    // messages.
    for (const ContentCollection::FastTravelRoute& route : m_Content.FastTravelRoutes)
        CheckNames("fast-travel point", {route.From, route.To}, stops);
}

// Whoever adds a job or a talk may forget to list it. Other records are missed where they are used.
void StoryCheck::CheckListing() {
    std::set<Ref<ConditionalConfig>> listed;
    // A record counts as listed if any loaded collection has it, though the message names the
    // collection being checked.
    for (const auto& content : Assets::LoadAll<ContentCollection>()) {
        listed.insert(content->Missions.begin(), content->Missions.end());
        listed.insert(content->Dialogs.begin(), content->Dialogs.end());
        listed.insert(content->LoreDialogs.begin(), content->LoreDialogs.end());
    }
    const auto check = [&](const auto& records) {
        for (const auto& record : records)
            if (!listed.contains(record)) {
                Enter(*record);
                Refuse("it is not listed in {}", m_Content.Source());
            }
    };
    // Loaded from the assets and not taken from the content, whose lists can't show what is absent
    // from them.
    check(Assets::LoadAll<MissionConfig>());
    check(Assets::LoadAll<DialogConfig>());
}

// An id is remembered only if it is neither empty nor holds a separator, so a bad id gives one
// message and not a second one as a duplicate. Ids are compared within their kind: a mission and a
// dialog may both be called "harbor", two missions may not.
void StoryCheck::CheckId(std::string_view kind, const std::string& id) {
    if (id.empty())
        Refuse("the {} has no id", kind);
    else if (id.find_first_of(k_Separators) != std::string::npos)
        Refuse("the id \"{}\" holds one of {}, which saves use as separators", id, k_Separators);
    else if (!m_SeenIds.emplace(kind, id).second)
        Refuse("there is another {} \"{}\"", kind, id);
}

void StoryCheck::CheckPoint(Ref<SceneConfig> scene, const std::string& id) {
    // A configuration that exists isn't enough: one of the content's scenes must use it. A missing
    // scene is refused too, so a point is required wherever this is called.
    if (!scene || std::ranges::count(m_Content.Scenes, scene, &SceneData::Config) == 0)
        Refuse("the point \"{}\" needs a scene that the content lists", id);
    else if (!scene->FindPOI(id))
        Refuse("there is no point \"{}\" in {}", id, scene->Name());
}

void StoryCheck::CheckAddress(const std::string& path, Ref<SceneConfig> fallbackScene) {
    // An empty path means that no address is set, and passes.
    if (!path.empty() && !m_Content.FindPOI(path, fallbackScene))
        Refuse("the address \"{}\" names no point", path);
}

void StoryCheck::CheckCondition(const ConditionalHandler& handler) {
    CheckListed(handler.Condition);
    // Steps count from 0. With a StepsCount of 3 the values 0 to 2 pass and 3 is refused; where
    // the condition takes no step, only 0 passes.
    const int steps = handler.ValidateIntValue02() ? handler.StepsCount() : 1;
    if (handler.IntValue02 < 0 || handler.IntValue02 >= steps)
        Refuse("a condition can't ask for step {} here", handler.IntValue02);
}

void StoryCheck::CheckConditions(const ConditionalHandlerPair& list) {
    for (const ConditionalPair& pair : list.Conditions) {
        CheckCondition(pair.Enabler);
        CheckCondition(pair.Disabler);
    }
    // Three required out of two conditions is refused. An empty list passes whatever its
    // MinRequirements.
    if (!list.Conditions.empty() && list.MinRequirements > std::ssize(list.Conditions))
        Refuse("{} of {} conditions can never hold", list.MinRequirements, list.Conditions.size());
}

void StoryCheck::CheckListed(Ref<ConditionalConfig> record) {
    // Null means that nothing is asked for, and passes.
    if (record && !m_Listed.contains(record))
        Refuse("\"{}\" is not among the content's missions, dialogs, variables or collectibles", record->Name());
}

void StoryCheck::CheckText(const std::string& key) {
    // An empty key passes as "no text". Where a text is required the caller must test for that
    // itself, as CheckScene does with Address_Key.
    if (!key.empty())
        CheckNames("text", {key}, m_TextKeys);
}

void StoryCheck::CheckTalk(const std::string& id) {
    const auto lineKey = [&](int number) -> std::string {
        for (std::string key : {Format("{}_{:D2}", id, number), Format("{}_{}", id, number)})
            if (m_TextKeys.contains(key))
                return key;
        return {};
    };
    // A talk may begin at 0 or 1. If neither line exists, there is no talk.
    int number = lineKey(0).empty() ? 1 : 0;
    if (lineKey(number).empty())
        return Refuse("there is no talk \"{}\"", id);

    // Kept across the lines, because each is read on top of the stage before it, and a line that
    // keeps the speakers has them only from there.
    DialogStage stage;
    for (std::string key; !(key = lineKey(number)).empty(); ++number) {
        const std::string& data = m_TextData[key];
        // Names are checked before the line is read into the stage. An unknown one ends the check
        // of this talk, so later lines are not looked at until it is corrected.
        for (const auto& [name, value] : DialogStage::ParseSerializedLine(data))
            if (std::ranges::count(stage.GetFieldValues(), name, &DialogStage::Pairs::value_type::first) == 0)
                return Refuse("the data column of {} has an unknown \"{}\"", key, name);
        stage = DialogStage::DeserializeFromString(
            data, &stage, key, [](auto&) { return false; }, [](auto& text) { return text; });
        // Tested on the resulting stage, so a speaker carried over from the line before counts.
        if (!stage.LeftCharacterFilled() && !stage.RightCharacterFilled())
            return Refuse("nobody speaks {}: its data column needs an r_actor, or to begin with \"keep\"", key);
        for (const std::string& actor : {stage.LeftCharacterName, stage.RightCharacterName})
            if (!actor.empty())
                CheckNames("actor", {actor}, m_Actors);
    }
    if (const std::string lost = lineKey(number + 1); !lost.empty())
        Refuse("the talk \"{}\" ends before {}, for the line between is missing", id, lost);
}

void StoryCheck::CheckNames(std::string_view kind, const std::vector<std::string>& names,
                            const std::set<std::string>& known) {
    // Each unknown name gets its own message, and an empty list passes.
    for (const std::string& name : names)
        if (!known.contains(name))
            Refuse("there is no {} \"{}\"", kind, name);
}

} // namespace game
