// A button of the garage's own pop-ups, and the two kinds that have more to say.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"
#include "game/foundation/kinds/SkillType.h"

namespace engine {
class Graphic;
class OpacityGroup;
class Text;
class Tween;
} // namespace engine

namespace game {

class UIBasePopupButton : public Component {
    DESCRIBED(UIBasePopupButton)

    void Init(std::string_view labelTextId); // an empty one leaves the label as it is
    void SetSelected(bool isSelected);
    void OnButtonClicked() { ButtonClicked.Raise(Option()); }

    Event<int> ButtonClicked; // with its place in the pop-up

private:
    virtual int Option() const { return m_SelectedOption; }

    Ref<Text> m_TextLabel;
    Ref<OpacityGroup> m_BackgroundImage, m_SelectedBackgroundImage;
    Ref<Graphic> m_InputIconSelectedImage; // optional
    Color m_SelectedColor, m_DefaultColor;
    int m_SelectedOption = 0;

    Ref<Tween> m_Tween;
};

class UISkillSlotButton final : public UIBasePopupButton {
    DESCRIBED(UISkillSlotButton)
    static constexpr int k_Uninstall = 3;

private:
    int Option() const override { return m_IsUninstallButton ? k_Uninstall : int(m_SkillSlot); }

    SkillSlot m_SkillSlot = SkillSlot::Primary;
    bool m_IsUninstallButton = false;
};

class UIBuyCarPartButton final : public UIBasePopupButton {
    DESCRIBED(UIBuyCarPartButton)
    enum class BuyCarPartOption { BuyAndInstall, Buy, Back };

private:
    int Option() const override { return int(m_TargetAction); }

    BuyCarPartOption m_TargetAction = BuyCarPartOption::BuyAndInstall;
};
DESCRIBE_ENUM(UIBuyCarPartButton::BuyCarPartOption, BuyAndInstall, Buy, Back)

} // namespace game
