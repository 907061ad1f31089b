/*
 * Decides when the player has asked to dismiss a tutorial bubble. The constructor binds one action
 * to every control that could ever matter, and Expect then picks those that count for one text.
 * Controls that are already down are held back until they are released, so the press that led to
 * the bubble does not close it too. The outcome stays in m_DismissRequested until the next Expect.
 */
#include "game/ui/tutorials/TutorialDismissInput.h"

#include "engine/input/Input.h"
#include "game/input/InputController.h"
#include "game/input/SwitchButtonRemap.h"
#include "game/localisation/TranslatedText.h"
#include "game/localisation/TranslationManager.h"

#include <set>

namespace game {

namespace {

// The finger's press is bound but is not among the dismissing paths: it only serves to tell
// whether a tap began after the bubble appeared.
constexpr std::string_view k_Finger = "<Touchscreen>/primaryTouch/press", k_Tap = "<Touchscreen>/primaryTouch/tap";
constexpr std::string_view s_DismissPaths[] = {"<Gamepad>/buttonSouth", "<Gamepad>/buttonEast",
                                               "<Mouse>/leftButton",    k_Tap,
                                               "<Keyboard>/enter",      "<Keyboard>/space"};

// One row maps a tag in a translated text to its controls, separated by spaces. DPAD_VERTICAL, for
// instance, gives two paths, "<Gamepad>/dpad/up" and "<Gamepad>/dpad/down", before remapping.
struct KeyTag {
    std::string_view tag, device, controls;
};
constexpr std::string_view k_Pad = "<Gamepad>/", k_Keys = "<Keyboard>/";
// clang-format off
constexpr KeyTag s_KeyTagBindings[] = {
    {"BUTTON_A", k_Pad, "buttonSouth"}, {"BUTTON_B", k_Pad, "buttonEast"},
    {"BUTTON_X", k_Pad, "buttonWest"}, {"BUTTON_Y", k_Pad, "buttonNorth"},
    {"L_SHOULDER", k_Pad, "leftShoulder"}, {"R_SHOULDER", k_Pad, "rightShoulder"},
    {"L_TRIGGER", k_Pad, "leftTrigger"}, {"R_TRIGGER", k_Pad, "rightTrigger"},
    {"L_ANALOG", k_Pad, "leftStick/up leftStick/down leftStick/left leftStick/right"},
    {"R_ANALOG", k_Pad, "rightStick/up rightStick/down rightStick/left rightStick/right"},
    {"DPAD", k_Pad, "dpad/up dpad/down dpad/left dpad/right"},
    {"DPAD_U", k_Pad, "dpad/up"}, {"DPAD_D", k_Pad, "dpad/down"},
    {"DPAD_L", k_Pad, "dpad/left"}, {"DPAD_R", k_Pad, "dpad/right"},
    {"DPAD_VERTICAL", k_Pad, "dpad/up dpad/down"}, {"DPAD_HORIZONTAL", k_Pad, "dpad/left dpad/right"},
    {"START", k_Pad, "start"}, {"SELECT", k_Pad, "select"},
    {"KEY_ESC", k_Keys, "escape"}, {"KEY_ENTER", k_Keys, "enter"}, {"KEY_SPACE", k_Keys, "space"}, {"KEY_TAB", k_Keys, "tab"},
    {"KEY_A", k_Keys, "a"}, {"KEY_D", k_Keys, "d"}, {"KEY_G", k_Keys, "g"}, {"KEY_Q", k_Keys, "q"}, {"KEY_E", k_Keys, "e"},
    {"KEY_S", k_Keys, "s"}, {"KEY_W", k_Keys, "w"}, {"KEY_X", k_Keys, "x"}, {"KEY_Z", k_Keys, "z"},
    {"WSAD", k_Keys, "w s a d"}, {"KEY_NAVI", k_Keys, "upArrow downArrow leftArrow rightArrow"},
    {"NUMPAD", k_Keys, "numpad1 numpad2 numpad3 numpad4 numpad5 numpad6 numpad7 numpad8 numpad9"}};
// clang-format on

std::vector<std::string> PathsOf(const KeyTag& row) {
    std::vector<std::string> paths;
    for (const std::string_view control : SplitWords(row.controls))
        paths.push_back(SwitchButtonRemap::Remap(Format("{}{}", row.device, control)));
    return paths;
}

bool IsDown(const Control* control) {
    return std::ranges::any_of(Input::Devices(), [&](Ref<InputDevice> it) { return it && it->IsPressed(*control); });
}

// Every device must report the release; an empty device slot counts as released. A control that is
// down on a second device therefore stays held.
bool IsReleased(const Control* control) {
    return std::ranges::all_of(Input::Devices(), [&](Ref<InputDevice> it) { return !it || it->IsReleased(*control); });
}

} // namespace

TutorialDismissInput::TutorialDismissInput()
    : m_DismissAction(m_Actions.AddMap("Tutorial").Add("TutorialDismiss", ActionType::PassThrough)) {
    // The set drops repeats, such as enter, which is both a fixed path and a tag's, so that each
    // path is bound once.
    std::set<std::string> paths(std::begin(s_DismissPaths), std::end(s_DismissPaths));
    paths.emplace(k_Finger);
    for (const KeyTag& row : s_KeyTagBindings)
        for (const std::string& path : PathsOf(row))
            paths.insert(path);
    for (const std::string& path : paths)
        m_DismissAction.Bindings().push_back(Binding::ToControl(path));
    m_DismissAction.performed.Subscribe(this, &TutorialDismissInput::OnPerformed);
}

void TutorialDismissInput::SetEnabled(bool isEnabled) {
    isEnabled ? m_DismissAction.Enable() : m_DismissAction.Disable();
}

void TutorialDismissInput::Expect(std::string_view textId) {
    m_DismissRequested = false;
    m_Dismissing.clear();
    for (const std::string_view path : s_DismissPaths)
        m_Dismissing.push_back(&ControlLayout::Get(path));
    // The controls that the text names count as well, unless touch hints are in use. The variant
    // with the _PC suffix is searched in addition to the plain text.
    if (!InputController::UseTouchHints()) {
        AddControlsNamedIn(textId);
        AddControlsNamedIn(Format("{}_PC", textId));
    }
    m_HasFingerLanded = false;
    // Infinity keeps input from counting until m_DeafUntil is set to a real time.
    m_DeafUntil = std::numeric_limits<float>::infinity();
    HoldWhatIsDown();
}

void TutorialDismissInput::HoldWhatIsDown() {
    m_Held = m_Dismissing;
    m_Held.push_back(&ControlLayout::Get(k_Finger));
    // What remains is whatever is not fully released at this moment. The finger is in the list
    // too, so one already resting on the screen does not count as a landing.
    std::erase_if(m_Held, IsReleased);
}

void TutorialDismissInput::AddControlsNamedIn(std::string_view textId) {
    const Ref<TranslationManager> translations = TranslationManager::Instance();
    if (!translations || !translations->TranslationExists(textId))
        return;
    const std::string text = translations->Translate(textId, {}, TranslationManager::RtlTextOrder::Logical);
    const std::vector<std::string_view> pieces = Split(text, TranslatedText::s_SpriteHash);
    // The piece before the first hash holds no tag and is skipped. A tag ends at the first
    // character that is neither a capital nor an underscore: a piece "DPAD_L> to turn" gives
    // DPAD_L. Tags that are not in the table add nothing.
    for (const std::string_view piece : std::span(pieces).subspan(1)) {
        const std::string_view tag = piece.substr(0, piece.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ_"));
        if (const auto row = std::ranges::find(s_KeyTagBindings, tag, &KeyTag::tag); row != std::end(s_KeyTagBindings))
            for (const std::string& path : PathsOf(*row))
                m_Dismissing.push_back(&ControlLayout::Get(path));
    }
}

void TutorialDismissInput::OnPerformed(InputAction&) {
    // Input in the deaf time is not merely ignored: the held list is taken afresh, so a button
    // pressed then and kept down must be released before it can dismiss.
    if (Clock::UnscaledTime() < m_DeafUntil)
        return HoldWhatIsDown();
    // Released controls leave the list before the tests below, so that their next press counts as
    // new.
    std::erase_if(m_Held, IsReleased);
    const auto isNew = [this](const Control* control) {
        return IsDown(control) && std::ranges::count(m_Held, control) == 0;
    };
    // A tap is reported when its finger lifts, and that may be the finger whose landing brought the bubble up.
    m_HasFingerLanded |= isNew(&ControlLayout::Get(k_Finger));
    // Not only the control that moved: one push of a stick moves two of its directions.
    m_DismissRequested |= std::ranges::any_of(m_Dismissing, [&](const Control* control) {
        // Controls are compared by address, here and in m_Held. If a finger was down when the
        // bubble came, lifting it reports a tap while m_HasFingerLanded is still false, and
        // nothing happens; the next touch sets the flag as it lands, and its tap dismisses.
        return isNew(control) && (m_HasFingerLanded || control != &ControlLayout::Get(k_Tap));
    });
}

} // namespace game
