/*
 * Turns throws of the dice into input. Work carries on the pointer gestures that are down, changes
 * the mood when that is due, and after a pause begins new moves. A key or stick gets its press and
 * its release queued together, so it needs no further care. A mouse or finger gesture waits in
 * m_Gestures and is moved and lifted frame by frame, so in frames without Work somebody must call
 * FinishGestures, or the pointer stays down. LetGo ends the gestures early, before another part of
 * the test takes the controls.
 */
#include "tests/game/random/RandomHands.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Placement.h"
#include "engine/canvas/pointer/PointerHandler.h"
#include "engine/input/ActionSet.h"
#include "engine/input/Fingers.h"
#include "engine/input/Input.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/platform/Screen.h"
#include "game/ui/UIManager.h"

namespace test {
namespace {

using enum DeviceKind;

constexpr DeviceKind k_Devices[] = {Gamepad, Keyboard, Mouse, Touchscreen};

// A time ahead lets a release be queued along with its press.
void Queue(const Control& control, Vec2 value, float inSeconds = 0) {
    Input::Queue({VirtualPlayer::Device(control.kind), &control}, value, Input::Time() + inSeconds);
}

// Zero is the release, for sticks as for buttons.
void Hold(const Control& control, Vec2 value, float seconds) {
    Log::Info("[HANDS] {} for {:F2} s", control.name, seconds);
    Queue(control, value);
    Queue(control, Vec2(0), seconds);
}

const Control& OnMouse(std::string_view name) {
    return *ControlLayout::Find(Mouse, name);
}

// What is bound more than once is in it as often.
std::vector<const Control*> BoundControls(DeviceKind device, bool mustBeLive) {
    // Without mustBeLive, controls of disabled actions are in it too, so that presses which ought
    // to do nothing get tried.
    std::vector<const Control*> controls;
    for (const Ref<ActionSet>& set : Input::ActionSets())
        for (const auto& map : set->Maps())
            for (const auto& action : map->Actions())
                for (const Binding& binding : action->Bindings())
                    for (const Binding::Part& part : binding.Parts())
                        if (part.control && part.control->kind == device && (action->IsEnabled() || !mustBeLive))
                            controls.push_back(part.control);
    return controls;
}

} // namespace

bool RandomHands::Work() {
    // Comes before the pause is looked at, so that drags go on smoothly and end on time between
    // two moves.
    FinishGestures();
    // m_NextMood begins at 0, so the first call chooses a mood before a pause is drawn from it.
    if (Input::Time() >= m_NextMood)
        ChangeMood();
    if (Input::Time() < m_NextMove)
        return false;
    m_NextMove = Input::Time() + m_Dice.Between(0, m_LongestPause);
    do { // now and then several things in one frame
        // Without a fixed device this is drawn anew in each turn, so one frame can mix a key with
        // a finger.
        const DeviceKind device = m_Device ? *m_Device : m_Dice.Pick(k_Devices);
        device == Gamepad || device == Keyboard ? WorkControl(device) : WorkPointer(device);
    } while (m_Dice.OneIn(6));
    return true;
}

void RandomHands::ChangeMood() {
    m_NextMood = Input::Time() + m_Dice.Between(1, 10);
    m_Device = m_Dice.OneIn(4) ? std::nullopt : std::optional(m_Dice.Pick(k_Devices));
    // A pace that stands here twice is twice as likely: 0.2 and 0.5 come up in two of six cases
    // each.
    m_LongestPause = m_Dice.Pick({0.05f, 0.2f, 0.2f, 0.5f, 0.5f, 1.2f});
    if (m_Dice.OneIn(8)) {
        Log::Info("[HANDS] pull the pad's plug");
        Input::RemoveDevice(VirtualPlayer::Device(Gamepad));
    }
}

void RandomHands::WorkControl(DeviceKind device) {
    const std::vector<const Control*> controls = BoundControls(device, !m_Dice.OneIn(4));
    // Picking needs at least one control. Work counts this as a move all the same.
    if (controls.empty())
        return;
    const Control& control = *m_Dice.Pick(controls);
    const Vec2 tilt{m_Dice.Between(-1, 1), m_Dice.Between(-1, 1)};
    // A button is down at x = 1. Other controls are pushed to a random place between -1 and 1 on
    // both axes.
    Hold(control, control.IsButton() ? Vec2(1, 0) : tilt, HoldingSeconds());
}

void RandomHands::WorkPointer(DeviceKind device) {
    // 0 to 5 tap a target, 6 presses on one spot, 7 and 8 drag. The mouse alone goes up to 11: 9
    // scrolls, 10 clicks another button, 11 just moves.
    const int choice = m_Dice.Below(device == Mouse ? 12 : 9);
    const float seconds = HoldingSeconds();
    if (choice < 6)
        return Tap(device, seconds);
    const Vec2 from = m_Dice.OneIn(2) ? Anywhere() : OnATarget();
    if (choice < 9)
        return Begin(device, from, choice == 6 ? from : Anywhere(), seconds);
    // The position goes first, so that the scroll or click that may follow happens there.
    Queue(OnMouse("position"), from);
    Queue(OnMouse("delta"), {m_Dice.Between(-80, 80), m_Dice.Between(-80, 80)});
    if (choice == 9)
        Queue(OnMouse("scroll"), {0, m_Dice.Between(-4, 4)});
    else if (choice == 10)
        Hold(OnMouse(m_Dice.Pick({"rightButton", "middleButton"})), {1, 0}, seconds);
}

// With the same start and end the gesture sends no moves, and a long one is a press that is held.
void RandomHands::Tap(DeviceKind device, float seconds) {
    const Vec2 place = OnATarget();
    Begin(device, place, place, seconds);
}

void RandomHands::Swipe(DeviceKind device, float seconds) {
    const Vec2 from = OnATarget();
    Begin(device, from, Anywhere(), seconds);
}

void RandomHands::Begin(DeviceKind device, Vec2 from, Vec2 to, float seconds) {
    const int finger = device == Mouse ? k_Mouse : m_Dice.Below(k_Fingers);
    // A pointer can't be down twice. The older gesture is lifted and forgotten first, or its end
    // would later lift the new one.
    if (const auto busy = std::ranges::find(m_Gestures, finger, &Gesture::finger); busy != m_Gestures.end()) {
        End(*busy);
        m_Gestures.erase(busy);
    }
    Log::Info("[HANDS] pointer {} from {:F0} {:F0} to {:F0} {:F0} in {:F2} s", finger, from.x, from.y, to.x, to.y,
              seconds);
    // Share 0 puts the pointer down at its start at once, without waiting for the next frame.
    Move(m_Gestures.emplace_back(Gesture{finger, from, to, Input::Time(), seconds}), 0);
}

void RandomHands::FinishGestures() {
    std::erase_if(m_Gestures, [](const Gesture& gesture) {
        const double passed = Input::Time() - gesture.start;
        const bool isOver = passed >= gesture.seconds;
        // The last move lands exactly on the target before the lift. A gesture of 0 seconds is
        // over at once, so nothing is divided by zero.
        if (gesture.from != gesture.to)
            Move(gesture, isOver ? 1 : float(passed / gesture.seconds));
        if (isOver)
            End(gesture);
        return isOver;
    });
}

void RandomHands::Move(const Gesture& gesture, float share) {
    // From x = 100 to x = 300, a share of 0.25 gives 150.
    const Vec2 place = gesture.from + (gesture.to - gesture.from) * share;
    if (gesture.finger != k_Mouse)
        return VirtualPlayer::Touch(gesture.finger, place);
    Queue(OnMouse("position"), place);
    Queue(OnMouse("leftButton"), {1, 0});
}

void RandomHands::End(const Gesture& gesture) {
    if (gesture.finger == k_Mouse)
        Queue(OnMouse("leftButton"), Vec2(0));
    else
        VirtualPlayer::Lift(gesture.finger);
}

void RandomHands::LetGo() {
    // The list is emptied first, so that FinishGestures can't end the same gestures again.
    std::ranges::for_each(std::exchange(m_Gestures, {}), End);
    for (int finger = 0; finger < k_TouchSlots; ++finger) // a driver's thumbs
        if (VirtualPlayer::IsTouching(finger))
            VirtualPlayer::Lift(finger);
    // Goes through a copy, which stays whole whatever a reset does to the list of devices.
    for (const Ref<InputDevice>& device : std::vector(Input::Devices().begin(), Input::Devices().end()))
        if (device->Kind() != Touchscreen)
            Input::ResetDevice(device);
}

float RandomHands::HoldingSeconds() {
    // The inner throw sets the limit and the outer one the time below it, so short holds are
    // common and one of up to three seconds is rare.
    return m_Dice.Between(0, m_Dice.Pick({0.0f, 0.1f, 0.1f, 0.1f, 0.2f, 0.2f, 0.8f, 3.0f}));
}

Vec2 RandomHands::Anywhere() {
    return {m_Dice.Between(0, float(Screen::Width())), m_Dice.Between(0, float(Screen::Height()))};
}

Vec2 RandomHands::OnATarget() {
    std::vector<Ref<Component>> targets;
    if (const Ref<UIManager> root = UIManager::Instance())
        targets = root->GetObject().FindAllInChildren<Component>();
    std::erase_if(targets, [](const Ref<Component>& component) {
        const auto* handler = dynamic_cast<const PointerHandler*>(component.Get());
        return !handler || !(handler->Takes(PointerGesture::Press) || handler->Takes(PointerGesture::Drag));
    });
    if (targets.empty())
        return Anywhere();
    for (int tries = 1;; ++tries) { // mostly something that isn't covered
        const Object& target = m_Dice.Pick(targets)->GetObject();
        const Placement place = Placement::Of(target);
        // Between a tenth and nine tenths of the area, to keep off the edges.
        const Vec2 spot =
            Transform(place.ToScreen(), place.area.At({m_Dice.Between(0.1f, 0.9f), m_Dice.Between(0.1f, 0.9f)}));
        const Ref<Graphic> hit = Canvas::GraphicAt(spot);
        // The first five tries want a spot where the target itself or something inside it is hit.
        // The sixth is taken even if covered, so the loop ends when everything lies under a popup.
        if (tries < 6 && !(hit && hit->GetObject().IsInside(target)))
            continue;
        Log::Info("[HANDS] aim at {}", target.PathName());
        return spot;
    }
}

} // namespace test
