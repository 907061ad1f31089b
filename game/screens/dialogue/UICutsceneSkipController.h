// Ends a cutscene when it has played, or when confirm was held for long enough; its image fills meanwhile.
#pragma once

#include "game/Game.h"

namespace engine {
class Animator;
} // namespace engine

namespace game {

class UICutsceneSkipController final : public Component {
    DESCRIBED(UICutsceneSkipController)

    // The cutscene is the director's current state. `onFinished` is called in every frame until Deactivate.
    void Activate(Delegate<void()> onFinished, Ref<Animator> director);
    void Deactivate();

private:
    void OnCreate() override { SetProgress(0); }
    void OnFrame() override;

    void SetProgress(float progress) const;
    void Finish() const;

    bool m_SkipActive = false;
    float m_HoldTimer = 0; // unscaled seconds
    Delegate<void()> m_OnFinished;
    Ref<Animator> m_Director;
};

} // namespace game
