/*
 * Checks how CSV files of texts merge into one table, how their mistakes are reported, and how
 * Arabic letters get their joined forms. The table tests write files into a temporary folder and
 * compare the joined text or the message.
 */
#include "tools/cook/text/TextTables.h"
#include "tests/support/TestGame.h"
#include "tools/cook/text/ArabicShaping.h"

namespace test {
namespace {

TEST(TextTables, FilesWithDifferentLanguagesBecomeOneTable) {
    TemporaryFolder folder;
    WriteFile(folder.path / "a.csv", "// a remark\nkey;data;note;en;ja\r\nYES;;a note;Yes;はい\r\n\r\n");
    WriteFile(folder.path / "story/b.csv", "key;data;note;de;en\nTALK_00;actor=ada;;Eier!;Eggs!");
    EXPECT_EQ(JoinTextTables(folder.path), "key;data;note;en;ja;de\n"
                                           "TALK_00;actor=ada;content/text/story/b.csv:2;Eggs!;;Eier!\n"
                                           "YES;;content/text/a.csv:3;Yes;はい;");
}

TEST(TextTables, MistakesNameFileAndLine) {
    // The second case has an unquoted semicolon in its text, which makes a fifth cell under a
    // header of four.
    for (const auto& [text, complaint] :
         {std::pair{"YES;;;Yes", "a.csv:1: the header"},
          {"key;data;note;en\nYES;;;Yes; please", "a.csv:2: 5 cells"},
          {"key;data;note;en\nYES;;;Yes\nYES;;;Aye", "a.csv:3: the key YES is already in content/text/a.csv:2"}}) {
        TemporaryFolder folder;
        WriteFile(folder.path / "a.csv", text);
        EXPECT_THAT([&] { JoinTextTables(folder.path); },
                    testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(complaint)));
    }
}

TEST(ArabicShaping, LettersTakeTheFormOfTheirPlaceInTheWord) {
    EXPECT_EQ(ShapeArabic("قبل"), "\uFED7\uFE92\uFEDE");                // initial, medial, final
    EXPECT_EQ(ShapeArabic("دار 12"), "\uFEA9\uFE8D\uFEAD 12");          // letters that join nothing after them
    // Four letters become three signs. The ligature takes its final form after the first letter,
    // and as it joins nothing after it, the last letter stands alone.
    EXPECT_EQ(ShapeArabic("سلام"), "\uFEB3\uFEFC\uFEE1");               // the ligature of lam and alef
    EXPECT_EQ(ShapeArabic("\u0628\u064E\u0628"), "\uFE91\u064E\uFE90"); // a vowel mark doesn't part them
}

} // namespace
} // namespace test
