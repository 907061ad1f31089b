/*
 * Plays the stages of one talk in order and tells others through events when it starts and ends.
 * StartDialog prepares the panel and opens the turn; when the turn calls OnBlurred, the first
 * stage appears. From then on OnFrame turns confirm and hold into the next stage or the end. The
 * shared state is m_CurrentStageIndex: -1 means that no talk runs, and EndDialogue sets it back
 * before anything else. The end goes either through closing the turn or through a fade to black,
 * and both ways meet in DialogueEndedAlways.
 */
#include "game/screens/dialogue/UIDialogueController.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "game/audio/AudioManager.h"
#include "game/audio/voice/PhonemeSystem.h"
#include "game/cargo/CargoCounter.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/settings/GameplaySetup.h"
#include "game/input/InputController.h"
#include "game/localisation/LocalText.h"
#include "game/localisation/TranslatedText.h"
#include "game/screens/dialogue/DialogueCamera.h"
#include "game/screens/dialogue/UIDialoguePanelView.h"
#include "game/screens/dialogue/UIText.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/UIManager.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/world/props/CustomObjectsGroup.h"

namespace game {

DESCRIBE(UIDialogueController) {
    BASE(UIInputAdjusterBase);
    FIELD(DialogTextId);
    FIELD(DialogStages);
    FIELD(OnDialogStart);
    FIELD(OnDialogEnd);
    FIELD(m_FadeToBlackOnEnd);
    FIELD(SerializedStages);
    STATE(m_CurrentStageIndex);
    OPERATION(StartDialog);
    OPERATION(EndDialogue);
    OPERATION(SerializeStages);
    OPERATION(SerializeStagesFull);
    OPERATION(CleanupSerializedStages);
}

namespace {

// Used twice in EndThroughBlack, to black and back, so the two fades take 0.5 seconds together.
constexpr float k_EndFadeSeconds = 0.25f;

// This is also true for a text in a left-to-right language, where nothing fell back.
// UIText::SetDirection takes account of it only when the current language runs from the right, so
// the answer does no harm there.
bool FallsBackToEnglish(const std::string& textId) {
    return !LocalText::Of(textId).rightToLeft; // it only matters in a language that is read from the right
}

} // namespace

void UIDialogueController::StartDialog() {
    // Nothing has been changed at this point, and the callback handed over is StartDialog itself,
    // so a later call can begin from the top.
    if (Turn::MustWait({this, &UIDialogueController::StartDialog}))
        return;
    m_DialoguePanelView = UIManager::GetMenuView<UIDialoguePanelView>(UIViewType::DialogueMenu);
    // Without a panel OnDialogEnd is still raised, though OnDialogStart never was, so whoever
    // waits for the end of the talk can go on.
    if (!m_DialoguePanelView) {
        Log::Error("The scene has no dialogue panel, so dialogue {} is skipped", DialogTextId);
        return OnDialogEnd.Raise();
    }
    // Loading replaces DialogStages, so it has to come before the index points into them.
    if (!DialogTextId.empty())
        LoadDialogFromText();
    // The texts are emptied before the box is switched on: a UIText that is enabled with an empty
    // FullText returns at once instead of speaking the last sentence of an earlier talk. An empty
    // name plate also makes ShowSpeaker write the name again when the same actor opens the next
    // talk.
    ClearDialogue();
    m_DialoguePanelView->DialogUIAnimator->GetObject().SetActive(true);
    // IsRunning is true from here on, but OnFrame ignores input until the panel is visible.
    m_CurrentStageIndex = 0;
    GeneralMediator::LanguageChanged.Subscribe(this, &UIDialogueController::OnLanguageChanged);

    SetCargoVisible(false);
    DisableObjectsAtStart();
    AudioManager::MuteCarSounds();
    AudioManager::DialogStart();
    UIManager::TurnOffCurrentCanvas();
    m_DialoguePanelView->DialogueCamera->Show();
    m_Turn.Open(UIViewType::DialogueMenu, {this, &UIDialogueController::OnBlurred});
}

// Listeners of OnDialogStart are told last, when the first stage has its actors and its sentence.
void UIDialogueController::OnBlurred() {
    OnDialogStageStarted();
    m_DialoguePanelView->DialogUIAnimator->Advance(0);
    OnDialogStart.Raise();
}

// Needs m_CurrentStageIndex to be set already. With no stage to show, the talk logs an error but
// keeps running at index 0; the next confirm then ends it, because 0 + 1 >= 0 in OnConfirmed.
void UIDialogueController::OnDialogStageStarted() {
    m_DialoguePanelView->DialogueCamera->ClearActors();
    if (!HasStage())
        return Log::Error("FATAL Error in dialogue {} . Check translations file! ", DialogTextId);
    DialogStage& stage = DialogStages[m_CurrentStageIndex];
    // This also gives the voice its settings, which UIText looks at to choose between speaking and
    // silent timing, so it must come before ShowSentence.
    ShowActors(stage);

    Translate(stage);
    // Set for each stage and before ShowSentence, because the timing of the sentence is worked out
    // from it, and because a text shown at once leaves its own speed behind in ShowingSpeed.
    m_DialoguePanelView->DialogText->ShowingSpeed = stage.TextSpeed;
    ShowSentence();
    m_DialoguePanelView->DialogUIAnimator->SetTrigger(stage.DialogTriggerName);
    ShowSpeaker(stage);
}

// Both texts are kept, so a change of device needs no new lookup. If both are empty, ShowSentence
// falls back to the stage's TextToShow.
void UIDialogueController::Translate(const DialogStage& stage) {
    m_TranslatedGamepadText = LocalText::Of(stage.TranslationID_Gamepad).text;
    m_TranslatedKeyboardText = LocalText::Of(stage.TranslationID_Keyboard).text;
    if (m_TranslatedKeyboardText.empty())
        m_TranslatedKeyboardText = m_TranslatedGamepadText;
}

// Swaps the sentence for the new language and shows it whole instead of typing it again. Translate
// must run first, since CurrentTranslation reads the two texts that it stores. Between talks the
// call has no effect.
void UIDialogueController::OnLanguageChanged(const std::string&) {
    if (!IsRunning() || !HasStage())
        return;
    DialogStage& stage = DialogStages[m_CurrentStageIndex];
    Translate(stage);
    m_ShownTranslation = CurrentTranslation();
    m_DialoguePanelView->DialogText->StartShowingText(m_ShownTranslation, true,
                                                      FallsBackToEnglish(TranslationId(stage)));
    ShowSpeaker(stage);
}

void UIDialogueController::ShowActors(DialogStage& stage) {
    stage.RefreshActors();
    // The box calls its sides the other way round: the name stands on the left when "IsRight" is set.
    m_DialoguePanelView->DialogUIAnimator->SetBool("IsRight", stage.IsLeftCharacterActive);
    m_DialoguePanelView->DialogueCamera->InitDialogue({stage.RightCharacterName, false, stage.IsRightCharacterActive,
                                                       stage.IsRightCharacterKnown, stage.RightCharacterTrigger},
                                                      {stage.LeftCharacterName, true, stage.IsLeftCharacterActive,
                                                       stage.IsLeftCharacterKnown, stage.LeftCharacterTrigger});
    // A stage without phonemeSettings leaves the voice with the settings it had before.
    if (const Ref<PhonemeSystem> voice = UIText::Voice(); voice && stage.phonemeSettings) {
        voice->Settings = stage.phonemeSettings;
        voice->SetPhonemes();
        voice->PlaceSourcesAtCar();
    }
}

// Begins the current sentence from its first letter. The caller makes sure that HasStage is true.
void UIDialogueController::ShowSentence() {
    const DialogStage& stage = DialogStages[m_CurrentStageIndex];
    // A restart still waiting after a change of device would begin the same sentence a second
    // time.
    m_PendingTextChange.Stop();
    // This holds the translation even when TextToShow is displayed in its place. Both sides are
    // then empty in OnDetectedDeviceChanged, they compare equal, and the fallback text is left
    // alone.
    m_ShownTranslation = CurrentTranslation();
    m_DialoguePanelView->DialogText->StartShowingText(m_ShownTranslation.empty() ? stage.TextToShow
                                                                                 : m_ShownTranslation,
                                                      false, FallsBackToEnglish(TranslationId(stage)));
}

// A stage without a current actor keeps the colour and name that are on the plate.
void UIDialogueController::ShowSpeaker(DialogStage& stage) {
    const Ref<DialogueActorController> actor = stage.CurrentActor();
    if (!actor)
        return;
    stage.TranslatedCharacterName = actor->GetActorName();
    m_DialoguePanelView->SetWindowColor(actor->DialogueWindowColor());
    UIText& label = *m_DialoguePanelView->DialogPerson;
    // The plate is written only for a new name, so several stages in a row with one speaker leave
    // it untouched. An empty name leaves the old one standing.
    if (!stage.TranslatedCharacterName.empty() && stage.TranslatedCharacterName != label.FullText)
        label.StartShowingText(stage.TranslatedCharacterName, true, FallsBackToEnglish(actor->NameKey()));
}

// With keyboard input and an empty TranslationID_Keyboard this gives the gamepad id. The reference
// points into the stage, so it lives only as long as the stage does.
const std::string& UIDialogueController::TranslationId(const DialogStage& stage) const {
    return m_IsGamepadInput || stage.TranslationID_Keyboard.empty() ? stage.TranslationID_Gamepad
                                                                    : stage.TranslationID_Keyboard;
}

// The tags are processed anew on each call, since the result can differ between devices even when
// the translation is the same.
std::string UIDialogueController::CurrentTranslation() const {
    return TranslatedText::ProcessTextTags(m_IsGamepadInput ? m_TranslatedGamepadText : m_TranslatedKeyboardText);
}

void UIDialogueController::OnDetectedDeviceChanged(InputDeviceType device) {
    if (!GetObject().IsActive())
        return;
    m_IsGamepadInput = device == InputDeviceType::Gamepad;
    // A sentence that reads the same on both devices goes on typing undisturbed.
    if (!HasStage() || CurrentTranslation() == m_ShownTranslation)
        return;
    m_DialoguePanelView->DialogText->Clear();
    m_ShownTranslation.clear();
    // Several changes within one frame leave a single restart waiting.
    m_PendingTextChange.Stop();
    m_PendingTextChange = StartRoutine(RestartSentence());
}

Routine UIDialogueController::RestartSentence() {
    co_await EndOfFrame{};
    // The talk may have ended while the routine waited for the end of the frame.
    if (HasStage())
        ShowSentence();
}

void UIDialogueController::OnFrame() {
    if (!IsRunning() || !m_DialoguePanelView->IsVisible())
        return;
    const auto& input = InputController::DialogueInput();
    // The indicator stays at 0 for the first part of the hold, so a short press does not make it
    // flicker. If the full hold took 1 second, the share would be 0.25, and a hold fraction of
    // 0.625 would give (0.625 - 0.25) / 0.75 = 0.5.
    constexpr float k_DelayShare = SkipIndicatorShowDelay / InputAction::k_DefaultHoldSeconds;
    m_DialoguePanelView->DialogueCamera->SetSkipProgress(
        InverseLerp(k_DelayShare, 1, input.AgreeInDialogHeld.HoldFraction()));
    if (input.AgreeInDialog.WasPerformedThisFrame())
        OnConfirmed();
    // OnConfirmed may just have ended the talk in this same frame.
    if (IsRunning() && input.AgreeInDialogHeld.WasPerformedThisFrame())
        EndDialogue();
}

void UIDialogueController::OnConfirmed() {
    // The voice is asked here, not the count of typed letters.
    if (HasStage() && UIText::IsVoiceSpeaking()) {
        m_DialoguePanelView->DialogText->ShowWholeSentence();
    } else if (m_CurrentStageIndex + 1 >= std::ssize(DialogStages)) {
        EndDialogue();
    } else {
        ++m_CurrentStageIndex;
        OnDialogStageStarted();
    }
}

// May be called at any time; a second call returns at once, so the closing steps run once for each
// talk.
void UIDialogueController::EndDialogue() {
    if (!IsRunning())
        return;
    // Set first, so that OnFrame, OnLanguageChanged and a waiting RestartSentence leave the talk
    // alone while it closes.
    m_CurrentStageIndex = -1;
    Animator& box = *m_DialoguePanelView->DialogUIAnimator;
    box.Play("AN_UI_DialogueBox_Default");
    box.Advance(0);
    box.GetObject().SetActive(false);
    AudioManager::UnmuteCarSounds();
    AudioManager::DialogEnd();
    if (const Ref<PhonemeSystem> voice = UIText::Voice())
        voice->StopDialogue();

    if (m_FadeToBlackOnEnd)
        return EndThroughBlack();
    // Here the road is restored before OnDialogEnd is raised; in EndThroughBlack it is the other
    // way round.
    const auto onClear = [this] {
        DialogueEndedAlways();
        OnDialogEnd.Raise();
    };
    m_Turn.Close({this, onClear});
}

// Fades to black, raises OnDialogEnd while nothing can be seen, then fades back and only then
// returns to the road. m_FadesThroughBlack stays set over both fades.
void UIDialogueController::EndThroughBlack() {
    m_FadesThroughBlack.Set(true);
    const auto onClear = [this] {
        m_Turn.ReturnToTheRoad();
        DialogueEndedAlways();
        m_FadesThroughBlack.Set(false);
    };
    const auto onBlack = [this, onClear] {
        OnDialogEnd.Raise();
        UIManager::TweenFade(false, {this, onClear}, k_EndFadeSeconds);
    };
    UIManager::TweenFade(true, {this, onBlack}, k_EndFadeSeconds);
    Ref<Tween> blur;
    UIManager::AnimateAwayFromBlur(blur, nullptr);
    m_DialoguePanelView->DialogueCamera->StartHideAnimation();
}

// Undoes for both endings what StartDialog did to the cargo, and hides the dialogue camera. With
// no active vehicle only the engine start is left out.
void UIDialogueController::DialogueEndedAlways() {
    if (const Ref<VehicleController> vehicle = PlayerCar::ActiveVehicle())
        vehicle->powertrain->engine.FlyingStart();
    SetCargoVisible(true);
    m_DialoguePanelView->DialogueCamera->StartHideAnimation();
    m_DialoguePanelView->DialogueCamera->HideDelayed(Core::GameplaySetup::HideWindowDelay());
}

void UIDialogueController::ClearDialogue() const {
    m_DialoguePanelView->DialogText->Clear();
    m_DialoguePanelView->DialogPerson->Clear();
}

void UIDialogueController::DisableObjectsAtStart() const {
    // The group is optional, and is looked up on the box itself.
    if (const auto group = m_DialoguePanelView->DialogUIAnimator->Get<CustomObjectsGroup>())
        SetAllActive(group->Objects, false);
}

void UIDialogueController::SetCargoVisible(bool isVisible) {
    CargoCounter::SetPlayersCargoEnabled(isVisible);
}

} // namespace game
