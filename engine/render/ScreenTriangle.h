// One triangle that covers all of clip space: the mesh of passes over a whole target.
#pragma once

#include "engine/render/Mesh.h"

namespace engine {

class ScreenTriangle : public Mesh {
public:
    ScreenTriangle() {
        SetName("Fullscreen Triangle");
        for (const Vec2& uv : {Vec2(0, 0), Vec2(0, 2), Vec2(2, 0)})
            AddVertex(Vec3(uv * 2.0f - 1.0f, 0), -k_Forward, {uv, k_White});
        AddTriangle(0, 1, 2);
    }
};

} // namespace engine
