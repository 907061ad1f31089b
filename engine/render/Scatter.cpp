/*
 * Parses a scatter's bytes and loads the meshes they name. Bytes that can't be read raise an
 * exception before the members change.
 */
#include "engine/render/Scatter.h"

#include "engine/core/Log.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Assets.h"

namespace engine {

DESCRIBE(Scatter) {
    BASE(Asset);
}

ASSET_FILE(".scatter", Scatter);

void Scatter::LoadFile(std::string bytes) {
    std::optional<ScatterData> data = ScatterData::Read(bytes);
    if (!data)
        throw std::runtime_error("it is not a whole scatter");
    m_Data = std::move(*data);
    // A missing mesh leaves its empty reference in the list, so those after it keep their places.
    for (const std::string& name : m_Data.meshes)
        if (!m_Meshes.emplace_back(Assets::Load<Mesh>(name)))
            Log::Error("The scatter \"{}\" names the mesh \"{}\", which doesn't exist.", Name(), name);
}

} // namespace engine
