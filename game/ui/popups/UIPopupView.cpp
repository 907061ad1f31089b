/*
 * Drives one pop-up window from opening to closing. Each Show method goes through BeginShow, which
 * resets the window, stores the callbacks and starts the opening animation, and then adds its
 * buttons and listeners or a timer. A choice ends in Finish, which cleans up, answers through
 * m_OnChosen and lets HideAndNotifyClosed shrink the window before m_OnClosed is called; the timer
 * takes the same way out without an answer. m_Options and m_ChoiceButtons run in parallel: option
 * 0 sits on button 0, and that index is also the answer of a choice.
 */
#include "game/ui/popups/UIPopupView.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/widgets/Button.h"
#include "engine/canvas/widgets/Selection.h"
#include "game/audio/AudioManager.h"
#include "game/audio/music/Music.h"
#include "game/input/InputController.h"
#include "game/localisation/ReadyMadeText.h"
#include "game/localisation/TranslationManager.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/UIPopupButtonAccent.h"

namespace game {

DESCRIBE(PopupButton) {
    FIELD(Button);
    FIELD(Label);
}

DESCRIBE(UIPopupView) {
    BASE(Component);
    FIELD(m_ContentRect);
    FIELD(m_DimBackground);
    FIELD(m_Text);
    FIELD(m_Image);
    FIELD(m_ImageGround);
    FIELD(m_ChoiceButtons);
    FIELD(m_ButtonSpacing);
    FIELD(m_AnimationTime);
    FIELD(m_DimAlpha);
    FIELD(m_ImageTextSpacing);
    FIELD(m_KeepAuthoredButtonPositions);
    FIELD(m_FitReferenceWidth);
    OPERATION(IsOpen);
}

namespace {

using Device = DeviceDetection::InputDeviceType;

// By slot.
constexpr std::string_view s_GamepadIconKeys[] = {"##BUTTON_A", "##BUTTON_B", "##BUTTON_Y", "##BUTTON_X"};
// WithGlyph casts the slot to an index, so both tables must keep the order of PopupButtonSlot.
constexpr std::string_view s_KeyboardIconKeys[] = {"##KEY_ENTER", "##KEY_ESC", "##KEY_TAB", "##KEY_X"};

bool ShouldPauseMusic() {
    const Ref<Music> music = AudioManager::_Music();
    const auto title = UIManager::GetMenuView<UIPanelViewBase>(UIViewType::MainMenu);
    return music && !music->isDiagetic && !(title && title->IsVisible());
}

} // namespace

LocalText UIPopupView::Option::WithGlyph() const {
    const Device device = InputController::LastDetectedDevice();
    if (device == Device::None || device == Device::Touch)
        return label;
    const auto& glyphs = device == Device::Gamepad ? s_GamepadIconKeys : s_KeyboardIconKeys;
    // The no-break space keeps the glyph on the same line as the start of the label.
    const std::vector<std::string> pieces = {std::string(glyphs[size_t(slot)]), "\u00A0", label.text};
    return {label.key.empty() ? ReadyMadeText::Line(pieces) : Join(pieces, ""), label.rightToLeft};
}

// Remembers the authored scale and text layout, because Animate and ApplyImage overwrite them and
// later showings start from them.
void UIPopupView::OnCreate() {
    InputController::DetectedDeviceChanged.Subscribe(this, &UIPopupView::OnDetectedDeviceChanged);
    if (m_DimBackground)
        m_DimBackground->GetObject().SetActive(false);
    if (m_ContentRect) {
        m_StartContentScale = m_ContentRect->GetObject().LocalScale();
        m_ContentRect->GetObject().SetActive(false);
    }
    if (m_Text) {
        m_DefaultTextAnchoredPosition = m_Text->Get<Rectangle>()->anchoredPosition;
        m_DefaultTextSize = m_Text->Get<Rectangle>()->sizeDelta;
        m_DefaultTextMargin = m_Text->margins;
    }
}

void UIPopupView::OnFrame() {
    if (!m_IsOpen)
        return;
    ApplyFitScale();
    FollowLanguage();
}

void UIPopupView::FollowLanguage() {
    const Ref<TranslationManager> translations = TranslationManager::Instance();
    // The exchange stores the current language as it compares, so a change is handled in one frame
    // only.
    if (!translations || std::exchange(m_Language, translations->CurrentLanguage()) == translations->CurrentLanguage())
        return;
    m_Message.Anew().ShowIn(*m_Text);
    for (Option& option : m_Options)
        option.label = option.label.Anew();
    OnDetectedDeviceChanged(InputController::LastDetectedDevice());
}

void UIPopupView::ShowAuto(const LocalText& text, float duration, Closed onClosed, const PopupPicture& picture) {
    BeginShow(text, std::move(onClosed), nullptr, false, picture);
    m_AutoCloseRoutine = StartRoutine(AutoCloseAfter(duration));
}

Routine UIPopupView::AutoCloseAfter(float seconds) {
    co_await UnscaledSeconds{seconds};
    // Cleared before Cleanup, which would otherwise stop the very routine that is running here.
    m_AutoCloseRoutine = {};
    Cleanup();
    HideAndNotifyClosed();
}

void UIPopupView::ShowConfirm(const LocalText& text, const LocalText& buttonLabel, Closed onClosed,
                              const PopupPicture& picture) {
    // No choice is reported, as there is only one: Finish finds no m_OnChosen, and the caller
    // hears through onClosed.
    BeginShow(text, std::move(onClosed), nullptr, true, picture);
    AddButton({buttonLabel, PopupButtonSlot::A}, [this] { OnOptionSelected(0); });
    LayoutButtons();
    ListenForSlot(InputController::PopupInput().Accept, PopupButtonSlot::A);
    ListenForSlot(InputController::PopupInput().BackToGame, PopupButtonSlot::A);
}

void UIPopupView::ShowChoice(const LocalText& text, std::span<const Option> options, Chosen onChosen, Closed onClosed,
                             const PopupPicture& picture) {
    BeginShow(text, std::move(onClosed), std::move(onChosen), true, picture);
    // Options beyond the window's buttons are dropped: of four options, three buttons show the
    // first three.
    for (int index = 0; index < std::min(std::ssize(options), std::ssize(m_ChoiceButtons)); ++index)
        AddButton(options[index], [this, index] { OnOptionSelected(index); });
    LayoutButtons();
    ListenForSlot(InputController::PopupInput().Accept, PopupButtonSlot::A);
    ListenForSlot(InputController::PopupInput().ChooseEast, PopupButtonSlot::B);
    ListenForSlot(InputController::PopupInput().ChooseNorth, PopupButtonSlot::Y);
}

void UIPopupView::ShowList(const LocalText&, std::span<const PopupListEntry>, const LocalText&, Chosen, Closed, int,
                           std::span<const std::string>) {
    throw std::logic_error("this window has no list");
}

void UIPopupView::ShowExchange(const LocalText&, Ref<PlayerSetup>, const LocalText&, const LocalText&, const LocalText&,
                               Chosen, Closed) {
    throw std::logic_error("this window has no exchange");
}

void UIPopupView::BeginShow(const LocalText& text, Closed onClosed, Chosen onChosen, bool blocking,
                            const PopupPicture& picture) {
    GetObject().SetActive(true);
    // Also takes over a window that is still open or closing: its listeners go here, and its
    // callbacks are replaced below without being called.
    Cleanup();
    ApplyFitScale();
    QuietenAudio();
    m_OnClosed = std::move(onClosed);
    m_OnChosen = std::move(onChosen);
    m_IsOpen = true;

    m_Message = text;
    text.ShowIn(*m_Text);
    ApplyImage(picture);
    // AddButton takes the number of options as the index of the next button, so the list must be
    // empty before the first one is added.
    m_Options.clear();
    for (const PopupButton& choice : m_ChoiceButtons)
        if (choice.Button)
            choice.Button->GetObject().SetActive(false);
    m_ContentRect->GetObject().SetActive(true);

    if (blocking) {
        m_Turn.Take();
        Selection::Clear();
    }

    AudioManager::Play(&GameAudioSettings::UIOpenPopup);
    m_ContentRect->GetObject().SetLocalScale(Vec3(0));
    if (m_DimBackground) {
        m_DimBackground->GetObject().SetActive(blocking);
        m_DimBackground->color.a = 0;
    }
    Animate(m_StartContentScale, m_DimAlpha);
}

void UIPopupView::Listen(InputAction& action, std::function<void()> handler) {
    // Remembered so that Cleanup can unsubscribe; a handler left behind would answer for the next
    // pop-up too.
    m_BoundActions.emplace_back(&action);
    action.performed.Subscribe(this, [this, handler](InputAction&) {
        if (m_IsOpen && m_Turn.CanHaveBeenRead())
            handler();
    });
}

void UIPopupView::Listen(Button& button, std::function<void()> handler) {
    m_BoundButtons.emplace_back(&button);
    button.onClick.Subscribe(this, [this, handler] {
        if (m_Turn.CanHaveBeenRead())
            handler();
    });
}

// Answers with the option's place, not its slot: with Y first and B second, B gives 1. A slot that
// no option uses stays unbound.
void UIPopupView::ListenForSlot(InputAction& action, PopupButtonSlot slot) {
    if (const auto option = std::ranges::find(m_Options, slot, &Option::slot); option != m_Options.end())
        Listen(action, [this, index = int(option - m_Options.begin())] { OnOptionSelected(index); });
}

void UIPopupView::AddButton(Option option, std::function<void()> onClick) {
    // The next free button; with none left, at() throws. The option is stored last, since its size
    // counts here and its label is still needed below.
    const PopupButton& choice = m_ChoiceButtons.at(m_Options.size());
    choice.Button->GetObject().SetActive(true);
    if (choice.Label)
        option.WithGlyph().ShowIn(*choice.Label);
    if (const Ref<UIPopupButtonAccent> accent = choice.Button->Get<UIPopupButtonAccent>())
        accent->SetMain(option.slot == PopupButtonSlot::A);
    Listen(*choice.Button, std::move(onClick));
    m_Options.push_back(std::move(option));
}

void UIPopupView::LayoutButtons() {
    // Centres up to three buttons: two stand at -0.5 and 0.5 spacings, three at -1, 0 and 1. The
    // cap of 1 keeps the first three there when a fourth follows at 2. With no options the
    // unsigned subtraction wraps, but the loop does not run.
    const float middle = std::min(float(m_Options.size() - 1) / 2, 1.0f);
    for (size_t index = 0; index < m_Options.size() && !m_KeepAuthoredButtonPositions; ++index)
        m_ChoiceButtons[index].Button->Get<Rectangle>()->anchoredPosition.x = (float(index) - middle) * m_ButtonSpacing;
}

void UIPopupView::OnDetectedDeviceChanged(Device) {
    for (size_t index = 0; index < m_Options.size(); ++index)
        if (const Ref<Text> label = m_ChoiceButtons[index].Label)
            m_Options[index].WithGlyph().ShowIn(*label);
}

Ref<Rectangle> UIPopupView::GetChoiceButtonRect(PopupButtonSlot slot) const {
    const auto option = std::ranges::find(m_Options, slot, &Option::slot);
    return option == m_Options.end() ? nullptr : m_ChoiceButtons[option - m_Options.begin()].Button->Get<Rectangle>();
}

// Only the first answer counts, as Cleanup closes the window to further ones. It also gives the
// turn back before the callback runs, while the window is still to be seen.
void UIPopupView::Finish(int answer, GameAudioSettings::Slot sound) {
    if (!m_IsOpen)
        return;
    AudioManager::Play(sound);
    Cleanup();
    if (const Chosen onChosen = std::exchange(m_OnChosen, nullptr))
        Guarded("OnChosen", [&] { onChosen(answer); }); // the window must go whatever happens there
    HideAndNotifyClosed();
}

void UIPopupView::Abort() {
    Cleanup();
    // Dropped before anything is hidden, so that neither an answer nor a closing notice goes out.
    m_OnClosed = nullptr;
    m_OnChosen = nullptr;
    if (m_VisibilitySequence)
        m_VisibilitySequence->Kill();
    RestoreAudio();
    Hide();
}

// Runs before each showing as well as after it, so it must cope with nothing being bound. GiveBack
// is reached even when no turn was taken, as with an automatic message.
void UIPopupView::Cleanup() {
    m_IsOpen = false;
    m_AutoCloseRoutine.Stop();
    for (const Ref<InputAction>& action : std::exchange(m_BoundActions, {}))
        if (action)
            action->performed.UnsubscribeAllOf(this);
    for (const Ref<Button>& button : std::exchange(m_BoundButtons, {}))
        if (button)
            button->onClick.UnsubscribeAllOf(this);
    m_Turn.GiveBack();
}

void UIPopupView::HideAndNotifyClosed() {
    RestoreAudio();
    Animate(Vec3(0), 0).OnComplete([this] {
        Hide();
        // Taken out before the call, because the callback may open the next pop-up in this same
        // window and store a new m_OnClosed.
        if (const Closed onClosed = std::exchange(m_OnClosed, nullptr))
            onClosed();
    });
}

void UIPopupView::Hide() {
    if (m_ContentRect)
        m_ContentRect->GetObject().SetActive(false);
    if (m_DimBackground)
        m_DimBackground->GetObject().SetActive(false); // also when clear it would catch every click
    OnHidden();
}

Tween& UIPopupView::Animate(Vec3 contentScale, float dimAlpha) {
    // An opening that is still under way must not work against the closing, or the other way
    // round.
    if (m_VisibilitySequence)
        m_VisibilitySequence->Kill();
    Tween& sequence = Tween::Start(*this, TweenClock::Unscaled);
    m_VisibilitySequence = sequence;
    const Ref<Object> content = &m_ContentRect->GetObject();
    sequence.To<Vec3>([content] { return content->LocalScale(); }, [content](Vec3 it) { content->SetLocalScale(it); },
                      contentScale, m_AnimationTime);
    // Placed at 0 to run alongside the scaling, not after it.
    if (m_DimBackground)
        sequence.At(0).To(m_DimBackground->color.a, dimAlpha, m_AnimationTime);
    return sequence;
}

void UIPopupView::QuietenAudio() {
    // Keeps muting and unmuting in pairs when a window is shown again before it has closed.
    RestoreAudio();
    AudioManager::MuteCarSounds();
    m_MutedCarSounds = true;
    // Remembered, because the answer may differ by the time the window closes, and only music
    // paused here is to be resumed.
    m_PausedMusic = ShouldPauseMusic();
    if (m_PausedMusic)
        AudioManager::PauseMusic();
}

void UIPopupView::RestoreAudio() {
    if (std::exchange(m_MutedCarSounds, false))
        AudioManager::UnmuteCarSounds();
    if (std::exchange(m_PausedMusic, false))
        AudioManager::ResumeMusic();
}

void UIPopupView::ApplyImage(const PopupPicture& picture) {
    constexpr float k_Edges = 80;
    const float width = m_ContentRect->Size().x;
    Rectangle& message = *m_Text->Get<Rectangle>();
    // Starts from the authored layout each time, or the narrowing for one picture would carry over
    // to the next message.
    message.anchoredPosition = m_DefaultTextAnchoredPosition;
    message.sizeDelta = {std::min(m_DefaultTextSize.x, width - k_Edges), m_DefaultTextSize.y};
    m_Text->margins = m_DefaultTextMargin;
    if (!m_Image)
        return;
    m_Image->GetObject().SetActive(bool(picture.Image));
    if (m_ImageGround)
        m_ImageGround->SetActive(bool(picture.Image));
    if (!picture.Image)
        return;
    m_Image->sprite = picture.Image;
    m_Image->color = picture.Tint.value_or(Color());
    m_Image->GetObject().SetLocalScale(Vec3(picture.Scale));

    // The message takes the room from the picture to where its mirror image would end.
    const Rectangle& frame = *m_Image->Get<Rectangle>(); // at the plate's edge
    // Turns the picture's place, counted from the plate's left edge, into one counted from its
    // middle. Plate 800 wide, picture 160 wide at 100, spacing 20, text centred on 0: the middle
    // is -300, the message runs from -200 to 380, and so it is 580 wide around 90.
    const float middle = frame.anchoredPosition.x - width / 2;
    const float left = middle + frame.Size().x / 2 + m_ImageTextSpacing;
    const float right = 2 * m_DefaultTextAnchoredPosition.x - (middle - frame.Size().x / 2);
    message.sizeDelta.x = right - left;
    message.anchoredPosition.x = (left + right) / 2;
    m_Text->margins.left = m_Text->margins.right = 0;
}

void UIPopupView::ApplyFitScale() {
    const Ref<Rectangle> window = Get<Rectangle>();
    // Shrinks but does not enlarge: for a reference width of 1600, a window 1200 wide gives 0.75
    // and one of 2000 gives 1. A reference of 0 turns the fitting off.
    if (const float width = window ? window->Size().x : 0; m_FitReferenceWidth > 0 && width > 0)
        GetObject().SetLocalScale(Vec3(std::min(1.0f, width / m_FitReferenceWidth)));
}

void UIPopupView::LogMissingReferences(PopupLayout layout) const {
    if (!m_ContentRect)
        LogMissing(layout, "m_ContentRect");
    if (!m_Text)
        LogMissing(layout, "m_Text");
    // Three, because the exchange adds that many; and AddButton uses each Button without a test,
    // while a missing label is tolerated.
    const bool hasButtons = m_ChoiceButtons.size() >= 3 &&
                            std::ranges::all_of(m_ChoiceButtons, [](const PopupButton& it) { return bool(it.Button); });
    if (layout != PopupLayout::FastTravelList && !hasButtons)
        LogMissing(layout, "m_ChoiceButtons (3 buttons, each with a Button)");
}

void UIPopupView::LogMissing(PopupLayout layout, std::string_view what) const {
    Log::Error("[Popup] {} (layout {}) is missing {}", Name(), layout, what);
}

} // namespace game
