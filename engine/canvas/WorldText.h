// Shows the Text of its object in the world, centred on the object and read when looking along its forward axis.
// All fonts of the text share one mesh and one material, so shadows and layer are the same for every letter.
#pragma once

#include "engine/canvas/WorldGraphic.h"

namespace engine {

class WorldText : public WorldGraphic {
    DESCRIBED(WorldText)

    void AddTo(ViewBuilder& view) override;

private:
    int m_ShownVersion = -1;
    Color m_ShownColor;
};

} // namespace engine
