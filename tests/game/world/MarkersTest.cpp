// Components that only hold an author's notes.
#include "engine/physics/Collider.h"
#include "game/world/creatures/NPCJumpArea.h"
#include "game/world/scenery/DesignIdentifier.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

// A class or field that a file can't name is an error in the log.
TEST(Markers, CanBeAuthored) {
    TestGame game;
    // A "." refers to the object itself and ".:ColorDJ" to a component on it, so one object can
    // fill every reference.
    const Ref<Object> marked = game.Spawn(R"({"components": {"SoundSource": {}, "ColorDJ": {},
        "DesignIdentifier": {"m_ObjectType": "CameraVolume", "m_CustomMesh": "log", "m_IncludeChildren": true},
        "ElectricLinesAligner": {"targetMesh": "log", "transformationAxis": "NegativeY", "endSliceFraction": 0.1},
        "CustomObjectsGroup": {"DeveloperNote": "mine", "Objects": ["."]},
        "SheepAudioLimiter": {"audioSource": ".", "sheepController": ".:ColorDJ"},
        "VehicleAudioController": {"baseVolume": 1, "clips": ["Sound/Drip1"], "source": "."},
        "ZombieTrainEngineLayerComponent": {"clip": "Sound/NoticeEngineLow"}}})");
    game.Frames();
    // The eight classes written above, so one that was skipped would show here as well.
    EXPECT_EQ(marked->GetAll<Component>().size(), 8u);
    // The mask holds one bit for each type, and CameraVolume is bit 2. The second mask sets the
    // four bits around it and must not match.
    EXPECT_TRUE(DesignIdentifier::IsRendered(0b00100, DesignObjectType::CameraVolume));
    EXPECT_FALSE(DesignIdentifier::IsRendered(0b11011, DesignObjectType::CameraVolume));
}

// A collider counts as a creature's by the NPCController beside it, so the area's own collider is
// refused. Both objects sit at the origin, which means that the sheep is inside the trigger for
// the whole 0.2 s and still must not be moved.
TEST(Markers, AJumpAreaKnowsACreatureAndLeavesItAlone) {
    TestGame game;
    const auto area =
        game.Spawn(R"({"components": {"BoxCollider": {"isTrigger": true}, "NPCJumpArea": {"JumpTarget": "."}}})")
            ->Get<NPCJumpArea>();
    const Ref<Object> sheep = game.Spawn(R"({"components": {"BoxCollider": {}, "NPCController": {}}})");
    EXPECT_TRUE(area->ReportJump(*sheep->Get<Collider>()));
    EXPECT_FALSE(area->ReportJump(*area->MyCollider));
    game.Seconds(0.2f);
    EXPECT_EQ(sheep->Position(), Vec3(0));
}

} // namespace
} // namespace test
