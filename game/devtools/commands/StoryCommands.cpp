// The console's commands that jump into the story: to a mission, a talk, or a point's menu.
#include "engine/console/Console.h"
#include "engine/scene/World.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/dialogue/DialogStage.h"
#include "game/session/GameProgressController.h"
#include "game/session/points/OnSceneGatePOI.h"
#include "game/session/points/OnScenePOI.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"

namespace game {

namespace {

void OpenPOIExtras(POIExtras extras) {
    // Without a truck the distances are measured from the world's origin, so the command still
    // works.
    const Vec3 origin = PlayerCar::ActiveInstance() ? PlayerCar::ActiveInstance()->GetObject().Position() : Vec3(0);
    std::vector<Ref<OnScenePOI>> points = World::FindAll<OnScenePOI>();
    // False sorts before true, so points that have the extras come first, and within each group
    // the nearest leads. A matching point 500 m away is tried before another kind of point 5 m
    // away.
    std::ranges::sort(points, {}, [&](const Ref<OnScenePOI>& point) {
        return std::pair(!point->HasExtras(extras), Distance(point->GetObject().Position(), origin));
    });
    // A point that refuses is passed over and the next one is tried; the first that opens ends the
    // command. The message admits it when that point is not of the wanted kind.
    for (const Ref<OnScenePOI>& point : points)
        if (point->DebugOpenExtras(extras))
            return Log::Info("[CHEAT] {0}: opened on POI '{1}'{2}.", extras, point->ID(),
                             point->HasExtras(extras) ? "" : Format(", which is not a {} point", extras));
    Log::Warning("[CHEAT] {0}: no free OnScenePOI on the current scene to open it on.", extras);
}

Ref<DialogConfig> FindDialogConfig(const ContentCollection& content, std::string_view dialogId) {
    // Dialogs are searched before LoreDialogs, and the first match wins, so an id found in both
    // comes from Dialogs. Either the id or the config's name will do, in any case of letters.
    for (const auto* dialogs : {&content.Dialogs, &content.LoreDialogs})
        for (const Ref<DialogConfig>& dialog : *dialogs)
            if (dialog &&
                (EqualsIgnoringCase(dialog->DialogId, dialogId) || EqualsIgnoringCase(dialog->Name(), dialogId)))
                return dialog;
    return nullptr;
}

Ref<OnScenePOI> FindPOIForDialog(const std::string& poiId, std::string_view dialogLabel) {
    const std::vector<Ref<OnScenePOI>> points = World::FindAll<OnScenePOI>(Search::IncludeInactive);
    if (points.empty()) {
        Log::Error("[DIALOG] No OnScenePOI found on the current scene to play dialog '{}'.", dialogLabel);
        return nullptr;
    }
    // The id is compared exactly, case included, unlike the dialog's own id. If it isn't found,
    // the first point in the list stands in, with a warning unless no id was asked for. The result
    // is therefore null only when the scene has no point at all.
    const auto own = std::ranges::find(points, poiId, [](const Ref<OnScenePOI>& point) { return point->ID(); });
    const Ref<OnScenePOI> point = own != points.end() ? *own : points.front();
    if (own == points.end() && !poiId.empty())
        Log::Warning("[DIALOG] POI '{}' not found on the current scene, playing '{}' on '{}'.", poiId, dialogLabel,
                     point->ID());
    Log::Info("[DIALOG] Playing '{}' on POI '{}'.", dialogLabel, point->ID());
    return point;
}

int UnlockCarPartsSkippedBefore(Ref<MissionConfig> mission) {
    const Ref<PlayerSetup> setup = PlayerCar::ActiveSetup();
    if (!setup)
        return 0;
    // The second call adds to the same list, so parts from skipped missions and from completed
    // dialogs are unlocked together.
    std::vector<std::string> parts =
        ContentManager::ActiveInstance()->Content()->CollectCarPartsToUnlockBefore(mission, 0);
    ContentManager::ProgressionLogic()->CollectCarPartsFromCompletedDialogs(parts);
    // The predicate does the unlocking as it counts, so this is not a mere query. Only names for
    // which UnlockCarPart returns true are counted.
    return int(
        std::ranges::count_if(parts, [&](const std::string& name) { return setup->UnlockCarPart(name, false); }));
}

} // namespace

CONSOLE_COMMAND("Exchange", "", "Show the currency exchange popup") {
    OpenPOIExtras(POIExtras::Exchange);
}

CONSOLE_COMMAND("FastTravel", "", "Show the fast travel popup; unlock destinations with 'UnlockFastTravel all'") {
    OpenPOIExtras(POIExtras::FastTravel);
}

CONSOLE_COMMAND("Dialog", "ID", "Plays the dialog with the given id, e.g. 'Dialog DIAL_001'") {
    const Ref<ContentManager> manager = ContentManager::ActiveInstance();
    if (!manager || !manager->Content())
        return Log::Error("[DIALOG] ContentManager is not available.");
    const Ref<DialogConfig> dialog = FindDialogConfig(*manager->Content(), line.Text(0));
    const std::string id = dialog ? dialog->DialogId : line.Text(0);
    // An unknown id is not an error: it is handed on as typed, and the point plays it without a
    // config.
    if (!dialog)
        Log::Info("[DIALOG] '{}' not found in ContentCollection, playing as a raw text id.", id);
    // Captures the id by value, because the callback may run after this command has returned.
    const auto onEnded = [id] { Log::Info("[DIALOG] '{}' ended.", id); };
    if (const Ref<OnScenePOI> point = FindPOIForDialog(dialog ? dialog->POI.POI : "", id))
        dialog ? point->ShowDialog(*dialog, onEnded) : point->ShowDialog(id, {}, onEnded);
}

CONSOLE_COMMAND(
    "Mission", "INDEX",
    "Unlocks the mission at the given index (completing its RevealedBy chain) and teleports to its start POI") {
    const auto missions = ContentManager::GetAllMissions();
    // The cast turns a negative index into a huge number, so one comparison covers both ends, and
    // an empty list refuses every index.
    if (size_t(line.Integer(0)) >= missions.size())
        return Log::Warning("[CHEAT] Mission: index must be in range 0..{0}.", int(missions.size()) - 1);
    const Ref<MissionConfig> mission = missions[line.Integer(0)];
    // Checked before any progress is changed, since the first step is needed below for the
    // destination.
    if (mission->Steps.empty())
        return Log::Warning("[CHEAT] Mission: mission '{}' has no steps.", mission->MissionId);

    ProgressionLogic& logic = *ContentManager::ProgressionLogic();
    // Fetched before the chain is completed, to find out whether the running mission is part of
    // it. A running mission outside the chain is left alone.
    const auto chain = ContentManager::ActiveInstance()->Content()->GetRevealChain(mission);
    if (const Ref<MissionKeeper> running = logic.ActiveMission();
        running && std::ranges::count(chain, running->Config()) > 0) {
        // Its packages are dealt with while the mission is still active; only then is it aborted,
        // and after that the chain can be completed.
        GeneralCargoController::TryUnpackSelectedPackages(running->Config()->MissionId);
        logic.AbortMission(running->Config());
    }
    logic.ForceCompleteRevealChain(mission);
    logic.ForceRevealMission(mission);

    const MissionStep& first = mission->Steps.front();
    // The car parts are unlocked by the call among these arguments, so dropping the log line would
    // drop the unlocking too. It has to follow the completion of the chain, because it also
    // collects parts from completed dialogs.
    Log::Info("[CHEAT] Mission: '{0}' unlocked, car parts unlocked: {1}, teleporting to POI '{2}'.", mission->MissionId,
              UnlockCarPartsSkippedBefore(mission), first.POI);
    // The request is made before the teleport, as it concerns the gate of the scene being
    // travelled to.
    GameProgressController::RequestDirtClearOnTargetSceneGate();
    OnSceneGatePOI::TeleportToOtherScenePOI(first.SceneConfig, first.POI, false, false);
}

} // namespace game
