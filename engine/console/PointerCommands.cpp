// The commands that play with a virtual mouse and virtual fingers.
#include "engine/canvas/Canvas.h"
#include "engine/console/Console.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

constexpr float k_ClickSeconds = 0.05f;
constexpr float k_DragSeconds = 0.3f;
// Negative, to keep a tap apart from fingers that `touch` has put down under numbers from 0 up.
constexpr int k_TappingFinger = -1;

// In pixels: X and Y in canvas units, or the middle of an object, from this argument on.
Vec2 PlaceNamed(const CommandLine& line, size_t first) {
    // Two words from `first` on are a point, one is an object. In "touch 1 300 200" `first` is 1
    // and 3 > 2, so it is a point; "touch 1 Shop" has 2 words and looks for the object.
    if (line.Count() > first + 1)
        return Canvas::ToScreen({line.Number(first), line.Number(first + 1)});
    const Ref<Object> object = World::FindObject(line.Text(first));
    if (!object)
        throw CommandError("No object \"" + line.Text(first) + "\" is shown");
    const Placement place = Placement::Of(*object);
    return Transform(place.ToScreen(), place.area.Center());
}

DeviceControl OnMouse(std::string_view control) {
    return {VirtualPlayer::Device(DeviceKind::Mouse), ControlLayout::Find(DeviceKind::Mouse, control)};
}

// Calls `step` with the share of the time in every frame, and is over a frame after the last: then all has arrived.
void HoldFor(CommandLine& line, float seconds, std::function<void(float)> step) {
    line.HoldUntil([=, start = Input::Time(), isOver = false]() mutable {
        if (isOver)
            return true;
        isOver = Clock::HasCome(start + seconds, Input::Time());
        // The last share is exactly 1 and not a quotient, so a step can test for it with `==`. The
        // step with 1 still returns false below, which gives what it queued one more frame to
        // arrive.
        step(isOver ? 1 : float(Input::Time() - start) / seconds);
        return false;
    });
}

void DragMouse(CommandLine& line, Vec2 distance, float seconds) {
    Input::Queue(OnMouse("leftButton"), {1, 0});
    const DeviceControl position = OnMouse("position");
    HoldFor(line, seconds, [=, start = position.device->Read(*position.control)](float share) {
        // A click has no distance and must not write `start` back: the move that `click` has just
        // queued may not have arrived when `start` was read, and would be undone.
        if (distance != Vec2(0))
            Input::Queue(position, start + distance * share);
        // Queued after the last move, so the button comes up at the end of the way.
        if (share == 1)
            Input::Queue(OnMouse("leftButton"), Vec2(0));
    });
}

} // namespace

CONSOLE_COMMAND("point", "OBJECT|X [Y]",
                "Moves the mouse to an object's middle, or to canvas units from the lower left.") {
    Input::Queue(OnMouse("position"), PlaceNamed(line, 0));
    // Holds for no time but still waits for the frame after, so the next line finds the mouse in
    // its new place.
    HoldFor(line, 0, [](float) {});
}

CONSOLE_COMMAND("click", "[OBJECT|X] [Y]", "Clicks the left mouse button there, or where the mouse is.") {
    if (line.Count() > 0)
        Input::Queue(OnMouse("position"), PlaceNamed(line, 0));
    DragMouse(line, Vec2(0), k_ClickSeconds);
}

CONSOLE_COMMAND("drag", "DX DY [SECONDS]", "Moves the mouse by so many canvas units with its left button down.") {
    // The distance is turned from canvas units into pixels, which the mouse's position is in: at 2
    // pixels per unit, 100 units are 200 pixels.
    DragMouse(line, Vec2(line.Number(0), line.Number(1)) * Canvas::PixelsPerUnit(),
              line.Count() > 2 ? line.Number(2) : k_DragSeconds);
}

CONSOLE_COMMAND("wheel", "NOTCHES", "Turns the mouse's wheel; up is positive.") {
    Input::Queue(OnMouse("scroll"), {0, line.Number(0)});
    HoldFor(line, 0, [](float) {});
}

CONSOLE_COMMAND("touch", "FINGER OBJECT|X [Y]", "Puts the finger of that number down there, or moves it there.") {
    VirtualPlayer::Touch(line.Integer(0), PlaceNamed(line, 1));
}

CONSOLE_COMMAND("lift", "FINGER", "Takes the finger off the screen.") {
    VirtualPlayer::Lift(line.Integer(0));
}

CONSOLE_COMMAND("tap", "OBJECT|X [Y]", "Touches there briefly with one more finger.") {
    VirtualPlayer::Touch(k_TappingFinger, PlaceNamed(line, 0));
    // The finger stays down until the time is over, and is lifted in the step whose share is 1.
    HoldFor(line, k_ClickSeconds, [](float share) {
        if (share == 1)
            VirtualPlayer::Lift(k_TappingFinger);
    });
}

} // namespace engine
