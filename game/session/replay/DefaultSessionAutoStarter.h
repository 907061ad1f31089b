// Plays the shipped session "default", if there is one, when the title is left alone on a machine without a save.
#pragma once

#include "engine/scene/Scenes.h"
#include "game/Game.h"

namespace game::Autoplay {

class DefaultSessionAutoStarter final : public Component {
    DESCRIBED(DefaultSessionAutoStarter)

    static constexpr const char* DefaultSessionId = "default";
    static constexpr float IdleSeconds = 5;

    static void Bootstrap();

private:
    void OnCreate() override;
    void OnSceneLoaded(const std::string& sceneName, SceneLoadMode mode);
    bool MayStart() const;
    Routine CountDown();

    bool m_Triggered = false; // once in a run
    RoutineHandle m_Countdown;
};

} // namespace game::Autoplay
