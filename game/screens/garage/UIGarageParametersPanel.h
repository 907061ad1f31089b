// The garage's wallet, and its bars: each runs from the weakest truck that the catalogue can make to the strongest.
#pragma once

#include "game/screens/garage/UIGarageParametersSlider.h"

namespace engine {
class Text;
} // namespace engine

namespace game {

class BaseCarSettings;
class CarPart;
class PlayerSetup;

class UIGarageParametersPanel final : public Component {
    DESCRIBED(UIGarageParametersPanel)

    using Stat = UIGarageParametersSlider::Stat;
    static constexpr size_t k_StatCount = size_t(Stat::CargoProtection) + 1;
    using Settings = std::vector<Ref<BaseCarSettings>>; // one for each category but the skills; any may be none
    using Values = std::array<float, k_StatCount>;
    struct Ranges {
        Values least{}, most{};
    };
    static constexpr float BarMin = 20, BarMax = 100;

    void Init(PlayerSetup& playerSetup);
    void Clear(PlayerSetup& playerSetup);

    void RefreshParameters() { PreviewSlider(""); }
    // The stored loadout with that part; without it for a skill or an unknown name.
    void PreviewSlider(const std::string& partName);
    void FinishMoving();
    void UpdateMoney();

    static Settings GetEquippedSettings(const CarPart* previewPart);
    static Values GetStatValues(const Settings& settings);
    static Ranges GetStatRanges();
    float ToBar(Stat stat, float value) const;

private:
    void ShowMoney(int coins);
    void ShowScrap(int scrap);

    Ref<Text> m_MoneyValueText, m_ScrapValueText;

    std::vector<Ref<UIGarageParametersSlider>> m_Sliders;
    Ranges m_StatRanges;
};

} // namespace game
