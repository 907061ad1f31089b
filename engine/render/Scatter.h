// A few meshes and the many places at which they are strewn over a land, sorted into cells.
#pragma once

#include "engine/content/ScatterData.h"
#include "engine/scene/Asset.h"

namespace engine {

class Mesh;

class Scatter : public Asset {
    DESCRIBED(Scatter)

    // Also loads the meshes that the file names.
    void LoadFile(std::string bytes) override;

    const ScatterData& Data() const { return m_Data; }
    // Null if that mesh is missing.
    const Mesh* MeshOf(const ScatterBatch& batch) const;

private:
    ScatterData m_Data;
    std::vector<Ref<Mesh>> m_Meshes;
};

} // namespace engine
