/*
 * Looks up the mirror image of a mesh by the mesh and its three axes, and makes it on the first
 * request. A new one is listed in MirroredMeshes, so the next equal request gets the same mesh.
 */
#include "game/devtools/authoring/MeshMirroringSettings.h"

namespace game {

DESCRIBE(MeshMirroringSettings::MeshInformation) {
    FIELD(OriginalMesh);
    FIELD(MirroredMesh);
    FIELD(MirroredX);
    FIELD(MirroredY);
    FIELD(MirroredZ);
}

DESCRIBE(MeshMirroringSettings) {
    BASE(Asset);
    FIELD(MirroredMeshes);
}

Ref<Mesh> MeshMirroringSettings::GetMirroredVersion(Ref<Mesh> originalMesh, bool mirrorX, bool mirrorY, bool mirrorZ) {
    if (!originalMesh || !(mirrorX || mirrorY || mirrorZ)) {
        Log::Error(originalMesh ? "No mirroring selected" : "Original mesh is null");
        return nullptr;
    }
    // Backwards, so that of two equal entries the later one counts.
    for (auto it = MirroredMeshes.rbegin(); it != MirroredMeshes.rend(); ++it)
        if (it->OriginalMesh == originalMesh && it->MirroredX == mirrorX && it->MirroredY == mirrorY &&
            it->MirroredZ == mirrorZ)
            return it->MirroredMesh;
    return CreateMirrorForMesh(originalMesh, mirrorX, mirrorY, mirrorZ);
}

Ref<Mesh> MeshMirroringSettings::CreateMirrorForMesh(Ref<Mesh> originalMesh, bool mirrorX, bool mirrorY, bool mirrorZ) {
    MeshData data = originalMesh->Data();
    // A mirrored axis gives 1 - 2 * 1 = -1, another 1. One or three mirrored axes turn the
    // triangles inside out, so two corners are swapped; two axes amount to a rotation and need no
    // swap.
    for (MeshVertex& vertex : data.vertices)
        vertex.position *= 1.0f - 2.0f * Vec3(mirrorX, mirrorY, mirrorZ);
    // The last corner of a triangle carries its colour, and stays the last.
    for (size_t first = 0; (mirrorX ^ mirrorY ^ mirrorZ) && first < data.indices.size(); first += 3)
        std::swap(data.indices[first], data.indices[first + 1]);
    // m_Made owns the mesh; its address holds when the vector grows.
    Mesh* mirrored = m_Made.emplace_back(std::make_unique<Mesh>(std::move(data))).get();
    mirrored->Refit();
    MirroredMeshes.push_back({originalMesh, mirrored, mirrorX, mirrorY, mirrorZ});
    return mirrored;
}

} // namespace game
