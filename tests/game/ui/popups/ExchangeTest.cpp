/*
 * Plays the exchange of coins for scrap through simulated pad, mouse and finger input, and checks
 * both the texts on screen and the wallet. The fixture credits the wallet, opens the popup and
 * gives it half a second; the callback fills an answer that stays empty until the popup closes.
 * One test spawns a window of its own to add touch arrows, and the last steps the hold timing
 * directly, without a game.
 */
#include "engine/canvas/Rectangle.h"
#include "game/ui/popups/HoldRepeat.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIPopupView.h"
#include "tests/support/TestInterface.h"

namespace test {
namespace {

constexpr std::string_view k_PadUp = "<Gamepad>/dpad/up";

class ExchangeTest : public testing::Test, protected TestInterface {
protected:
    void Open(int coins, int scrap) {
        Console::Run(Format("AddCash {}", coins));
        Console::Run(Format("AddCurrencyScrap {}", scrap));
        PopupManager::ShowExchange("EXCHANGE_POPUP", wallet, [this](bool exchanged) { answer = exchanged; });
        Seconds(0.5f);
    }
    static std::string Amount() { return TextAt("Popups/Exchange/Content/Plate/Scrap"); }

    Ref<PlayerSetup> wallet = PlayerCar::ActiveSetup();
    std::optional<bool> answer;
};

TEST_F(ExchangeTest, BuysWhatTheCoinsAllowAndSellsItBack) {
    Open(100, 0);
    for (const float value : {1, 0}) // a tap within one frame counts
        Input::Queue({VirtualPlayer::Device(DeviceKind::Gamepad), &ControlLayout::Get(k_PadUp)}, {value, 0});
    Frames(3);
    EXPECT_EQ(Amount(), "1");
    // One scrap costs 35 coins: 100 coins pay for two and leave 30, while a third would need 105,
    // so the second of these taps changes nothing.
    for (int i = 0; i < 2; ++i)
        Tap(k_PadUp);
    EXPECT_EQ(std::tuple(Amount(), TextAt("Popups/Exchange/Content/Plate/Balances/Coins/Number")),
              std::tuple("2", "30"));
    Tap(k_South);
    EXPECT_EQ(std::tuple(wallet->MoneyValue(), wallet->ScrapValue(), Amount()), std::tuple(30, 2, "0"));

    Do("click Popups/Exchange/Content/Second");
    const Vec2 corner = At("Popups/Exchange/Content/Plate/More").Get<Rectangle>()->CanvasRect().At(Vec2(0.1f));
    Do(Format("click {} {}", corner.x, corner.y));
    Do("click Popups/Exchange/Content/Third");
    // One of the two scraps is sold, 30 + 35 = 65 coins. The answer is still empty because it
    // comes with the closing of the popup.
    EXPECT_EQ(std::tuple(wallet->MoneyValue(), wallet->ScrapValue(), answer), std::tuple(65, 1, std::nullopt));
    Tap(k_East);
    EXPECT_TRUE(answer == true && CanDrive());
}

TEST_F(ExchangeTest, SellingNeverOverflowsTheCoinsAndNothingCommittedIsNoExchange) {
    // One scrap sold makes 2,147,483,635 coins, which a 32-bit int still holds; a second would
    // pass 2,147,483,647, so the amount stops at 1 although ten are on hand.
    Open(2'147'483'600, 10);
    Tap("<Gamepad>/dpad/right");
    Tap(k_South); // of nothing
    Do("press pad PopupInput/SelectNorth 1", 1.1f);
    EXPECT_EQ(Amount(), "1");
    Tap(k_East);
    EXPECT_EQ(answer, false);
}

TEST_F(ExchangeTest, AStickHeldAtTheOpeningMustComeToRestFirst) {
    Move("<Gamepad>/leftStick/up", 1);
    Open(1000, 0);
    Seconds(0.5f);
    EXPECT_EQ(Amount(), "0");
    Move("<Gamepad>/leftStick/up", 0);
    Seconds(0.3f);
    Move("<Gamepad>/leftStick/up", 1);
    EXPECT_EQ(Amount(), "1");
}

TEST(Exchange, AWindowWithArrowsForFingersShowsThemOnlyToFingersAndLetsGoWhenAPadTakesOver) {
    TestInterface game(Profile::Phone);
    const Ref<Object> window = game.Spawn(R"({"template": "interface/popups/Exchange",
        "components": {"UIPopupExchangeView": {"m_Exchange": {"TouchArrows": "./Thumbs", "TouchArrowUp": "./Thumbs/Up"}}},
        "children": [{"name": "Thumbs", "components": {"Rectangle": {}}, "children": [{"name": "Up", "components": {
            "Rectangle": {"anchorMax": [0, 0], "anchoredPosition": [200, 200], "sizeDelta": [160, 160]}, "Image": {}}}]}]})",
                                          &game.At("Popups"));
    const auto amount = [&] { return std::stoi(window->FindChild("Content/Plate/Scrap")->Get<Text>()->text); };
    Console::Run("AddCash 9000");
    window->Get<UIPopupView>()->ShowExchange({}, PlayerCar::ActiveSetup(), {}, {}, {}, nullptr, nullptr);
    game.Seconds(0.5f);
    game.Do("touch 1 Thumbs/Up", 1);
    const int held = amount();
    EXPECT_GT(held, 3);

    // The finger is never lifted, so the count has to stop because of the change of device; one
    // more step may land before it does.
    InputController::ForceDetectedDevice(InputController::InputDeviceType::Gamepad);
    game.Seconds(1);
    EXPECT_FALSE(window->FindChild("Thumbs")->IsActive());
    EXPECT_LE(amount(), held + 1);
}

TEST(HoldRepeat, StepsOnceThenPausesThenSpeedsUp) {
    HoldRepeat repeat;
    const auto stepsIn = [&](int hundredths) {
        int steps = 0;
        while (hundredths-- > 0)
            steps += repeat.Advance(-1, 0.01f);
        return -steps;
    };
    EXPECT_EQ(stepsIn(35), 1);
    // The expected count fits a rate that climbs from 8 to 150 steps a second with the square of
    // time: the mean is 8 + 142 / 3, about 55.3, so 2.5 seconds give some 138 steps.
    EXPECT_NEAR(stepsIn(250), 2.5 * (8 + 142 / 3.0), 2);
    EXPECT_NEAR(stepsIn(100), 150, 1);
    // Turning round steps at once, without the pause that follows a first step.
    EXPECT_EQ(repeat.Advance(1, 0.01f), 1);
}

} // namespace
} // namespace test
