// The medal of one goal: a ring while it is open, a filled disc once it is earned, struck through when it was missed.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Image;
}

namespace game {

class MissionKeeper;

class UIJournal_Medal final : public Component {
    DESCRIBED(UIJournal_Medal)

    void Show(const MissionKeeper& keeper);
    void SetLineColor(const Color& color); // of all but an earned one

private:
    void Tint();

    bool m_IsBasicGoal = true;
    Ref<Image> m_Icon;
    Ref<Object> m_EarnedGround; // shows through the disc's icon
    Ref<Image> m_MissedStroke;
    Color m_LineColor, m_EarnedColor;
};

} // namespace game
