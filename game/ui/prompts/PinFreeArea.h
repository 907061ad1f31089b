// A part of the driving display beside which the pins in the world stand, so that both can be read. With it go the
// children that it shows.
#pragma once

#include "engine/canvas/Rect.h"
#include "game/Game.h"

namespace game {

class PinFreeArea final : public Component {
    DESCRIBED(PinFreeArea)

    // The shortest way on which a pin gets out of all of them, and stays in the picture.
    static Vec2 WayOutFor(Rect pin);

private:
    void OnEnable() override { s_Areas.push_back(this); }
    void OnDisable() override { std::erase(s_Areas, this); }

    Rect Area() const;

    static inline PerRun<std::vector<Ref<PinFreeArea>>> s_Areas;
};

} // namespace game
