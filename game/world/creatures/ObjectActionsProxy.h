// What wired events can ask of the animator and the sound source of this object, if it has them.
#pragma once

#include "game/Game.h"

namespace game {

class ObjectActionsProxy final : public Component {
    DESCRIBED(ObjectActionsProxy)

    void AnimatorEnableBool(const std::string& paramName) { SetBool(paramName, true); }
    void AnimatorDisableBool(const std::string& paramName) { SetBool(paramName, false); }
    void PlayAudio();

private:
    void SetBool(const std::string& paramName, bool value) const;
};

} // namespace game
