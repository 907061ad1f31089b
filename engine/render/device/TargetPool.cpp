/*
 * Keeps render textures by shape and number: Get returns a match or makes a new one, and Age drops
 * a target at its fifth call in a row without a Get for it.
 */
#include "engine/render/device/TargetPool.h"

namespace engine {

RenderTexture& TargetPool::Get(const TargetShape& shape, int number) {
    for (Entry& entry : m_Entries)
        if (entry.number == number && entry.target->Shape() == shape) {
            entry.idlePictures = 0;
            return *entry.target;
        }
    return *m_Entries.emplace_back(Entry{std::make_unique<RenderTexture>(shape), number}).target;
}

void TargetPool::Age() {
    constexpr int k_MostIdlePictures = 4;
    for (Entry& entry : m_Entries)
        ++entry.idlePictures;
    std::erase_if(m_Entries, [](const Entry& entry) { return entry.idlePictures > k_MostIdlePictures; });
}

} // namespace engine
