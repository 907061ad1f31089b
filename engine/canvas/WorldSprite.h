// Shows a sprite in the world, as large as fits into its size.
#pragma once

#include "engine/canvas/Sprite.h"
#include "engine/canvas/WorldGraphic.h"

namespace engine {

class WorldSprite : public WorldGraphic {
    DESCRIBED(WorldSprite)

    void AddTo(ViewBuilder& view) override;

    Ref<Sprite> sprite; // none shows nothing
    Color color{1, 1, 1, 1};

private:
    Ref<Sprite> m_ShownSprite;
    unsigned m_ShownVersion = 0;
    Color m_ShownColor;
};

} // namespace engine
