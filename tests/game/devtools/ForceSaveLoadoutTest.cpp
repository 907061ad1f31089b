/*
 * Checks how a loadout text is parsed into sections with a list of errors, and how loosely written
 * part names are matched to the database. A bad line is reported and skipped, and parsing goes on.
 */
#include "game/devtools/ForceSaveLoadout.h"
#include "tests/support/TestYard.h"

namespace test {

using testing::ElementsAre;

TEST(ForceSaveLoadout, MergesSectionsAndNamesEveryMistake) {
    // Keys ignore case and names are trimmed. In a repeated section scrap adds up, 10 + 5 = 15,
    // while the later skill replaces the earlier one.
    const auto loadout = ForceSaveLoadout::Parse("part A\r\n[ M1 ]\nPart  Wheels A\nscrap 10\n# note\n[M1]\nscrap 5\n"
                                                 "skill2 B\nskill2 C\nscrap -1\ncolour red\npart\n[M2\npart D\n[]");
    ASSERT_EQ(loadout.Sections.size(), 1u);
    const auto& section = *loadout.GetSection("M1");
    EXPECT_THAT(section.Parts, ElementsAre("Wheels A"));
    EXPECT_EQ(section.Skill2, "C");
    EXPECT_EQ(section.Scrap, 15);
    EXPECT_FALSE(loadout.GetSection("m1"));
    EXPECT_THAT(loadout.Errors,
                ElementsAre("Line 1: entry 'part A' is outside of any section.",
                            "Line 6: duplicated section 'M1', entries were merged.",
                            "Line 10: invalid scrap amount '-1'.", "Line 11: unknown key 'colour'.",
                            "Line 12: entry 'part' has no value.", "Line 13: malformed section header '[M2'.",
                            "Line 14: entry 'part D' is outside of any section.", "Line 15: empty section header."));
}

TEST(ForceSaveLoadout, FindsPartsByLooseNames) {
    TestYard yard;
    const auto& parts = CarPartsDatabase::Instance()->CarPartsCollection->CarParts;
    for (const char* token : {"eng_hill", "ENG-hill", "part eng hill"})
        EXPECT_EQ(ForceSaveLoadout::ResolveCarPart(parts, token), &yard.Part("ENG_Hill")) << token;
    // Nothing is left of this name without its separators, and that must match no part instead of
    // the first one.
    EXPECT_FALSE(ForceSaveLoadout::ResolveCarPart(parts, "--"));
}

} // namespace test
