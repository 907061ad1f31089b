// How often the truck goes out of sight when it swerves off the road, judged by its pixels.
//
//     bench-sight [SWERVES] [LEVEL...]     200 at every level unless told
//
// It looks twice a second, so it finds every time that lasts longer than half a second, and some shorter ones.
#include "engine/console/Console.h"
#include "engine/core/Random.h"
#include "engine/platform/Screen.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Rendering.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/performance/warmup/ShaderWarmupController.h"
#include "game/session/CommonObjectReferences.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/TruckCoat.h"
#include "tests/support/Bubbles.h"
#include "tests/support/TestGame.h"

#include <cstdio>

using namespace test;

namespace {

// Looks half a second apart, which follow the truck for 7 s after the swerve.
constexpr int k_Looks = 14;
constexpr float k_LeastShareInSight = 0.4f; // of its pixels on the road; seen end-on it still has 0.6

struct Swerve {
    std::string valley;
    float fromZ, steering, seconds;
};

// The fixed seed gives the same swerves on every run, so that runs can be compared. Each four in a
// row pair both valleys with both directions: 0 and 1 steer by -1 in AmberValley and ColdWater, 2
// and 3 by +1.
std::vector<Swerve> MakeSwerves(int count) {
    Random::Seed(1);
    std::vector<Swerve> swerves;
    for (int i = 0; i < count; ++i)
        swerves.push_back({i % 2 ? "ColdWater" : "AmberValley", Random::Range(40.0f, 1420.0f), i % 4 < 2 ? -1.0f : 1.0f,
                           Random::Range(0.3f, 1.0f)});
    return swerves;
}

// Those that change when it is taken out of the picture. Its shadow, dust and spray stay.
int PixelsOfTruck() {
    const Snapshot with = Rendering::TakeSnapshot();
    // Only meshes and the coat count as the truck; other drawables under it stay in both pictures
    // and so cancel out.
    auto parts = PlayerCar::ActiveInstance()->GetObject().FindAllInChildren<Drawable>();
    std::erase_if(parts, [](const Ref<Drawable>& part) { return !part.As<MeshRenderer>() && !part.As<TruckCoat>(); });
    // One pass does two things: it hides every part by leaving only its shadow, and drops from the
    // list those that were so already. The loop after the second picture can then set the rest
    // back to false without showing a part that was hidden before.
    std::erase_if(parts, [](const Ref<Drawable>& part) { return std::exchange(part->onlyShadows, true); });
    // No frame of the game runs between the two pictures, so nothing but the truck should differ.
    const Snapshot without = Rendering::TakeSnapshot();
    for (const Ref<Drawable>& part : parts)
        part->onlyShadows = false;

    int count = 0;
    for (size_t pixel = 0; pixel < with.pixels.size(); ++pixel) {
        int difference = 0;
        for (int colour = 0; colour < 3; ++colour)
            difference += std::abs(with.pixels[pixel][colour] - without.pixels[pixel][colour]);
        // The differences of the three colours are summed: 10 in each makes 30 and does not count,
        // 31 does.
        count += difference > 30;
    }
    return count;
}

enum class Outcome { InSight, Hidden, Drowned };

// Loads the scene anew for each swerve, so that none starts from the wreck of the last. The truck
// first follows the road for its full pixel count, then swerves at full throttle, and then runs on
// with the wheel straight while it is watched.
Outcome Play(TestGame& game, const Swerve& swerve) {
    Console::Run("scene " + swerve.valley);
    game.RunUntil([] { return !Core::ShaderWarmupController::IsWarmingUp(); });
    game.Seconds(1.2f);
    Console::Run("HUD.Hide");
    Console::Run(Format("Place Road {}", swerve.fromZ));
    Console::Run("follow Road 45");
    game.Seconds(3);
    // The measure for this swerve alone: if 1000 pixels show here, fewer than 400 later count as
    // hidden.
    const int onTheRoad = PixelsOfTruck();
    Console::Run("follow");
    Console::Run("axis Throttle 1");
    Console::Run(Format("axis Steering {}", swerve.steering));
    game.Seconds(swerve.seconds);
    Console::Run("axis Steering 0");

    bool wasHidden = false;
    // The first look comes right as the steering ends. Once the truck was hidden no more pictures
    // are taken, but the game still runs its full time.
    for (int look = 0; look < k_Looks; ++look, game.Seconds(0.5f))
        wasHidden = wasHidden || float(PixelsOfTruck()) < float(onTheRoad) * k_LeastShareInSight;
    Console::Run("axis Throttle 0");
    // A truck that sinks also goes out of sight, so a hidden one gets a longer limit in which to
    // prove drowned before it is counted as hidden.
    if (game.RunUntil(CommonObjectReferences::IsKillPending, wasHidden ? 4 : 0))
        return Outcome::Drowned;
    return wasHidden ? Outcome::Hidden : Outcome::InSight;
}

} // namespace

int main(int argc, char** argv) {
    const std::vector<Swerve> swerves = MakeSwerves(argc > 1 ? std::atoi(argv[1]) : 200);
    std::vector<int> levels;
    // Dropping from the whole argument list is right even when no argument is given, as the rest
    // is then empty.
    std::ranges::transform(std::span(argv, argc) | std::views::drop(2), std::back_inserter(levels), std::atoi);
    if (levels.empty())
        levels = {0, 1, 2, 3, 4, 5};

    Log::SetTerminalLevel(LogLevel::Error);
    TestGame game("AmberValley");
    // A small picture is enough for shares of pixels, and two are taken for every look.
    Screen::SetSize(384, 216);
    ReadBubblesOfTheRoad();
    for (const int level : levels) {
        Core::GameSetup::SetQuality(level);
        std::map<Outcome, int> outcomes;
        // Every level plays the same list, so the counts of the levels can be set side by side.
        for (const Swerve& swerve : swerves) {
            const Outcome outcome = Play(game, swerve);
            ++outcomes[outcome];
            if (outcome == Outcome::Hidden)
                std::printf("  hidden: %s from z %.0f, steering %+.0f for %.2f s\n", swerve.valley.c_str(),
                            swerve.fromZ, swerve.steering, swerve.seconds);
        }
        std::printf("level %d: %d in sight, %d hidden, %d drowned\n", level, outcomes[Outcome::InSight],
                    outcomes[Outcome::Hidden], outcomes[Outcome::Drowned]);
        std::fflush(stdout);
    }
}
