// For a component on a wheel that shows more than the tyre, so that paint and highlights reach that too.
#pragma once

#include "game/Game.h"

namespace engine {
class Drawable;
}

namespace game {

class IWheelExtraRenderers {
public:
    virtual std::vector<Ref<Drawable>> GetExtraRenderers() const = 0;

protected:
    ~IWheelExtraRenderers() = default;
};

} // namespace game
