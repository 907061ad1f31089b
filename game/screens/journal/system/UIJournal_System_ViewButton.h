// The base of the system category's buttons. Each decides for itself whether it is shown and whether it can be used.
#pragma once

#include "game/Game.h"

namespace game {

class MissionKeeper;
class UIJournal_SystemView;

class UIJournal_System_ViewButton : public Component {
    DESCRIBED(UIJournal_System_ViewButton)

    virtual int ButtonId() const = 0;
    bool IsAvailable() const { return ValidateIsAvailable(); }
    bool IsReadyToExecute() const { return m_IsFocused && !m_ExecutionRequested; }

    void Init(Ref<UIJournal_SystemView> owner) { m_Owner = owner; }
    void SetFocus(bool isFocused, bool firstOpen);
    void Execute(); // once for each time that it is given the focus

    // For its pointer events.
    void ExecuteButtonAction();
    void FocusButtonAction();

protected:
    virtual void ExecuteMethod() = 0;
    virtual bool ValidateIsAvailable() const { return true; }
    virtual bool ValidateForceHide() const { return false; }

    // Asks before it proceeds.
    void Confirm(const std::string& questionKey, const std::string& answerKey, Delegate<void()> proceed);
    void ConfirmRestart();

    static Ref<MissionKeeper> ActiveMission();
    static bool IsMissionOrRunActive();
    // The story goes on only with this mission: it can be begun again, but not given up.
    static bool IsActiveMissionBinding();

    Ref<UIJournal_SystemView> m_Owner;

private:
    bool m_IsFocused = false;
    bool m_ExecutionRequested = false;
};

} // namespace game
