// Walks, comparisons and a copy of a texture, for the tools that edit looks.
#pragma once

#include "engine/render/RenderTexture.h"
#include "game/Game.h"

namespace game {

class GeneralHelpers {
public:
    // Parents first. Unlike with Object::VisitTree, the action may add and remove children.
    template <class Action>
    static void IterateThroughHierarchy(Object& top, Action&& action, bool includeTop) {
        if (includeTop)
            action(top);
        for (size_t i = 0; i < top.Children().size(); ++i)
            IterateThroughHierarchy(*top.Children()[i], action, true);
    }

    template <class T>
    static void ReallocRemoveNullsArray(std::vector<Ref<T>>& array) {
        std::erase_if(array, [](const Ref<T>& slot) { return !slot; });
    }

    // The very same objects in the same order.
    template <class T>
    static bool AreStructurallyEqual(const std::vector<Ref<T>>& a, const std::vector<Ref<T>>& b) {
        return a == b;
    }

    // It really draws, at once. The filter is that of the result.
    static std::unique_ptr<RenderTexture> ResizeTextureByBlit(Ref<Texture> texture, int width, int height,
                                                              TextureFilter filter);
};

} // namespace game
