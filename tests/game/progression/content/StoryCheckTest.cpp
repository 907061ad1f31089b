/*
 * Breaks sound story content in one place at a time and checks that validation reports just that,
 * at the right spot. Each case starts a game of its own, adds talks to the translations, loads the
 * sound assets as a first file and the broken line as a second. Validation then starts from
 * TestContent, and its errors are taken from the log. The order of the two files matters, because
 * the expected position names the second.
 */
#include "engine/scene/Validation.h"
#include "tests/support/TestStory.h"

namespace test {

TEST(StoryCheck, RefusesBrokenContentWithFileAndLine) {
    // Each is the third line of a file that is otherwise sound, and a part of the one error that it gives.
    const std::pair<const char*, const char*> cases[] = {
        {R"("X": {"like": "Sound", "MissionId": "Sound"})", "there is another mission \"Sound\""},
        {R"("X": {"like": "Sound", "MissionId": "a|b"})", "separators"},
        {R"("X": {"like": "Sound", "MissionId": "a#b"})", "separators"},
        {R"("X": {"like": "Sound", "MissionId": ""})", "has no id"},
        {R"("X": {"like": "Other", "RevealedBy": {"Condition": "Nobody"}})",
         "there is no ConditionalConfig \"Nobody\""},
        {R"("X": {"like": "Other", "RevealedBy": {"Condition": "LORE_Moss"}})", "\"LORE_Moss\" is not among"},
        {R"("X": {"like": "Other", "RevealedBy": {"Condition": "Sound", "IntValue01": "CustomStep", "IntValue02": 1}})",
         "step 1"},
        {R"("X": {"like": "Other", "MedalGoal": {"Type": "Time"}})", "needs a limit"},
        {R"("X": {"like": "Other", "Steps": [{"SceneConfig": "Town", "POI": "A", "UnlockCarParts": true, "CarPartsToUnlock": ["Sail"]}]})",
         "there is no car part \"Sail\""},
        {R"("X": {"like": "Other", "Steps": [{"SceneConfig": "Town", "POI": "A", "CarPartsToUnlock": ["SKL_Winch"]}]})",
         "CarPartsToUnlock counts only with UnlockCarParts"},
        {R"("X": {"like": "Other", "ContractorTo": "Default"})", "ContractorTo, Default, has no name and face"},
        {R"("X": {"like": "Other", "AddressFrom": "Far/A"})", "the address \"Far/A\" names no point"},
        {R"("X": {"like": "Other", "Steps": []})", "1 to 31 steps"},
        {R"("X": {"like": "Other", "Steps": [{"SceneConfig": "Town", "POI": "B"}]})",
         "step 0: there is no point \"B\""},
        {R"("X": {"like": "Other", "Steps": [{"SceneConfig": "Town", "POI": "A", "GiveCargo": true, "CargoToGive": ["PKG_Piano"]}]})",
         "there is no package \"PKG_Piano\""},
        {R"("X": {"like": "Other", "Steps": [{"SceneConfig": "Town", "POI": "A", "Dialogue": true, "DialogId": "Hm"}]})",
         "there is no talk \"Hm\""},
        {R"("X": {"like": "Other", "Steps": [{"SceneConfig": "Town", "POI": "A", "Dialogue": true, "DialogId": "ALONE"}]})",
         "nobody speaks ALONE_00"},
        {R"("X": {"like": "Other", "Steps": [{"SceneConfig": "Town", "POI": "A", "Dialogue": true, "DialogId": "WHO"}]})",
         "there is no actor \"Ada\""},
        {R"("X": {"like": "Other", "Steps": [{"SceneConfig": "Town", "POI": "A", "Dialogue": true, "DialogId": "SPELT"}]})",
         "SPELT_00 has an unknown \"r_aktor\""},
        {R"("X": {"like": "Other", "Steps": [{"SceneConfig": "Town", "POI": "A", "Dialogue": true, "DialogId": "GAP"}]})",
         "ends before GAP_02"},
        {R"("X": {"like": "Other"}, "V": {"type": "VariableConfig", "ConditionalPair": {"Conditions": [{"Disabler": )"
         R"({"Condition": "V"}}]}})",
         "depends on itself"},
        {R"("X": {"like": "Other"}, "Far": {"type": "SceneConfig", "POIs": [{"Id": "A", "Address_Key": "ADDRESS_FORD"}]})",
         "another point \"A\""},
        {R"("X": {"like": "Other"}, "Far": {"type": "SceneConfig", "POIs": [{"Id": "B"}]})", "no Address_Key"},
        {R"("X": {"like": "Other", "MedalGoal": {"Type": "Basic"}})", "no MedalGoal"},
        {R"("X": {"like": "Other"}, "Far": {"type": "SceneConfig", "SceneGates": [{"Id": "G", "TargetConfig": "Town"}]})",
         "no partner"},
        {R"("X": {"like": "Other"}, "TestContent": {"type": "ContentCollection", "Scenes": [)"
         R"({"SceneName": "Moon", "Config": "Far"}]})",
         "there is no scene \"Moon\""},
        {R"("Forgotten": {"like": "Sound"}, "X": {"like": "Other"})", "Forgotten: it is not listed"},
    };
    for (const auto& [line, error] : cases) {
        // A new game for each case keeps the assets and the changed translations of one from
        // reaching the next.
        TestGame game;
        // Rows for the talks named in the cases. ALONE has no actor, WHO names Ada with a capital
        // letter, SPELT misspells the key, and GAP goes from 00 to 02, so the talk ends before its
        // last row.
        Assets::Load<TextAsset>("Translations")->text += "\nALONE_00;;;-;-;-;-\nWHO_00;r_actor=Ada;;-;-;-;-\n"
                                                         "SPELT_00;r_aktor=ada;;-;-;-;-\n"
                                                         "GAP_00;r_actor=ada;;-;-;-;-\nGAP_02;keep;;-;-;-;-\n";
        // Other is listed in Rest and not in TestContent. It must be listed somewhere, or it would
        // be reported as Forgotten is; but X takes over its MissionId, and in the same collection
        // the two would clash.
        game.AddAssets(R"({
            "Town": {"type": "SceneConfig", "POIs": [{"Id": "A", "Address_Key": "ADDRESS_FORD"}]},
            "Far": {"type": "SceneConfig"},
            "V": {"type": "VariableConfig"},
            "Sound": {"type": "MissionConfig", "MissionId": "Sound", "MedalGoal": {"Type": "NoSkill"},
                "ContractorFrom": "Nel", "ContractorTo": "Mick",
                "Steps": [{"SceneConfig": "Town", "POI": "A"}]},
            "Other": {"like": "Sound", "MissionId": "Other"},
            "Rest": {"type": "ContentCollection", "Missions": ["Other"]},
            "TestContent": {"type": "ContentCollection", "Missions": ["Sound", "X"], "Variables": ["V"],
                "Scenes": [{"SceneName": "AmberValley", "Config": "Town"}, {"SceneName": "ColdWater", "Config": "Far"}]}
        })");
        game.AddAssets(Format("{{\n\n{}\n}}", line));
        Validation validation;
        Assets::Load<ContentCollection>("TestContent")->Validate(validation);
        // Exactly one error is allowed, and it must hold both the position and the text, so a
        // second complaint about the same line fails the case too.
        EXPECT_THAT(game.log.TakeErrors(),
                    testing::ElementsAre(AllOf(testing::HasSubstr("Test2.json:3"), testing::HasSubstr(error))));
    }
}

} // namespace test
