/*
 * Finds where the story leads from the current scene, and turns the truck round if it would start
 * facing away from there. FindStep picks the mission step, Find makes it a position in this scene,
 * and HeadingFrom keeps a given rotation or reverses it. MustTurnTruck and PutTruck both rely on
 * HeadingFrom, so the test and the move agree. Nothing is stored; each call asks the story afresh.
 */
#include "game/session/NextStop.h"

#include "game/cargo/CargoController.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/truck/CarTeleporter.h"
#include "game/truck/PlayerCar.h"

namespace game {

namespace {

constexpr float k_Here = 15; // m; nobody turns for a stop that is as near as that

} // namespace

// A running mission decides alone: if it has no active step the answer is null, and no other
// mission is considered. Otherwise the first step of the first revealed main mission that is still
// open counts.
const MissionStep* NextStop::FindStep() {
    const Ref<ProgressionLogic> story = ContentManager::ProgressionLogic();
    if (!story)
        return nullptr;
    const MissionStep* step = nullptr;
    if (const Ref<MissionKeeper> running = story->ActiveMission()) {
        // The walk goes over all active steps, so the lambda holds on to the first one and ignores
        // the rest.
        running->ForeachActiveStep([&](int, const MissionStep& active) { step = step ? step : &active; });
        return step;
    }
    for (const Ref<MissionKeeper> mission : story->GetAllRevealedMissions())
        if (const Ref<MissionConfig> config = mission->Config();
            config && mission->State() == MissionKeeperState::RevealedInJournal && !config->IsSideMission &&
            !story->IsMissionInvalidated(mission) && !story->IsMaskedByProgression(mission) && !config->Steps.empty())
            return &config->Steps.front();
    return nullptr;
}

std::optional<Vec3> NextStop::Find() {
    const Ref<ProgressionLogic> story = ContentManager::ProgressionLogic();
    const MissionStep* step = FindStep();
    const Ref<SceneConfig> here = story ? story->ActiveScene() : nullptr;
    if (!step || !step->SceneConfig || !here)
        return std::nullopt;
    // For a step in another scene the way out is the target. If no gate leads there, there is no
    // position at all, since the stop's own one belongs to the other scene.
    if (const SceneGatePOI* gate = here->GateTowards(*step->SceneConfig))
        return gate->PositionOnScene;
    const POI* stop = step->SceneConfig == here ? here->FindPOI(step->POI) : nullptr;
    return stop ? std::optional(stop->PositionOnScene) : std::nullopt;
}

Quat NextStop::HeadingFrom(const Vec3& place, const Quat& rotation, std::optional<Vec3> otherwise) {
    const std::optional<Vec3> next = Find(), target = next ? next : otherwise;
    // The dot product is the distance ahead in metres, negative behind. A story stop must lie more
    // than 15 m behind: -10 keeps the rotation, -20 reverses it. For the fallback target anything
    // behind is enough, so -10 reverses it.
    const bool leadsBack = target && Dot(*target - place, rotation * k_Forward) < (next ? -k_Here : 0);
    // Turning about the rotation's own up axis keeps the tilt of a sloping place.
    return leadsBack ? AngleAxis(180, rotation * k_Up) * rotation : rotation;
}

bool NextStop::MustTurnTruck(const Object& place) {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    const std::optional<Vec3> next = Find();
    // A negative product means that the truck points more than 90 degrees away from the heading it
    // would get at this place.
    return truck && next && Distance(*next, place.Position()) >= k_Here &&
           Dot(truck->GetObject().Forward(), HeadingFrom(place.Position(), place.Rotation()) * k_Forward) < 0;
}

void NextStop::PutTruck(const Vec3& place, const Quat& rotation) {
    CarTeleporter::TeleportToWithOffset(*PlayerCar::ActiveInstance(), place, HeadingFrom(place, rotation), false);
    if (const Ref<CargoController> cargo = CargoController::PlayerCargo())
        cargo->LoadCargo(); // as it was packed, for a jump is no knock
}

} // namespace game
