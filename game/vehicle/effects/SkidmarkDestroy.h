// One section of skid marks: it holds the mesh, and fades and destroys its object when the section has had its time.
#pragma once

#include "engine/render/Mesh.h"
#include "game/Game.h"

namespace engine {
class MeshRenderer;
}

namespace game {

class SkidmarkDestroy : public Component {
    DESCRIBED(SkidmarkDestroy)

    void OnFirstFrame() override;

    Mesh mesh;
    Ref<Object> targetTransform;      // its wheel
    bool skidmarkIsBeingUsed = false; // its wheel still adds to it, so it stays
    bool destroyFlag = false;         // its wheel has too many triangles
    float distanceThreshold = 100;    // m
    float timeThreshold = 0;          // s; 0 is never

private:
    void Check();
    void Fade();

    Ref<MeshRenderer> _meshRenderer;
    Color _initMatColor;
    float _lifeTimer = 0, _fadeOutTimer = 0; // s
};

} // namespace game
