/*
 * Turns the fitted truck parts into bar lengths and prints the player's money and scrap. Init
 * finds the sliders, works out the range of each stat, subscribes to the wallet and draws
 * everything for the first time. A preview builds two lists of part settings, the stored one and
 * the one with a candidate part, and evaluates both through CarParametersSetup. Both results are
 * scaled by the same ranges, and each slider then either settles on its value or shows the change.
 */
#include "game/screens/garage/UIGarageParametersPanel.h"

#include "engine/canvas/Text.h"
#include "game/screens/garage/GarageManager.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPartsDatabase.h"

namespace game {

DESCRIBE(UIGarageParametersPanel) {
    BASE(Component);
    FIELD(m_MoneyValueText);
    FIELD(m_ScrapValueText);
}

namespace {

using Values = UIGarageParametersPanel::Values;

// The base class has a Quality for other kinds of part as well, which must not count toward the
// cargo bed, so those give 0.
float BedQuality(Ref<BaseCarSettings> part) {
    return part.As<CargoSpaceSettings>() ? part->Quality() : 0;
}

// What one part brings to each stat, in their order.
Values ValuesOf(Ref<BaseCarSettings> part) {
    return {part->EngineHorsePower, part->WheelTurningAngle, part->TireGrip,   part->SuspensionLevel,
            part->BrakingPower,     part->WeightModifier,    BedQuality(part), part->CargoProtection};
}

} // namespace

void UIGarageParametersPanel::Init(PlayerSetup& playerSetup) {
    // The sliders and ranges are kept between calls, since the ranges take a pass through the
    // parts of each category. They must be ready before RefreshParameters, because ToBar reads
    // them.
    if (m_Sliders.empty()) {
        m_Sliders = GetObject().FindAllInChildren<UIGarageParametersSlider>(Search::IncludeInactive);
        m_StatRanges = GetStatRanges();
    }
    playerSetup.MoneyValueChanged.Subscribe(this, &UIGarageParametersPanel::ShowMoney);
    playerSetup.ScrapValueChanged.Subscribe(this, &UIGarageParametersPanel::ShowScrap);
    RefreshParameters();
    UpdateMoney();
}

// Needs the same PlayerSetup that Init was given, or the subscriptions made there stay in place.
void UIGarageParametersPanel::Clear(PlayerSetup& playerSetup) {
    playerSetup.MoneyValueChanged.Unsubscribe(this, &UIGarageParametersPanel::ShowMoney);
    playerSetup.ScrapValueChanged.Unsubscribe(this, &UIGarageParametersPanel::ShowScrap);
}

void UIGarageParametersPanel::UpdateMoney() {
    const PlayerSetup& wallet = *GarageManager::Instance()->PlayerSetup;
    ShowMoney(wallet.MoneyValue());
    ShowScrap(wallet.ScrapValue());
}

void UIGarageParametersPanel::ShowMoney(int coins) {
    m_MoneyValueText->text = std::to_string(coins);
}

void UIGarageParametersPanel::ShowScrap(int scrap) {
    m_ScrapValueText->text = std::to_string(scrap);
}

void UIGarageParametersPanel::PreviewSlider(const std::string& partName) {
    // Both lists start from the stored loadout, so previews do not pile up: each one compares a
    // single candidate with what is fitted.
    const Values stored = GetStatValues(GetEquippedSettings(nullptr));
    const Values previewed = GetStatValues(GetEquippedSettings(CarPartsDatabase::GetCarPart(partName)));
    for (const Ref<UIGarageParametersSlider>& slider : m_Sliders) {
        const Stat stat = slider->DisplayedStat();
        const float now = ToBar(stat, stored[size_t(stat)]), then = ToBar(stat, previewed[size_t(stat)]);
        // UpdateValue also records the value that PreviewValue measures gains and losses against.
        // After a part is fitted, RefreshParameters has to run before the next preview, or the
        // change is measured from the former truck.
        if (Near(now, then))
            slider->UpdateValue(now);
        else
            slider->PreviewValue(then);
    }
}

void UIGarageParametersPanel::FinishMoving() {
    for (const Ref<UIGarageParametersSlider>& slider : m_Sliders)
        slider->FinishMoving();
}

UIGarageParametersPanel::Settings UIGarageParametersPanel::GetEquippedSettings(const CarPart* previewPart) {
    const PlayerSetup& loadout = *GarageManager::Instance()->PlayerSetup;
    Settings settings;
    for (const CarPartType category : k_SinglePartCategories) {
        // The candidate takes the place of the stored part in its own category and touches no
        // other, so the list keeps one entry for each category, in the order of
        // k_SinglePartCategories.
        const bool isPreviewed = previewPart && previewPart->Category() == category;
        settings.push_back(CarPart::SettingOf<BaseCarSettings>(
            isPreviewed ? previewPart : CarPartsDatabase::GetCarPart(loadout.GetPartName(category))));
    }
    return settings;
}

Values UIGarageParametersPanel::GetStatValues(const Settings& settings) {
    const CarParametersSetup truck(settings);
    float bed = 0;
    for (const Ref<BaseCarSettings>& part : settings)
        bed += BedQuality(part);
    // The order must match Stat, because callers index the result by size_t(stat). ValuesOf keeps
    // the same order.
    return {truck.EngineHorsePower(),
            truck.WheelTurningAngle(),
            truck.TireGrip(),
            truck.SuspensionLevel(),
            truck.BrakingPower(),
            truck.WeightModifier(),
            bed,
            truck.CargoProtection()};
}

// Takes one stat at a time, picks the lowest and highest part of each category for it, and
// evaluates the two trucks made of those picks. If one category alone offers beds, of quality 1, 2
// and 4, the others add 0 and the bed's range is 1 to 4.
UIGarageParametersPanel::Ranges UIGarageParametersPanel::GetStatRanges() {
    std::vector<Settings> offers; // by category
    for (const CarPartType category : k_SinglePartCategories) {
        Settings offer;
        for (const CarPart* part : CarPartsDatabase::GetAllPartsInCategory(category))
            if (const Ref<BaseCarSettings> settings = CarPart::SettingOf<BaseCarSettings>(part))
                offer.push_back(settings);
        // A category without settings is left out, since min_element and max_element would return
        // the end of an empty list, which must not be dereferenced below.
        if (!offer.empty())
            offers.push_back(std::move(offer));
    }
    Ranges ranges;
    for (size_t stat = 0; stat < k_StatCount; ++stat) {
        const auto value = [stat](Ref<BaseCarSettings> part) { return ValuesOf(part)[stat]; };
        Settings weakest, strongest;
        for (const Settings& offer : offers) {
            weakest.push_back(*std::ranges::min_element(offer, {}, value));
            strongest.push_back(*std::ranges::max_element(offer, {}, value));
        }
        ranges.least[stat] = GetStatValues(weakest)[stat];
        ranges.most[stat] = GetStatValues(strongest)[stat];
    }
    return ranges;
}

float UIGarageParametersPanel::ToBar(Stat stat, float value) const {
    constexpr float k_NarrowestRange = 0.0001f;
    const float least = m_StatRanges.least[size_t(stat)], most = m_StatRanges.most[size_t(stat)];
    // With a range of 200 to 600, a value of 400 lies halfway and gives 60, between 20 and 100.
    // When least and most nearly coincide, the division by their difference would be meaningless,
    // so the bar rests at 20.
    return most - least < k_NarrowestRange ? BarMin : Lerp(BarMin, BarMax, InverseLerp(least, most, value));
}

} // namespace game
