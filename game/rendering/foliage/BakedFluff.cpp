/*
 * Reads a ".fluff" file into groups and instances, then loads the meshes it names, in the file's
 * order, because groups refer to them by number.
 */
#include "game/rendering/foliage/BakedFluff.h"

#include "engine/render/Mesh.h"
#include "engine/scene/Assets.h"

namespace game {

DESCRIBE(BakedFluff) {
    BASE(Asset);
}

ASSET_FILE(".fluff", BakedFluff);

void BakedFluff::LoadFile(std::string bytes) {
    std::optional<FluffData> data = Read(bytes);
    if (!data)
        throw std::runtime_error("it is not whole fluff");
    FluffData::operator=(std::move(*data));
    for (const std::string& name : meshes)
        Meshes.push_back(Assets::Load<Mesh>(name));
}

} // namespace game
