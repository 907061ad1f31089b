// Does something in the scene when a talk comes to an event reaction of this name.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace game {

class PhonemeSystem;

class DialogueAudioEventLuncher : public Component {
    DESCRIBED(DialogueAudioEventLuncher)

    void OnFirstFrame() override;
    void OnDestroy() override;

    std::string EventName;
    WiredEvent<> m_Actions;

private:
    void OnDialogueAction(const std::string& name);

    Ref<PhonemeSystem> m_Voice;
};

} // namespace game
