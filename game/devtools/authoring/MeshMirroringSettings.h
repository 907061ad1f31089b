// The mirror images of meshes: those that are listed, and those that it has made.
#pragma once

#include "engine/render/Mesh.h"
#include "game/Game.h"

namespace game {

class MeshMirroringSettings final : public Asset {
    DESCRIBED(MeshMirroringSettings)

    struct MeshInformation {
        DESCRIBED(MeshInformation)
        Ref<Mesh> OriginalMesh, MirroredMesh;
        bool MirroredX = false, MirroredY = false, MirroredZ = false;
    };

    // Makes and lists one that it doesn't have.
    Ref<Mesh> GetMirroredVersion(Ref<Mesh> originalMesh, bool mirrorX, bool mirrorY, bool mirrorZ);

    std::vector<MeshInformation> MirroredMeshes;

private:
    Ref<Mesh> CreateMirrorForMesh(Ref<Mesh> originalMesh, bool mirrorX, bool mirrorY, bool mirrorZ);

    std::vector<std::unique_ptr<Mesh>> m_Made;
};

} // namespace game
