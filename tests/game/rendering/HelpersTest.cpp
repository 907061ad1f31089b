/*
 * Checks small helpers: walking a tree of objects, pruning and comparing lists of them, hiding
 * notes in play and reading authored records from an object's description. Each test starts a game
 * of its own and spawns the few objects it needs.
 */
#include "game/rendering/foliage/FluffyMeshGenerator.h"
#include "game/rendering/helpers/GeneralHelpers.h"
#include "game/rendering/helpers/MeshGenerator.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

TEST(GeneralHelpers, WalksParentsFirstAndMeetsWhatIsAddedOnTheWay) {
    TestGame game;
    const Ref<Object> root = game.Spawn(R"({"children": [{"name": "A", "children": [{"name": "1"}]}, {"name": "B"}]})");
    std::string names;
    const auto visit = [&](Object& object) {
        names += object.Name();
        // Adds to the root while its children are being walked, so the walk must not rely on a
        // list taken at the start.
        if (object.Name() == "A")
            Object::Create("C", root);
    };
    GeneralHelpers::IterateThroughHierarchy(*root, visit, false);
    // A comes before its child 1, then B, and C last because it was appended.
    EXPECT_EQ(names, "A1BC");

    // A copy, in which the destroyed B leaves an empty slot while the root's own list closes up.
    std::vector<Ref<Object>> children = root->Children();
    children[1]->DestroyNow();
    GeneralHelpers::ReallocRemoveNullsArray(children);
    EXPECT_TRUE(GeneralHelpers::AreStructurallyEqual(children, root->Children()));
}

TEST(GeneralHelpers, DropsEmptySlotsAndComparesByIdentity) {
    TestGame game;
    // Equal names, so only identity can tell the two orders below apart.
    const Ref<Object> a = Object::Create("Twin"), b = Object::Create("Twin");
    std::vector<Ref<Object>> slots{a, nullptr, b};
    GeneralHelpers::ReallocRemoveNullsArray(slots);
    EXPECT_TRUE(GeneralHelpers::AreStructurallyEqual(slots, {a, b}));
    EXPECT_FALSE(GeneralHelpers::AreStructurallyEqual(slots, {b, a}));
}

TEST(HideInPlay, StaysHiddenHoweverOftenItIsShown) {
    TestGame game;
    const Ref<Object> note = game.Spawn(R"({"components": {"HideInPlay": {}}})");
    EXPECT_FALSE(note->IsActiveSelf());
    // Showing it has to be undone at once, as no frame runs before the check.
    note->SetActive(true);
    EXPECT_FALSE(note->IsActiveSelf());
}

TEST(AuthorsRecords, AreReadFromAFile) {
    TestGame game;
    const Ref<Object> notes = game.Spawn(R"({"components": {"MeshGenerator": {"Points": [[1, 2, 3]]},
        "FluffyMeshGenerator": {"BaseMesh": "cube", "SliceAbove": 2, "RandomColors": ["ff0000", "00ff00"]}}})");
    EXPECT_THAT(notes->Get<MeshGenerator>()->Points, testing::ElementsAre(Vec3(1, 2, 3)));
    // Given by name in the description, so the mesh must have been found and not just the text
    // read.
    EXPECT_TRUE(notes->Get<FluffyMeshGenerator>()->BaseMesh);
    EXPECT_EQ(notes->Get<FluffyMeshGenerator>()->SliceAbove, 2);
}

} // namespace
} // namespace test
