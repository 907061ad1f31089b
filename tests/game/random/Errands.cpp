#include "tests/game/random/Errands.h"

#include "engine/console/Console.h"
#include "game/cargo/dropped/DroppedPackageController.h"
#include "game/progression/points/POIState.h"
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

void PutTruckAt(const Vec3& position, const Quat& rotation) {
    CargoController::PlayerCargo()->SaveCurrentCargoPositions();
    CarTeleporter::TeleportToWithOffset(*PlayerCar::ActiveInstance(), position, rotation, false);
    CargoController::PlayerCargo()->LoadCargo();
}

template <class T>
bool GoToAny(Dice& dice, std::function<bool(const T&)> fits = nullptr, Vec3 offset = Vec3(0)) {
    std::vector<Ref<T>> places = World::FindAll<T>();
    std::erase_if(places, [&](const Ref<T>& place) { return fits && !fits(*place); });
    if (places.empty())
        return false;
    const Object& place = dice.Pick(places)->GetObject();
    Log::Info("[ERRAND] to {}", place.PathName());
    PutTruckAt(place.Position() + offset, FromEuler(0, dice.OneIn(4) ? 180 : 0, 0));
    return true;
}

// Through a gate if this valley has none such.
std::string_view GoToPoint(Dice& dice, const std::function<bool(const POIState&)>& offers) {
    if (GoToAny<OnScenePOI>(dice, [&](auto& point) { return point.Handler() && offers(point.Handler()->State()); }))
        return k_Interact;
    if (dice.OneIn(3))
        GoToAny<OnSceneGatePOI>(dice);
    return {};
}

std::string_view GoToService(Dice& dice, POIExtras service) {
    return GoToPoint(dice, [=](const POIState& state) { return state.HasExtras(service); });
}

} // namespace

std::string_view Errands::SetOutFor(Sight sight, Dice& dice) {
    switch (sight) {
    case Sight::Offer:
    case Sight::Packing:
    case Sight::ShakeTest:
        if (dice.OneIn(3) && GoToAny<DroppedPackageController>(dice, nullptr, {0, 0, -4}))
            return k_Interact;
        return GoToPoint(dice, [](const POIState& state) { return bool(state.MissionStep()); });
    case Sight::Summary:
    case Sight::Ending:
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
        return GoToService(dice, sight == Sight::Garage ? POIExtras::Garage : POIExtras::Exchange);
    case Sight::Chase:
        GoToAny<BossSpawner>(dice);
        return {};
    case Sight::KillScreen:
        CommonObjectReferences::ActiveInstance()->StartKillProcedure(KillReason(dice.Below(6)));
        return {};
    case Sight::Popup:
    case Sight::Bubble:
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
