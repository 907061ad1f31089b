// The packing screen's buttons and hints. An action may have two: a hint for pad and keys, and a block for fingers.
#pragma once

#include "game/Game.h"

namespace engine {
class Rectangle;
}

namespace game {

class PackingButtons final : public Component {
    DESCRIBED(PackingButtons)

    struct Situation {
        bool isPreviewing, isHolding;
        bool isCurrentOnGrid;
        bool isResolved; // every card is placed, or marked to be left behind
    };

    void Show(const Situation& now) const;

private:
    using Objects = std::vector<Ref<Object>>;

    Objects m_Button_Abort, m_Button_StartGame, m_Button_Simulate, m_Button_StopSimulation, m_Button_PlacePackage,
        m_Button_TakePackage, m_Button_DropPackage, m_Button_UnpackPackage, m_Button_MovePackage,
        m_Button_RotatePackage;

    Objects m_StartGameReadyLook, m_StartGameNotReadyLook; // colour alone mustn't tell
    Ref<Rectangle> m_Hints;
    float m_HintsShift = 0; // they make this much room while the two large buttons show
};

} // namespace game
