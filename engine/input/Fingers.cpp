/*
 * Turns the touches that a feeder reports into queued changes of touchscreen controls, and reads
 * them back from the device. `Move` gives a new finger the lowest free slot and makes it the
 * primary touch; `Lift` frees the slot and may add a tap. The slots here change at once, but the
 * controls only when `Input` works off its queue.
 */
#include "engine/input/Fingers.h"

#include "engine/input/Input.h"
#include "engine/platform/Screen.h"

namespace engine {
namespace {

constexpr double k_LongestTap = 1;   // seconds
constexpr float k_TapSlack = 0.045f; // of the height of what a screen shows in 16:9

struct TouchControls {
    const Control* press;
    const Control* position;
};

TouchControls ControlsNamed(const std::string& touch) {
    const std::string path = "<Touchscreen>/" + touch;
    return {&ControlLayout::Get(path + "/press"), &ControlLayout::Get(path + "/position")};
}

const TouchControls& ControlsOf(int slot) {
    // Resolved on first use, so that reading a finger needs no search by name. The slot must be
    // from 0 to `k_TouchSlots` - 1.
    static const auto controls = [] {
        std::array<TouchControls, k_TouchSlots> all;
        for (int each = 0; each < k_TouchSlots; ++each)
            all[each] = ControlsNamed("touch" + std::to_string(each));
        return all;
    }();
    return controls[slot];
}

const TouchControls& Primary() {
    static const TouchControls controls = ControlsNamed("primaryTouch");
    return controls;
}

void QueueTouch(Ref<InputDevice> screen, const TouchControls& touch, Vec2 position) {
    // The position goes first, so that whoever hears the press already reads where it is.
    Input::Queue({screen, touch.position}, position);
    Input::Queue({screen, touch.press}, {1, 0});
}

} // namespace

Touch Fingers::Read(int slot) {
    const Ref<InputDevice> screen = Input::Current(DeviceKind::Touchscreen);
    if (!screen)
        return {IdOf(slot)};
    return {IdOf(slot), screen->IsPressed(*ControlsOf(slot).press), screen->Read(*ControlsOf(slot).position)};
}

float Fingers::TapSlack() {
    // A screen of 2400 x 1080 gives min(1080, 1350) * 0.045 = 48.6 pixels. Held upright it gives
    // min(2400, 607.5) * 0.045, about 27.
    return k_TapSlack * std::min(float(Screen::Height()), float(Screen::Width()) * 9 / 16);
}

bool Fingers::IsGrip(const DeviceControl& pressed) {
    if (!pressed.device || pressed.device->Kind() != DeviceKind::Touchscreen)
        return false;
    const float x = pressed.device->Read(*Primary().position).x;
    // The distance to the nearer side; at a slack of 48.6 pixels, anything closer than 97.2
    // counts.
    return std::min(x, float(Screen::Width()) - x) < 2 * TapSlack();
}

DeviceControl Fingers::Holder(const DeviceControl& pressed) {
    const Ref<InputDevice> screen = pressed.device;
    if (!screen || screen->Kind() != DeviceKind::Touchscreen)
        return {};
    // The primary touch repeats the position of its finger, so the pressed slot with an equal
    // position is the one.
    for (int slot = 0; slot < k_TouchSlots; ++slot)
        if (const auto& [press, position] = ControlsOf(slot);
            screen->IsPressed(*press) && screen->Read(*position) == screen->Read(*Primary().position))
            return {screen, press};
    return {};
}

void Fingers::Move(Ref<InputDevice> screen, int64_t finger, Vec2 position) {
    int slot = SlotOf(finger);
    if (slot == k_TouchSlots) {
        const auto isFree = [](const auto& contact) { return !contact; };
        // With all slots taken, a further finger is ignored.
        slot = int(std::ranges::find_if(m_Slots, isFree) - m_Slots.begin());
        if (slot == k_TouchSlots)
            return;
        m_Slots[slot] = Contact{finger, position, Input::Time()};
        // Let go first, so that whoever waits for a press hears this one too.
        if (std::exchange(m_Primary, slot) != k_NoSlot)
            Input::Queue({screen, Primary().press}, Vec2(0));
    }
    Contact& contact = *m_Slots[slot];
    // Stays set once it is, so a finger that wanders off and returns makes no tap.
    contact.hasStrayed |= Distance(position, contact.start) > TapSlack();
    QueueTouch(screen, ControlsOf(slot), position);
    if (slot == m_Primary)
        QueueTouch(screen, Primary(), position);
}

bool Fingers::Lift(Ref<InputDevice> screen, int64_t finger) {
    const int slot = SlotOf(finger);
    if (slot == k_TouchSlots)
        return false;
    const Contact contact = *std::exchange(m_Slots[slot], std::nullopt);
    Input::Queue({screen, ControlsOf(slot).press}, Vec2(0));
    if (slot == m_Primary) {
        Input::Queue({screen, Primary().press}, Vec2(0));
        // No remaining finger takes over; the next one to land becomes the primary touch.
        m_Primary = k_NoSlot;
    }
    // Both halves of the tap are queued together, the press before the release.
    if (!contact.hasStrayed && Input::Time() - contact.startTime <= k_LongestTap)
        for (const float value : {1.0f, 0.0f})
            Input::Queue({screen, &ControlLayout::Get("<Touchscreen>/primaryTouch/tap")}, {value, 0});
    return true;
}

int Fingers::SlotOf(int64_t finger) const {
    const auto found =
        std::ranges::find_if(m_Slots, [&](auto& contact) { return contact && contact->finger == finger; });
    return int(found - m_Slots.begin());
}

} // namespace engine
