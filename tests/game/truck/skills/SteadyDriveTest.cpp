// The whole game with a loaded truck and its busiest skills, picture and all, down the length of each valley.
#include "engine/console/Console.h"
#include "engine/render/Rendering.h"
#include "engine/render/device/RecordingDevice.h"
#include "game/truck/PlayerCar.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

// Only events allocate: a bird calls, somebody is startled, a hold begins, a flag saves, a thing is first seen.
TEST(SteadyDrive, AllocatesInHardlyAnyFrame) {
    for (const auto& [valley, quality] : {std::pair("AmberValley", 5), {"ColdWater", 0}}) {
        SCOPED_TRACE(valley);
        TestGame game(valley);
        game.Frames(2);
        Console::Run(Format("call GameSetup.SetQuality {}", quality));
        for (const char* command :
             {"AddCash 2000", "AddCurrencyScrap 50", "Fit ENG_Hill", "Fit WHE_Mud", "Fit SKL_Gecko 1",
              "Fit SKL_Finder 2", "Fit SKL_Winch 3", "TestLoad 4 PKG_Coal", "follow Road 60", "press PrimarySkill 200"})
            Console::Run(command);
        Rendering::Recorder().SetRecording(true);
        game.Seconds(5);

        int frames = 0, allocating = 0;
        for (; PlayerCar::ActiveInstance()->GetObject().Position().z < 1450; ++frames) {
            ASSERT_LT(frames, 180 * 60) << "the truck is stuck";
            const AllocationCount allocations;
            game.Frames();
            allocating += allocations.Get() > 0;
        }
        EXPECT_LT(allocating, frames / 25);
    }
}

} // namespace
} // namespace test
