// Gives up the running mission or timed run. One that can't be given up is begun again instead.
#pragma once

#include "game/screens/journal/system/UIJournal_System_ViewButton.h"

namespace engine {
class Image;
class Sprite;
} // namespace engine

namespace game {

class TranslatedText;

class UIJournal_System_ButtonCancelMission final : public UIJournal_System_ViewButton {
    DESCRIBED(UIJournal_System_ButtonCancelMission)

    int ButtonId() const override { return 4; }

private:
    void ExecuteMethod() override;
    bool ValidateIsAvailable() const override { return IsMissionOrRunActive(); }
    void OnFrame() override;

    Ref<TranslatedText> m_TranslatedLabel;
    Ref<Image> m_Icon;
    Ref<Sprite> m_GiveUpIcon;
    Ref<Sprite> m_RestartIcon;
};

} // namespace game
