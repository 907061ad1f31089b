/*
 * Brings the random player to where a wanted sight can turn up, instead of waiting for chance to
 * lead there. SetOutFor picks the errand, mostly by moving the truck to a point that offers the
 * right thing, sometimes by a console command or a direct call. It returns the name of the input
 * to press next, or an empty one if there is none. All choices come from the dice passed in, so
 * the order of the draws is part of what a seed repeats.
 */
#include "tests/game/random/Errands.h"

#include "engine/console/Console.h"
#include "game/cargo/dropped/DroppedPackageController.h"
#include "game/devtools/drivers/StoryWalker.h"
#include "game/progression/ContentManager.h"
#include "game/session/CommonObjectReferences.h"
#include "game/session/points/OnSceneGatePOI.h"
#include "game/session/points/OnScenePOI.h"
#include "game/session/points/POIStateHandler.h"
#include "game/truck/CarTeleporter.h"
#include "game/world/enemies/BossSpawner.h"
#include "tests/game/cargo/CargoChecks.h"

namespace test {
namespace {

constexpr std::string_view k_Interact = "UIInteractions";

// The cargo's positions are saved before the jump and loaded after it, so that the packages come
// along with the truck.
void PutTruckAt(const Vec3& position, const Quat& rotation) {
    CargoController::PlayerCargo()->SaveCurrentCargoPositions();
    CarTeleporter::TeleportToWithOffset(*PlayerCar::ActiveInstance(), position, rotation, false);
    CargoController::PlayerCargo()->LoadCargo();
}

// Without a condition every place of the type will do. The result is null if none is left, and
// then the truck has not moved. One time in four it is turned by 180 degrees.
template <class T>
Ref<T> GoToAny(Dice& dice, std::function<bool(const T&)> fits = nullptr, Vec3 offset = Vec3(0)) {
    std::vector<Ref<T>> places = World::FindAll<T>();
    std::erase_if(places, [&](const Ref<T>& place) { return fits && !fits(*place); });
    // Picking from an empty list would take a remainder by zero.
    if (places.empty())
        return nullptr;
    const Ref<T> chosen = dice.Pick(places);
    const Object& place = chosen->GetObject();
    Log::Info("[ERRAND] to {}", place.PathName());
    PutTruckAt(place.Position() + offset, FromEuler(0, dice.OneIn(4) ? 180 : 0, 0));
    return chosen;
}

// Through a gate if this valley has none such.
std::string_view GoToPoint(Dice& dice, const std::function<bool(const POIState&)>& offers) {
    if (GoToAny<OnScenePOI>(dice, [&](auto& point) { return point.Handler() && offers(point.Handler()->State()); }))
        return k_Interact;
    // Even after a move to a gate the result is empty, as there is nothing to press there.
    if (dice.OneIn(3))
        GoToAny<OnSceneGatePOI>(dice);
    return {};
}

std::string_view GoToService(Dice& dice, POIExtras service) {
    return GoToPoint(dice, [=](const POIState& state) { return state.HasExtras(service); });
}

// Without the screens between, as far as this valley goes.
void SkipToALastStep() {
    ProgressionLogic& story = *ContentManager::ProgressionLogic();
    story.ReportMissionHandicap(MissionHandicapType::BossEncountered);
    // A point leads on if its step isn't the last one open, doesn't start a mission while another
    // is active, and isn't refused.
    const auto leadsOn = [&](const auto& point) {
        const auto step = point.second->MissionStep();
        return step && !step->IsLastIncompleteMissionStep() &&
               !(story.ActiveMission() && step->IsMissionActivationStep()) &&
               StoryWalker::RefusalOf(MissionContext(step)).empty();
    };
    // Each step taken can change what the points offer, so the search begins again from the first
    // until none leads on.
    for (auto point = story.POIStates().begin();
         (point = std::ranges::find_if(story.POIStates(), leadsOn)) != story.POIStates().end();)
        StoryWalker::TakeWithoutSaving(std::string(point->first));
    CargoController::PlayerCargo()->LoadCargo();
}

} // namespace

std::string_view Errands::SetOutFor(Sight sight, Dice& dice) {
    switch (sight) {
    case Sight::Offer:
    case Sight::Packing:
    case Sight::ShakeTest:
        // Stops 4 short of the package along z. If none has been dropped, the errand falls through
        // to a mission point.
        if (dice.OneIn(3) && GoToAny<DroppedPackageController>(dice, nullptr, {0, 0, -4}))
            return k_Interact;
        return GoToPoint(dice, [](const POIState& state) { return bool(state.MissionStep()); });
    // With the earlier steps done, a point whose step doesn't start a mission is the one to finish
    // at.
    case Sight::Summary:
    case Sight::Ending:
        SkipToALastStep();
        return GoToPoint(dice, [](const POIState& state) {
            return state.MissionStep() && !state.MissionStep()->IsMissionActivationStep();
        });
    case Sight::Talk:
    case Sight::Prompt:
        return GoToPoint(dice, &POIState::HasAnyMeaning);
    case Sight::FastTravel:
        if (dice.OneIn(2))
            Console::Run("UnlockFastTravel all");
        return GoToService(dice, POIExtras::FastTravel);
    case Sight::Exchange:
    case Sight::Garage:
        if (dice.OneIn(2))
            Console::Run(dice.Pick({"AddCash 900", "AddCurrencyScrap 9", "UnlockPart all"}));
        if (sight == Sight::Exchange && dice.OneIn(2)) { // it opens late, and in one valley only
            Console::Run("Exchange");
            return {};
        }
        return GoToService(dice, sight == Sight::Garage ? POIExtras::Garage : POIExtras::Exchange);
    case Sight::Chase:
        // The truck goes to the lair in any case, but the boss is called at once only if the lair
        // has no random spawners and no boss is active.
        if (const Ref<BossSpawner> lair = GoToAny<BossSpawner>(dice);
            lair && lair->RandomSpawners.empty() && !BossSpawner::HasActiveBoss())
            lair->SpawnNow();
        return {};
    case Sight::KillScreen:
        CommonObjectReferences::ActiveInstance()->StartKillProcedure(KillReason(dice.Below(6)));
        return {};
    case Sight::Popup:
    case Sight::Bubble:
        // Throws off one package, and does nothing when the bed is empty.
        if (!OnBed().empty())
            ThrowOff(*dice.Pick(OnBed()));
        return {};
    case Sight::Map:
        return "OpenMap";
    default:
        return IsAtTheWheel(sight) ? "" : "DrivingInput/Pause";
    }
}

} // namespace test
