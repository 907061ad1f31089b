// Nothing of a run is left when the next one begins in the same process.
#include "engine/console/Console.h"
#include "game/truck/PlayerCar.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

struct Record {
    std::map<std::string, std::string> statics; // those that are described, as it begins
    std::vector<Vec3> way;                      // the truck's, once a second
};

std::map<std::string, std::string> DescribedStatics() {
    std::map<std::string, std::string> values;
    for (const TypeInfo* type : TypeInfo::All())
        for (const FieldInfo& field : type->Fields())
            if (field.IsStatic())
                values[Format("{}.{}", type->Name(), field.name)] = field.In(nullptr).Write().Dump();
    return values;
}

Record DriveAndUseThings() {
    TestGame game("AmberValley");
    Record run{.statics = DescribedStatics()};
    Console::Run("follow Road 50");
    for (const char* command : {"AddCash 3000", "Fit SKL_Boost 1", "press pad PrimarySkill 1", "Fit SKL_PayLater 2",
                                "Fit SKL_Snorkel 1", "AllowNoCargo", "HUD.Hide", "showarrow", "SetTimer 300",
                                "Camera.Free", "Camera.Normal", "press pad Horn 1"}) {
        Console::Run(command);
        game.Seconds(1);
        run.way.push_back(PlayerCar::ActiveInstance()->GetObject().Position());
    }
    return run;
}

TEST(SecondRun, BeginsAndDrivesAsTheFirstDid) {
    const Record first = DriveAndUseThings(), second = DriveAndUseThings();
    for (const auto& [name, value] : second.statics)
        EXPECT_EQ(value, first.statics.at(name)) << name;
    EXPECT_EQ(second.way, first.way);
}

} // namespace
} // namespace test
