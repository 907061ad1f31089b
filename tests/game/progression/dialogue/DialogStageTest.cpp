/*
 * Reads lines of stage directions into dialog stages and writes them back. A line that begins with
 * keep starts from the stage before it, any other from the defaults, and writing names only the
 * differences. The second test does this for a whole talk.
 */
#include "game/screens/dialogue/UIDialogueController.h"
#include "tests/support/TestGame.h"

namespace test {

TEST(DialogStage, ALineChangesOnlyWhatItNames) {
    LogWatch log;
    const DialogStage previous{.RightCharacterName = "ada", .IsRightCharacterKnown = true};
    const auto read = [&](std::string_view line) {
        const auto exists = [](const std::string& key) { return key == "D_03_PC"; };
        return DialogStage::DeserializeFromString(line, &previous, "D_03", exists, [](auto& key) { return key + "!"; });
    };
    // Values that can't be read, such as speed=fast, leave the old ones in place. Without keep,
    // ada and her known flag are lost, which shows as r_actor=null and r_known=false against the
    // previous stage.
    for (const auto& [line, changes] : {std::pair("keep", "keep"),
                                        {"keep, r_actor=\"Old Man\", speed=2", "keep, r_actor=OldMan, speed=2"},
                                        {"keep, r_actor=\"A, \\\"B\"", "keep, r_actor=A,\\\"B"},
                                        {"keep, r_actor=null\nl_known=TRUE", "keep, r_actor=null, l_known=true"},
                                        {"keep, r_known=no, speed=fast, nonsense, mood=glum", "keep"},
                                        {"l_actor=moss", "keep, r_actor=null, l_actor=moss, r_known=false"}})
        EXPECT_EQ(read(line).SerializeToString(&previous, true), changes);
    EXPECT_EQ(log.Take("Unknown dialog key: mood"), 1);
    EXPECT_EQ(read("keep").TranslationID_Keyboard, "D_03_PC");
    EXPECT_EQ(read("keep").TextToShow, "D_03!");
    // An empty line gets no text, although the lookup would have given D_03!.
    EXPECT_EQ(read("").TextToShow, "");
}

TEST(DialogStage, ATalkCanBeRewrittenInFullAndCleanedUpAgain) {
    TestGame game;
    const auto talk = Object::Create("Talk")->Add<UIDialogueController>();
    talk->DeserializeStages({"keep, r_actor=tilda", "keep", "keep, speed=2"}, {"DIAL_0101A_00", "B", "C"});
    EXPECT_EQ(talk->DialogStages[0].TextToShow, "You're late.");
    talk->SerializeStagesFull();
    EXPECT_EQ(talk->SerializedStages, "r_actor=tilda, speed=1.5\nr_actor=tilda, speed=1.5\nr_actor=tilda, speed=2");
    talk->CleanupSerializedStages();
    // The second line equals the first and shrinks to keep; the third differs only in speed.
    EXPECT_EQ(talk->SerializedStages, "r_actor=tilda, speed=1.5\nkeep\nkeep, speed=2");
    talk->SerializeStages();
    EXPECT_THAT(talk->SerializedStages, testing::EndsWith("ui_anim=null, speed=1.5\nkeep\nkeep, speed=2"));
}

} // namespace test
