/*
 * Follows the player's settings from the stored text to the things they control: frame rate,
 * quality, brightness and volumes. The settings tests first start a small scene whose initialiser
 * brings up GameSetup, then change values through its static setters and watch the stored text,
 * the events and the screen. Events come with a later frame and not from within the setters, so a
 * test has to run frames before it looks. The last test is plain arithmetic on refresh rates and
 * needs no game.
 */
#include "engine/platform/Prefs.h"
#include "engine/render/Quality.h"
#include "engine/render/lighting/PostVolume.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/settings/BrightnessController.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/foundation/settings/RealFrameRates.h"
#include "game/session/QuorinSceneManager.h"
#include "tests/support/TestGame.h"

namespace test {

using Core::GameSetup;

namespace {

// The frames give the startup layers time to run, after which GameSetup has read or created its
// settings.
void StartSettings(TestGame& game) {
    game.LoadScene(R"([{"components": {"GameInitializer": {}, "GameInitializerLauncher": {}}},
                       {"components": {"GameSetup": {}}}])");
    game.Frames(10);
}

std::string Stored() {
    return Prefs::GetString(GameSetup::SetupPrefsKey);
}

} // namespace

TEST(Settings, AFirstStartAndADamagedTextBothStoreTheDefaults) {
    // The second text lacks its closing brace. It is reported as one error, whereas an empty text
    // is simply a first start and reports nothing.
    for (const std::string stored : {"", "{\"FPS\": 3"}) {
        TestGame game;
        Prefs::SetString(GameSetup::SetupPrefsKey, stored);
        StartSettings(game);
        EXPECT_EQ(game.log.TakeErrors().size(), stored.empty() ? 0u : 1u);
        EXPECT_EQ(Stored(), R"({"SelectedLanguageCode":"en","QualityLevel":5,"ResolutionX":640,"ResolutionY":360,)"
                            R"("Display":0,"FullScreenMode":1,"FPS":60,"Brightness":0.5,"MusicVolume":1,"SFXVolume":1,)"
                            R"("DialogueVolume":1,"ControlProfile":1,"DrivingAssist":false})");
        EXPECT_EQ(Screen::TargetFrameRate(), 60);
        EXPECT_EQ(Prefs::GetInt("COMPAT_VERSION"), 3);
    }
}

TEST(Settings, EachSetterRaisesOnlyWhatChangedAndARevertUndoesAll) {
    TestGame game;
    StartSettings(game);
    const std::string before = Stored();
    // Taken before the changes, so it can put them back at the end.
    const auto copy = GameSetup::CopyCurrentSetup();
    std::string raised;
    GeneralMediator::FPSChanged.Subscribe([&](int fps) { raised += Format("fps {} ", fps); });
    GeneralMediator::BrightnessChanged.Subscribe([&](float value) { raised += Format("brightness {} ", value); });
    GeneralMediator::SFXVolumeChanged.Subscribe([&](float value) { raised += Format("effects {} ", value); });

    // 60 is already the frame rate, so this call alone would raise nothing.
    GameSetup::SetFPS(60);
    GameSetup::SetBrightnessValue(0.52f);
    GameSetup::SetFPS(-2);
    GameSetup::SetBrightnessValue(0.53f);
    GameSetup::SetMusicVolume(0.2f);
    EXPECT_EQ(raised, "");
    game.Frames();
    // Only the last value of each setting is raised, so 0.52 never shows. Changing the music
    // volume raises the effects volume too, although it is still 1.
    EXPECT_EQ(std::exchange(raised, ""), "fps -2 brightness 0.53 effects 1 ");
    // A setting of -2 becomes a target of 1000.
    EXPECT_EQ(Screen::TargetFrameRate(), 1000);

    GameSetup::UpdateCurrentSetup(*copy);
    game.Frames(10);
    EXPECT_EQ(raised, "fps 60 brightness 0.5 effects 1 ");
    EXPECT_EQ(Stored(), before);
}

TEST(Settings, AnotherScreenGetsItsOwnFrameRate) {
    TestGame game;
    StartSettings(game);
    // A target left over from another screen must be worked out again from the setting when the
    // refresh rate changes.
    Screen::SetTargetFrameRate(72); // as for 144 Hz
    Screen::RefreshRateChanged.Raise();
    EXPECT_EQ(Screen::TargetFrameRate(), 60);
}

TEST(Settings, TheBenchmarkChoosesTheQualityOfAFirstStart) {
    // The limits are exclusive: a phone needs more than 120 for level 1 and a PC more than 200 for
    // level 5. A desktop stores its settings at the start and stays at 5 even with a result of 1.
    const std::tuple<Profile, int, int> cases[] = {{Profile::Phone, 120, 0},
                                                   {Profile::Phone, 121, 1},
                                                   {Profile::Pc, 200, 0},
                                                   {Profile::Pc, 201, 5},
                                                   {Profile::Desktop, 1, 5}};
    for (const auto& [profile, result, quality] : cases) {
        TestGame game({}, profile);
        StartSettings(game);
        EXPECT_EQ(Stored().empty(), profile != Profile::Desktop);
        GameSetup::ApplyGpuBenchmarkResult(result);
        EXPECT_EQ(Quality::Level(), quality) << result;
        EXPECT_THAT(Stored(), testing::HasSubstr(Format("\"QualityLevel\":{}", quality)));
    }
}

TEST(Settings, BrightnessIsAnExposureThatSurvivesSceneLoads) {
    TestGame game;
    const auto exposure = [] { return PostVolume::PostExposureFor(LayerMask::Of(Layer::UI)); };
    // The volume is made on first use, so a fresh game has none.
    EXPECT_FALSE(World::FindObject("BrightnessVolume"));
    BrightnessController::SetBrightness(-3);
    game.LoadScene("[]");
    EXPECT_FLOAT_EQ(exposure(), -1.5f);

    // The value is stored directly and the game restarted, which shows that brightness is read
    // back from the preferences.
    Prefs::SetInt("Brightness", 25);
    game.Restart();
    EXPECT_FLOAT_EQ(exposure(), 1.5f);
    // 10 is the neutral value, and the volume is switched off instead of applying an exposure of
    // nothing.
    BrightnessController::SetBrightness(10);
    EXPECT_FALSE(World::FindFirst<PostVolume>()->IsEnabled());
}

TEST(Settings, FrameRatesAreWholeNumbersOfRefreshes) {
    using Core::RealFrameRates;
    // The refresh is divided by a whole number and the nearest result wins. For 144 Hz and 60,
    // both 72 and 48 are 12 away and the lower is taken, while "at least" gives 72. An unknown
    // refresh counts as 60 Hz: 24 gives 60 / 3 = 20, or 30 for "at least". The last number of a
    // step is the rate rounded up, so 28.8 becomes 29 and satisfies a request for 29.
    const std::tuple<double, int, Core::RealFrameRate, int> cases[] = {
        {60, 30, {2, 30, 30}, 30},       {90, 60, {2, 45, 45}, 90},     {144, 60, {3, 48, 48}, 72},
        {59.94, 60, {1, 59.94, 60}, 60}, {60, 1000, {1, 60, 60}, 1000}, {NAN, 24, {3, 20, 20}, 30},
        {144, 29, {5, 28.8, 29}, 29},    {165, 29, {6, 27.5, 28}, 33}};
    for (const auto& [refresh, request, step, atLeast] : cases) {
        EXPECT_EQ(RealFrameRates::StepFor(refresh, request).ToString(), step.ToString());
        EXPECT_EQ(RealFrameRates::TargetFrameRateAtLeast(refresh, request), atLeast) << refresh << " " << request;
    }
    EXPECT_EQ(RealFrameRates::CanonicalTargetFrameRate(1000, 64), 0);
    // Index 3 is the fourth step, 165 / 4 = 41.25, whose target is rounded up to 42.
    EXPECT_EQ(RealFrameRates::Enumerate(165, 29).at(3).ToString(), "41.25 Hz (1/4 vsync, targetFrameRate 42)");
}

} // namespace test
