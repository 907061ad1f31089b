/*
 * Describes the asset classes and keeps a linked list from file extensions to them, which the
 * static objects of ASSET_FILE join as they are constructed.
 */
#include "engine/scene/Asset.h"

#include <utility>

namespace engine {

namespace {
// A constant initial value, so it is null before the first static object links itself in,
// whichever source file that one is in.
const AssetFileType* s_FirstFileType = nullptr;
}

DESCRIBE(Asset) {
    STATE_AS("name", m_Name);
}

DESCRIBE(TextAsset) {
    BASE(Asset);
}
ASSET_FILE(".txt", TextAsset);
ASSET_FILE(".csv", TextAsset);

AssetFileType::AssetFileType(std::string_view extension, const TypeInfo& (*type)())
    : extension(extension), type(type), next(std::exchange(s_FirstFileType, this)) {}

const TypeInfo* AssetFileType::For(std::string_view extension) {
    for (const AssetFileType* it = s_FirstFileType; it; it = it->next)
        if (it->extension == extension)
            return &it->type();
    return nullptr;
}

} // namespace engine
