// Asks for a bubble while its object is active, and takes it back when the object goes. To place one:
//
//   "TutorialElement": {"m_TutorialTextId": "TUT_04_PACKED", "m_UnlockKey": "TUTORIAL_PACKING_READY"}
#pragma once

#include "game/ui/tutorials/TutorialGate.h"

namespace engine {
class Rectangle;
}

namespace game {

class TutorialController;

class TutorialElement final : public Component {
    DESCRIBED(TutorialElement)

private:
    void OnEnable() override;
    void OnDisable() override;

    Routine ShowAtEndOfFrame();
    void ShowOrWait();
    void OnTutorialUnlocked(const std::string& key);

    std::string m_TutorialTextId;
    Ref<Rectangle> m_TargetToHighlight;
    Ref<TutorialController> m_CustomTemplate;
    TutorialGate m_Gate = TutorialGate::None;
    std::string m_UnlockKey; // if set, not before TutorialManager::UnlockTutorial was called with it
    bool m_HideOnTouch = false;
    bool m_DelayedShow = false; // at the end of the frame

    bool m_WaitingForUnlock = false;
};

} // namespace game
