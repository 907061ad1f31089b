// All living objects: look-ups across them, and the life cycle of their components.
#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine {

class StageList;

class World {
public:
    // These walk every object: keep the result, don't ask every frame.
    template <class T>
    static Ref<T> FindFirst(Search search = Search::ActiveOnly) {
        for (const auto& root : s_Roots)
            if (Ref<T> found = IsSearched(*root, search) ? root->FindInChildren<T>(search) : nullptr)
                return found;
        return nullptr;
    }
    template <class T>
    static std::vector<Ref<T>> FindAll(Search search = Search::ActiveOnly) {
        std::vector<Ref<T>> found;
        for (const auto& root : s_Roots)
            if (IsSearched(*root, search))
                std::ranges::copy(root->FindAllInChildren<T>(search), std::back_inserter(found));
        return found;
    }
    // By name, or by a path that begins with the name of any object.
    static Ref<Object> FindObject(std::string_view path, Search search = Search::ActiveOnly);
    static Ref<Object> FindTagged(std::string_view tag);
    static const std::vector<Ref<Object>>& Roots() { return s_Roots; }

    // The stages of a frame. Each of the last three begins with the first frames that are waiting.
    static void RunFirstFrames();
    static void RunPhysicsStepCallbacks();
    static void RunFrameCallbacks();
    static void RunLateCallbacks();
    static void FreeDestroyed();

    // Calls every created component of an active object, in execution order.
    static void NotifyAll(const char* what, const std::function<void(Component&)>& callback);

    // Just before a component's destroyed callback, for services that hold something of it.
    static inline Event<Component&> ComponentEnding;

    // For the engine's loaders.
    static void WakeChildrenAsRoots(Object& holder); // and frees the holder
    static void FreeAsleep(Object& root);
    static void TearDownScene();
    static void TearDownAll();
    static bool IsKept(Object& object) { return object.Root().m_IsKept; }

private:
    friend class Component;
    friend class Object;

    static bool IsSearched(const Object& root, Search search) {
        return search == Search::IncludeInactive || root.IsActive();
    }
    static int NextObjectId();
    static void Place(Object& object, Object* parent);
    static void Refresh(std::span<Object* const> trees);
    static void Refresh(std::initializer_list<Object*> trees) { Refresh(std::span(trees.begin(), trees.end())); }
    static void Tell(Component& component);
    static void Destroy(Object& object);
    static void Destroy(Component& component);
    static void End(Object& tree);
    static void End(std::vector<Component*>& components);
    static void Delete(Object& object);
    static void TearDown(bool keptToo);

    static StageList s_FrameList, s_LateList, s_StepList;
    static std::vector<Ref<Object>> s_Roots;
};

} // namespace engine
