// One section of skid marks: it holds the mesh, and fades when the section has had its time. It is then spare, and
// waits to be laid again; only with its wheel is it destroyed.
#pragma once

#include "engine/render/Mesh.h"
#include "game/Game.h"

namespace engine {
class Material;
class MeshRenderer;
} // namespace engine

namespace game {

class SkidmarkDestroy : public Component {
    DESCRIBED(SkidmarkDestroy)

    // A spare one, with room for so many triangles.
    static Ref<SkidmarkDestroy> Create(Object& container, Object& wheel, int triangles);
    // Empty, and in use.
    void Begin(const Vec3& position, Ref<Material> material);
    // Its wheel adds no more. One that shows nothing yet is spare at once.
    void Release();
    bool IsSpare() const;

    Mesh mesh;
    Ref<Object> targetTransform;      // its wheel
    bool skidmarkIsBeingUsed = false; // its wheel still adds to it, so it stays
    bool destroyFlag = false;         // its wheel has too many triangles
    float distanceThreshold = 100;    // m
    float timeThreshold = 0;          // s; 0 is never

private:
    void Check();
    void Fade();
    void BecomeSpare();

    Ref<MeshRenderer> _meshRenderer;
    Color _initMatColor;
    float _lifeTimer = 0, _fadeOutTimer = 0; // s
};

} // namespace game
