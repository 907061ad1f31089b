// On the template of a drop-down's list: tells the settings of each list that is made from it.
#pragma once

#include "game/Game.h"

namespace engine {
class ScrollView;
}

namespace game {

class UISettingsDropDownHelper : public Component {
    DESCRIBED(UISettingsDropDownHelper)

    Ref<ScrollView> ScrollRect() const { return m_ScrollRect; }

private:
    void OnCreate() override;

    Ref<ScrollView> m_ScrollRect;
};

} // namespace game
