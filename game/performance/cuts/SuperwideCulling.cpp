/*
 * Replaces the culling bounds of its renderers once, on the first frame, so meshes assigned later
 * don't change them.
 */
#include "game/performance/cuts/SuperwideCulling.h"

#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

namespace game {

DESCRIBE(SuperwideCulling) {
    BASE(Component);
    FIELD(IncludeAllChildren);
    FIELD(ExtentsModifier);
    FIELD(MinimumExtents);
}

void SuperwideCulling::OnFirstFrame() {
    for (const Ref<MeshRenderer>& renderer : IncludeAllChildren
                                                 ? GetObject().FindAllInChildren<MeshRenderer>(Search::IncludeInactive)
                                                 : GetObject().GetAll<MeshRenderer>())
        Widen(*renderer);
}

void SuperwideCulling::Widen(MeshRenderer& renderer) const {
    constexpr float k_SmallestScale = 0.0001f;
    const Bounds own = renderer.mesh ? renderer.mesh->LocalBounds() : Bounds{};
    // Turns a length in metres into the mesh's units: 3 at scale 0.5 becomes 6. The floor keeps a
    // scale of 0 from dividing by zero.
    const Vec3 least = MinimumExtents / glm::max(glm::abs(renderer.GetObject().Scale()), k_SmallestScale);
    // With the defaults at scale 1, a mesh 2 wide has its half raised from 1 to 3, which makes 6,
    // then 12 with the factor.
    renderer.localBounds = Bounds::Around(own.Center(), 2.0f * glm::max(own.Size() / 2.0f, least) * ExtentsModifier);
}

} // namespace game
