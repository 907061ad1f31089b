// A sprite with colours of its own, which the content build took of a model (content/recipes/photos.txt).
#pragma once

#include "engine/canvas/Sprite.h"
#include "engine/maths/Maths.h"
#include "engine/render/Texture.h"

namespace engine {

class Photo : public Sprite {
    DESCRIBED(Photo)

    void LoadFile(std::string bytes) override;

    float Aspect() const override { return float(m_Size.x) / float(m_Size.y); }
    const Texture* OwnTexture(float pixelHeight) const override;

private:
    std::string m_Packed; // unpacked only when it is drawn, which a headless run may never do
    Vec2i m_Size{1};
    mutable std::vector<std::unique_ptr<Texture>> m_Levels; // each half as large as the one before
};

} // namespace engine
