// Plays one talk while time stands still. Confirming completes a sentence, then goes on; holding skips the rest.
// The stages' lines are read and written in UIDialogueControllerStages.cpp.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/input/adjusters/UIInputAdjusterBase.h"
#include "game/progression/dialogue/DialogStage.h"
#include "game/ui/Turn.h"

namespace game {

class UIDialoguePanelView;

class UIDialogueController final : public UIInputAdjusterBase {
    DESCRIBED(UIDialogueController)

    static constexpr float SkipIndicatorShowDelay = 0.25f; // seconds of holding

    void StartDialog();
    void EndDialogue();
    bool IsRunning() const { return m_CurrentStageIndex >= 0; }

    void LoadDialogFromText();
    void DeserializeStages(const std::vector<std::string>& serializedStages, const std::vector<std::string>& dialogIds);

    // For authoring; all three write SerializedStages.
    void SerializeStages();         // each line names what differs from the one before
    void SerializeStagesFull();     // each line names every key that the talk uses
    void CleanupSerializedStages(); // takes out what a line only repeats

    std::string DialogTextId; // empty: the stages are played as they are set
    std::vector<DialogStage> DialogStages;
    std::string SerializedStages; // one line for each stage
    WiredEvent<> OnDialogStart;
    WiredEvent<> OnDialogEnd; // with the fade, while the screen is black

private:
    void OnFrame() override;
    void OnDetectedDeviceChanged(InputDeviceType device) override;
    void OnLanguageChanged(const std::string& code);
    void Translate(const DialogStage& stage);

    void OnBlurred();
    void OnDialogStageStarted();
    void ShowActors(DialogStage& stage);
    void ShowSentence();
    void ShowSpeaker(DialogStage& stage);
    Routine RestartSentence();
    void OnConfirmed();
    void EndThroughBlack();
    void DialogueEndedAlways();

    void ClearDialogue() const;
    void DisableObjectsAtStart() const;
    static void SetCargoVisible(bool isVisible);

    bool HasStage() const { return IsRunning() && m_CurrentStageIndex < std::ssize(DialogStages); }
    const std::string& TranslationId(const DialogStage& stage) const;
    std::string CurrentTranslation() const;

    bool m_FadeToBlackOnEnd = false;

    int m_CurrentStageIndex = -1;
    Ref<UIDialoguePanelView> m_DialoguePanelView;
    Turn m_Turn{Turn::Kind::Talk};
    InputTransition m_FadesThroughBlack;
    bool m_IsGamepadInput = true;
    RoutineHandle m_PendingTextChange;
    std::string m_TranslatedGamepadText, m_TranslatedKeyboardText;
    std::string m_ShownTranslation; // with the glyphs of the device that it was made for
};

} // namespace game
