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
    // As the data names them; none for one that is missing.
    std::span<const Ref<Mesh>> Meshes() const { return m_Meshes; }

private:
    ScatterData m_Data;
    std::vector<Ref<Mesh>> m_Meshes;
};

} // namespace engine
