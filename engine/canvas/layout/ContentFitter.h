// Makes its rectangle as large as the layout group or else the text of its object needs.
#pragma once

#include "engine/canvas/layout/Layout.h"

namespace engine {

class ContentFitter : public Layout {
    DESCRIBED(ContentFitter)

    // What it last asked for; the layout of its parent may have given it more or less.
    Vec2 FittedSize() const { return glm::max(m_FittedTo, 0.0f); }

    bool fitsWidth = false;
    bool fitsHeight = false;
    Vec2 minSize{0.0f};
    Vec2 maxSize{1e6f}; // a text that is wider shrinks or wraps

private:
    bool Refresh(bool isForced) override;

    Vec2 m_FittedTo{-1.0f};
};

} // namespace engine
