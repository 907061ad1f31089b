/*
 * Searches the real project folder for classes that nothing else names and checks known examples
 * of both outcomes. The answer depends on the sources and content as they are, so using or
 * removing one of these classes means changing its line here.
 */
#include "game/devtools/UnusedClasses.h"

#include "engine/platform/Folders.h"
#include "tests/support/TestGame.h"

namespace test {

TEST(UnusedClasses, AreThoseThatNeitherContentNorAnotherSourceNames) {
    const UnusedClasses::List unused = UnusedClasses::Find(Folders::Project());
    // A folder without an entry has no unused classes, so the answer is then false, as it is for a
    // name that doesn't exist.
    const auto isUnused = [&](const char* folder, const char* name) {
        const auto names = unused.find(folder);
        return names != unused.end() && names->second.contains(name);
    };
    EXPECT_TRUE(isUnused("game/vehicle/modules", "ABSModuleWrapper"));
    EXPECT_TRUE(isUnused("game/performance/cuts", "ShadowCutVolume")) << "only game/upward.txt names it";
    EXPECT_FALSE(isUnused("game/vehicle/modules", "FlipOverModuleWrapper")) << "in a template";
    EXPECT_FALSE(isUnused("game/vehicle/modules", "VehicleModule")) << "a base";
    EXPECT_FALSE(isUnused("game/screens/map", "MissionRouteGuidance")) << "makes itself";
    EXPECT_FALSE(isUnused("engine/canvas", "Photo")) << "made of files";
}

} // namespace test
