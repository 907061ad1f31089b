#include "game/rendering/helpers/GeneralHelpers.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

TEST(GeneralHelpers, WalksParentsFirstAndMeetsWhatIsAddedOnTheWay) {
    TestGame game;
    const Ref<Object> root = game.Spawn(R"({"children": [{"name": "A", "children": [{"name": "1"}]}, {"name": "B"}]})");
    std::string names;
    const auto visit = [&](Object& object) {
        names += object.Name();
        if (object.Name() == "A")
            Object::Create("C", root);
    };
    GeneralHelpers::IterateThroughHierarchy(*root, visit, false);
    EXPECT_EQ(names, "A1BC");

    std::vector<Ref<Object>> children = root->Children();
    children[1]->DestroyNow();
    GeneralHelpers::ReallocRemoveNullsArray(children);
    EXPECT_TRUE(GeneralHelpers::AreStructurallyEqual(children, root->Children()));
}

TEST(GeneralHelpers, DropsEmptySlotsAndComparesByIdentity) {
    TestGame game;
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
    note->SetActive(true);
    EXPECT_FALSE(note->IsActiveSelf());
}

} // namespace
} // namespace test
