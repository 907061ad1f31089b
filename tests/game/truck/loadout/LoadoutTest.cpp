/*
 * Checks how the truck's loadout and wallet survive storage as one JSON record in Prefs. The tests
 * write or change that record, let the yard load it again, and compare parts, money and log lines
 * with what should remain. PlayerSetup is the way in for fitting, buying and unlocking, while
 * PlayerDataLoader turns the record into text and back. Since the record is shared by all copies
 * of the truck, several tests look at the stored text as well as at the setup in memory.
 */
#include "game/foundation/GeneralMediator.h"
#include "game/progression/ContentManager.h"
#include "game/truck/loadout/PlayerDataLoader.h"
#include "tests/support/FullDisk.h"
#include "tests/support/TestYard.h"

namespace test {

using testing::ElementsAre;

constexpr std::string_view k_Key = "PlayerDataLoader";

TEST(Loadout, ANewGameStoresTheAuthoredTruck) {
    TestYard yard;
    // The whole text is compared, so a change in field order, field names or defaults fails here
    // and has to be weighed against records that players already have.
    EXPECT_EQ(Prefs::GetString(k_Key),
              R"({"Engine":"ENG_Farm","Steering":"STE_Loose","Suspension":"SUS_Cart","Wheels":"WHE_Road",)"
              R"("Brakes":"BRA_Hope","CarBody":"BOD_Round","BodyColor":"COL_Red","CargoSpace":"BED_Small",)"
              R"("Skills":{"PrimarySkill":"","SecondarySkill":"","TertiarySkill":"","Horn":"SKL_Horn",)"
              R"("Lights":"SKL_Lamps"},"Currency_Coins":0,"Currency_Scrap":0,"ReadyParts":[],"UnlockedCarParts":[]})");
    for (const CarPartType category : k_SinglePartCategories)
        EXPECT_TRUE(yard.setup->ContainsPart(CarPartsDatabase::GetDefaultCarPart(category))) << ToText(category);
}

// A record that can't be read as a whole is set aside under a second key, while one that merely
// names unknown parts is not. In both cases the truck must still end up with parts that work.
TEST(Loadout, ABadRecordGivesALogLineAndATruckThatDrives) {
    const struct {
        std::string record, logLine;
        bool isDamaged;
    } cases[] = {
        {R"({"Engine":"ENG_Hill","Currency_Co)", "can't be read", true},
        {R"({"Engine":5})", "can't be read", true},
        {"null", "can't be read", true},
        {"", "No PlayerData found", false},
        {"{}", "names no part", false},
        {R"({"Engine":"WHE_Mud"})", "'WHE_Mud' is not in the catalogue under Engine", false},
        {R"({"Engine":"Warp","Wheels":"Skis","CarBody":"?","BodyColor":"Plaid","CargoSpace":"ENG_Hill",
             "Skills":{"PrimarySkill":"Wings","Horn":"Tuba"}})",
         "is not in the catalogue", false},
        {R"({"Engine":"Warp","Wheels":null,"Skills":null,"ReadyParts":null,"Future":1})", "'Warp' is not", false},
    };
    for (const auto& [record, logLine, isDamaged] : cases) {
        SCOPED_TRACE(record);
        TestYard yard;
        // Takes the matching lines left from the yard's own start, so that the count after Reload
        // speaks for this record alone.
        yard.log.Take(logLine);
        Prefs::SetString(k_Key, record);
        yard.Reload();
        EXPECT_GT(yard.log.Take(logLine), 0);
        // Only the damaged records are kept for rescue. An empty or merely odd one leaves the
        // second key without text.
        EXPECT_EQ(Prefs::GetString("PlayerDataLoader_DAMAGED"), isDamaged ? record : "");

        yard.TakeControls();
        yard.vehicle->powertrain->engine.FlyingStart();
        yard.controls.throttle = 1;
        // Reaching 30 km/h within 5 s shows that the engine, wheels and the rest were really
        // replaced by usable parts, and not just that loading returned.
        EXPECT_TRUE(yard.RunUntil([&] { return yard.vehicle->SpeedKmh() > 30; }, 5));
    }
}

// Damage to one entry of the record resets that entry and leaves its neighbours as they were, even
// when the text breaks off in the last array.
TEST(Loadout, ADamagedEntryCostsNoMoreThanItself) {
    const std::string record =
        R"({"Engine":"ENG_Hill","Steering":"STE_Loose","Suspension":"SUS_Cart","Wheels":"WHE_Mud",)"
        R"("Brakes":"BRA_Hope","CarBody":"BOD_Round","BodyColor":"COL_Red","CargoSpace":"BED_Small",)"
        R"("Skills":{"PrimarySkill":"SKL_Ram","SecondarySkill":"","TertiarySkill":"","Horn":"SKL_Horn",)"
        R"("Lights":"SKL_Lamps"},"Currency_Coins":1234,"Currency_Scrap":56,"ReadyParts":["ENG_Hill","WHE_Mud"],)"
        R"("UnlockedCarParts":["SKL_Ram"]})";
    // Replacing whole by damaged in the good record gives the input, and replacing lost by instead
    // gives the expected output. For example, scrap of 56 becomes 99999999999, which is too large
    // for an int, and comes back as 0 with the 1234 coins untouched. An empty lost means that
    // nothing may be lost, as with the stray quote after the colour.
    const struct {
        const char *whole, *damaged, *lost, *instead;
    } cases[] = {
        {R"("WHE_Mud","Brakes")", R"(7,"Brakes")", R"("WHE_Mud","Brakes")", R"("WHE_Road","Brakes")"},
        {R"("SKL_Ram","Sec)", R"({"a":1},"Sec)", R"("SKL_Ram","Sec)", R"("","Sec)"},
        {"1234", R"("many")", "1234", "0"},
        {"56", "99999999999", "56", "0"},
        {R"(["ENG_Hill","WHE_Mud"])", "7", R"(["ENG_Hill","WHE_Mud"])", "[]"},
        {R"(["ENG_Hill",)", "[null,", R"(["ENG_Hill",)", "["},
        {R"("COL_Red")", R"("COL_Red"")", "", ""},
        {R"(["SKL_Ram"]})", R"(["SKL_)", R"(["SKL_Ram"]})", "[]}"},
    };
    TestYard yard;
    // An empty search text has no sensible replacement, so it yields the record as it is.
    const auto with = [&](std::string_view what, std::string_view instead) {
        return what.empty() ? record : ReplaceAll(record, what, instead);
    };
    for (const auto& [whole, damaged, lost, instead] : cases) {
        const std::string text = with(whole, damaged);
        // The text is parsed and written out again, so one comparison covers the entry that was
        // reset and those that had to stay.
        EXPECT_EQ(PlayerDataLoader::GetSerializedData(PlayerDataLoader::LoadData(text)), with(lost, instead)) << text;
    }
}

// The lights follow the record when the name is known; the unknown name falls back to the authored
// lamps.
TEST(Loadout, TheStoredLightsAreFittedAgain) {
    TestYard yard;
    yard.setup->MutateStoredData([](PlayerData& record) { record.UpdateLights("SKL_Violet"); });
    yard.Reload();
    EXPECT_EQ(PartName(yard.setup->Configuration.SkillsSetup.Lights), "SKL_Violet");

    yard.setup->MutateStoredData([](PlayerData& record) { record.UpdateLights("Candles"); });
    yard.Reload();
    EXPECT_EQ(PartName(yard.setup->Configuration.SkillsSetup.Lights), "SKL_Lamps");
}

TEST(Loadout, ACleanLoadStoresNothingAndTheDefaultsKeepTheWallet) {
    TestYard yard;
    yard.Fit({"ENG_Hill", "SKL_Ram"});
    yard.setup->GainMoney(70);
    const std::string stored = Prefs::GetString(k_Key);
    yard.setup->LoadCleanConfiguration();
    // The clean load shows an empty wallet but keeps the fitted engine, and it must not write that
    // empty wallet over the stored 70 coins.
    EXPECT_EQ(yard.setup->MoneyValue(), 0);
    EXPECT_EQ(yard.setup->GetPartName(CarPartType::Engine), "ENG_Hill");
    EXPECT_EQ(Prefs::GetString(k_Key), stored);

    // Loads the stored record again after the clean load, then stores the defaults: engine and
    // skill go back to the authored ones while the 70 coins stay.
    yard.setup->LoadConfiguration();
    yard.setup->SaveDefaultConfiguration();
    const PlayerData record = *PlayerDataLoader::LoadData();
    EXPECT_EQ(record.Engine, "ENG_Farm");
    EXPECT_EQ(record.Skills.PrimarySkill, "");
    EXPECT_EQ(record.Currency_Coins, 70);
}

// Putting a skill into a second slot moves it, so the first slot becomes empty. That is why
// uninstalling needs the part alone and no slot.
TEST(Loadout, ASkillIsInOneSlotAtMost) {
    TestYard yard;
    yard.setup->ApplySkill(SkillSlot::Primary, "SKL_Ram");
    yard.setup->ApplySkill(SkillSlot::Tertiary, "SKL_Ram");
    EXPECT_EQ(yard.setup->GetPartName(SkillSlot::Primary), "");
    EXPECT_TRUE(yard.setup->ContainsPart(&yard.Part("SKL_Ram")));
    yard.setup->UninstallSkill(&yard.Part("SKL_Ram"));
    EXPECT_EQ(PlayerDataLoader::LoadData()->Skills.TertiarySkill, "");
}

TEST(Wallet, NeverShrinksByAGainAndNeverOverflows) {
    TestYard yard;
    yard.setup->GainMoney(2147483640);
    yard.setup->GainMoney(-50);
    // The balance is 7 below the largest int, 2147483647. A gain of 10 does not fit and is dropped
    // whole instead of filling up the last 7, and the negative gain before it changes nothing
    // either.
    yard.setup->GainMoney(10);
    EXPECT_EQ(yard.setup->MoneyValue(), 2147483640);
    yard.setup->GainScrap(1);
    // A negative count sells scrap. One piece brings 35 coins, which is more than the 7 that still
    // fit, so the sale is refused and the scrap kept.
    EXPECT_FALSE(yard.setup->TryExchangeScrap(-1));
    // The cost of this many pieces at 35 coins each is far beyond an int; a product that wrapped
    // round could look affordable.
    EXPECT_FALSE(yard.setup->TryExchangeScrap(2147483647));
}

// Scrap costs 35 coins apiece in both directions, so two pieces need 70 and 69 are not enough.
TEST(Wallet, PaysAndExchangesOnlyWhatItHolds) {
    TestYard yard;
    PlayerSetup& wallet = *yard.setup;
    wallet.GainMoney(69);
    EXPECT_FALSE(wallet.TryExchangeScrap(2));
    wallet.GainMoney(1);
    EXPECT_TRUE(wallet.TryExchangeScrap(2));
    // Only two pieces are held, so three can't be sold.
    EXPECT_FALSE(wallet.TryExchangeScrap(-3));
    // The exchange used up all the coins. The scrap alone would do, but a payment goes through
    // whole or not at all, so both pieces are still there below.
    EXPECT_FALSE(wallet.TryPay(1, 1));

    std::vector<std::string> told;
    wallet.MoneyValueChanged.Subscribe([&](int coins) { told.push_back(Format("{} coins", coins)); });
    wallet.ScrapValueChanged.Subscribe([&](int scrap) { told.push_back(Format("{} scrap", scrap)); });
    // Paying no coins raises no coin event, hence "1 scrap" stands alone at the front. The sale
    // that follows changes both values and reports the coins first.
    EXPECT_TRUE(wallet.TryPay(0, 1));
    EXPECT_TRUE(wallet.TryExchangeScrap(-1));
    EXPECT_THAT(told, ElementsAre("1 scrap", "35 coins", "0 scrap"));
}

TEST(Wallet, BuysWithExactlyThePriceAndTakesAllOfIt) {
    TestYard yard;
    for (const char* name : {"ENG_Hill", "COL_Pink"}) {
        const CarPart& part = yard.Part(name);
        // The wallet holds exactly the price in each round, because the purchase before it has
        // left nothing over.
        yard.setup->GainMoney(part.Price());
        yard.setup->GainScrap(part.ScrapPrice());
        EXPECT_TRUE(yard.setup->TryBuyCarPart(part));
        EXPECT_EQ(yard.setup->MoneyValue(), 0);
        EXPECT_EQ(yard.setup->ScrapValue(), 0);
    }
}

TEST(Wallet, ThatIsMissingFromTheRecordIsThatOfANewGame) {
    TestYard yard;
    Prefs::SetString("PlayerDataLoader", R"({"Engine": "ENG_Hill"})");
    yard.Reload();
    EXPECT_EQ(yard.setup->MoneyValue(), 0);
    EXPECT_EQ(yard.setup->ScrapValue(), 0);
}

// While the FullDisk object lives, writing fails. The gain must then log one failure and no
// success line, which is why older success lines are taken out of the log first.
TEST(Wallet, ReportsNoSuccessWhenTheStoreCanNotBeWritten) {
    TestYard yard;
    yard.log.Take("saved successfully");
    const FullDisk full;
    yard.setup->GainMoney(1);
    EXPECT_EQ(yard.log.Take("is not saved"), 1);
    EXPECT_EQ(yard.log.Take("saved successfully"), 0);
}

// Two PlayerSetup objects work on one stored record. Neither may write back a balance it read
// before the other changed it.
TEST(Wallet, IsOneForAllCopiesOfTheTruck) {
    TestYard yard(R"(, {"name": "Garage", "template": "GarageTruck", "position": [20, 0, 0]})");
    const Ref<PlayerSetup> garage = World::FindObject("Garage")->FindInChildren<PlayerSetup>();
    yard.setup->GainMoney(600);

    garage->SaveConfiguration(); // it has loaded nothing yet, and must not store its authored truck
    EXPECT_EQ(yard.log.Take("SaveConfiguration called before PlayerData was loaded"), 1);

    garage->Init("Garage");
    // With 600 coins the first engine is refused and the second bought. The final 105 is 600 less
    // its price of 500, plus the 5 gained afterwards.
    EXPECT_FALSE(garage->TryBuyCarPart(yard.Part("ENG_Ferry")));
    EXPECT_TRUE(garage->TryBuyCarPart(yard.Part("ENG_Hill")));
    yard.setup->GainMoney(5);
    garage->PreviewConfiguration(CarPartType::Engine, "ENG_Hill");
    // The other setup has gained 5 coins since the garage bought the engine. Saving the garage's
    // fitted parts must keep them, or the balance would fall back to 100.
    garage->SaveConfiguration();

    yard.Reload();
    EXPECT_EQ(yard.setup->MoneyValue(), 105);
    EXPECT_EQ(yard.setup->GetPartName(CarPartType::Engine), "ENG_Hill");
    EXPECT_EQ(yard.Part("ENG_Hill").GetCarPartStatus(), CarPartStatus::Ready);
}

// A free skill goes straight into the next empty slot. One with a price only becomes available to
// buy, even when its setting asks for automatic fitting.
TEST(Unlocking, FitsAFreeSkillAndOffersAPricedOne) {
    TestYard yard;
    yard.Fit({"SKL_Ram"});
    std::vector<std::string> told;
    GeneralMediator::CarPartUnlocked.Subscribe([&](const std::string& name) { told.push_back(name); });

    EXPECT_TRUE(yard.setup->UnlockCarPart("SKL_Duck", true));
    // Unlocking the same part again reports false and, as the list below shows, raises no second
    // event.
    EXPECT_FALSE(yard.setup->UnlockCarPart("SKL_Duck", true));
    yard.Part("SKL_Boost").Setting().As<SkillSetting>()->AutoEquipOnUnlock = true;
    EXPECT_TRUE(yard.setup->UnlockCarPart("SKL_Boost", false));
    // Only the call with true as its last argument is announced; the second skill was unlocked
    // with false.
    EXPECT_THAT(told, ElementsAre("SKL_Duck"));
    EXPECT_TRUE(yard.setup->GetSkillInstance(SkillSlot::Secondary));

    yard.Reload();
    // The first slot holds the ram, so the free skill lands in the second. The third stays empty,
    // which shows that the priced skill was not fitted.
    EXPECT_EQ(yard.setup->GetPartName(SkillSlot::Secondary), "SKL_Duck");
    EXPECT_EQ(yard.setup->GetPartName(SkillSlot::Tertiary), "");
    EXPECT_EQ(yard.Part("SKL_Duck").GetCarPartStatus(), CarPartStatus::Ready);
    EXPECT_EQ(yard.Part("SKL_Boost").GetCarPartStatus(), CarPartStatus::Available);
    EXPECT_EQ(yard.Part("SKL_Winch").GetCarPartStatus(), CarPartStatus::Locked);
}

// Guards the balance of the game data: the rewards of all missions together must cover the coin
// price of the whole catalogue. Raising a price or lowering a reward can fail this without any
// change to code.
TEST(Catalogue, CostsNoMoreThanTheStoryPays) {
    TestYard yard;
    int pay = 0, coins = 0, scrap = 0;
    for (const Ref<MissionConfig> mission : ContentManager::GetAllMissions())
        pay += mission->MissionReward;
    for (const CarPart& part : CarPartsDatabase::Instance()->CarPartsCollection->CarParts) {
        coins += part.Price();
        scrap += part.ScrapPrice();
    }
    EXPECT_LE(coins, pay);
    EXPECT_LE(scrap, 39) << "so much lies beside the roads";
}

} // namespace test
