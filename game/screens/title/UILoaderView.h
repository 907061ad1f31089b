// Writes "Loading" into the text of its object, with one dot, then two, then three.
#pragma once

#include "game/Game.h"

namespace game {

class UILoaderView : public Component {
    DESCRIBED(UILoaderView)

private:
    void OnCreate() override { m_LastStepTime = Clock::GameTime(); }
    void OnFrame() override;

    float m_AnimationStep = 0.5f; // seconds
    std::string m_LoadingText = "Loading";

    float m_LastStepTime = 0;
    int m_Dots = 0;
};

} // namespace game
