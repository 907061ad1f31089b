// Shows the tutorial bubbles of a scene, one at a time and each once in a save. While one is up, time stands still and
// only what dismisses it is heard; a gated one stays until the player has done what it asks.
#pragma once

#include "game/foundation/TimeFreeze.h"
#include "game/input/InputHold.h"
#include "game/ui/tutorials/ShownTutorials.h"
#include "game/ui/tutorials/TutorialGate.h"

namespace engine {
class Image;
class Rectangle;
} // namespace engine

namespace game {

class TutorialController;
class TutorialDismissInput;

class TutorialManager final : public Component, public ShownTutorials {
    DESCRIBED(TutorialManager)

    TutorialManager();
    ~TutorialManager() override;

    static Ref<TutorialManager> ActiveInstance() { return s_ActiveInstance; }
    // Whether a bubble is waiting for one particular input.
    static bool IsGateActive() { return s_ActiveInstance && s_ActiveInstance->m_Current.Gate != TutorialGate::None; }
    // Of the bubble on the screen; empty without one.
    static std::string CurrentTextId();

    void ShowTutorial(const std::string& textId, Ref<TutorialController> customTemplate = {},
                      Ref<Rectangle> highlightedPart = {}, TutorialGate gate = TutorialGate::None);
    void CancelTutorial(const std::string& textId);
    void ShowSampleTutorial() { ShowTutorial("DIAL_1007_11"); }

private:
    struct Request {
        std::string TextId;
        Ref<TutorialController> CustomTemplate;
        Ref<Rectangle> HighlightedPart;
        TutorialGate Gate = TutorialGate::None;
    };

    int ExecutionOrder() const override { return -500; } // elements ask for it when they are enabled
    void OnCreate() override;
    void OnLateFrame() override;
    void OnDestroy() override;

    bool TryShowNext();
    void Display(const TutorialController& bubbleTemplate);
    bool IsRevealed() const;
    void Reveal();
    void MakeWay();
    void FitHighlight();
    void Hide();
    void ReleaseIdleState();
    void SetInputMuted(bool isMuted);
    void SetGateArmed(bool isArmed);

    Ref<TutorialController> m_CentreTemplate, m_TopTemplate, m_BottomTemplate;
    Ref<Object> m_BubbleRoot;
    Ref<Rectangle> m_PassthroughMask; // the hole in the dark
    Ref<Image> m_TargetCircle;
    Ref<Image> m_ClickCatcher;

    static inline Ref<TutorialManager> s_ActiveInstance;
    std::unique_ptr<TutorialDismissInput> m_Dismiss;
    std::vector<Request> m_Queue;
    Request m_Current;
    Ref<TutorialController> m_InstantiatedTutorial;
    bool m_HasMadeWay = false; // the bubble, for the part that it points at
    InputMute m_Mute;
    Core::FrozenTime m_FrozenTime;
};

} // namespace game
