/*
 * Builds one road mesh from flat pieces laid end to end, and gives it to the renderer and the
 * collider of its object, adding these where they are missing. The component owns the mesh, so
 * Clear takes it from both before freeing it.
 */
#include "game/devtools/authoring/PrevGeneratorCurvyRoad.h"

#include "engine/physics/MeshCollider.h"
#include "engine/render/MeshRenderer.h"

namespace game {

DESCRIBE(PrevGeneratorCurvyRoad) {
    BASE(Component);
    FIELD(initialSegmentLength);
    FIELD(slopeSegmentLength);
    FIELD(finalSegmentLength);
    FIELD(slopeAngle);
    FIELD(smoothingSegments);
    FIELD(smoothingSegmentLength);
    FIELD(roadWidth);
    OPERATION(Generate);
    OPERATION(Clear);
}

void PrevGeneratorCurvyRoad::Generate() {
    Clear();
    GenerateRoadMesh();
    Object& object = GetObject();
    (Get<MeshRenderer>() ? Get<MeshRenderer>() : object.Add<MeshRenderer>())->mesh = m_Mesh.get();
    (Get<MeshCollider>() ? Get<MeshCollider>() : object.Add<MeshCollider>())->SetMesh(m_Mesh.get());
}

// The two stay, with the materials that their author gave them.
void PrevGeneratorCurvyRoad::Clear() {
    if (const Ref<MeshRenderer> renderer = Get<MeshRenderer>())
        renderer->mesh = nullptr;
    if (const Ref<MeshCollider> collider = Get<MeshCollider>())
        collider->SetMesh(nullptr);
    m_Mesh.reset();
}

void PrevGeneratorCurvyRoad::GenerateRoadMesh() {
    m_Mesh = std::make_unique<Mesh>();
    Vec3 from(0);
    // Length is measured along z, not along the slope: 10 at 30 degrees goes 10 forward and about
    // 5.77 up.
    const auto add = [&](float length, float degrees) {
        const Vec3 to = from + Vec3(0, std::tan(degrees / k_RadiansToDegrees), 1) * length;
        // Each piece has four vertices of its own: first and first + 1 across its start, first + 2
        // and first + 3 across its end. The two triangles share the diagonal from first to first +
        // 3.
        const uint32_t first = uint32_t(m_Mesh->Data().vertices.size());
        for (const Vec3& middle : {from, to})
            for (const float u : {0.0f, 1.0f})
                m_Mesh->AddVertex(middle + k_Right * (u - 0.5f) * roadWidth, k_Up, {{u, middle.z}});
        m_Mesh->AddTriangle(first, first + 2, first + 3);
        m_Mesh->AddTriangle(first, first + 3, first + 1);
        from = to;
    };
    add(initialSegmentLength, 0);
    // With 5 segments and 30 degrees the pieces rise by 6, 12, 18, 24 and 30 degrees, and the
    // second loop runs the same angles backwards. With 0 segments neither loop divides.
    for (int i = 1; i <= smoothingSegments; ++i)
        add(smoothingSegmentLength, slopeAngle * float(i) / float(smoothingSegments));
    add(slopeSegmentLength, slopeAngle);
    for (int i = smoothingSegments; i > 0; --i)
        add(smoothingSegmentLength, slopeAngle * float(i) / float(smoothingSegments));
    add(finalSegmentLength, 0);
    m_Mesh->Refit();
}

} // namespace game
