/*
 * Keeps objects and their components from placement to deletion, and decides which callback each
 * component gets when. Place, Destroy and WakeChildrenAsRoots change the trees and call Refresh,
 * which works out the active flags and has Tell compare them with what each component was last
 * told. A component enabled for the first time waits for RunFirstFrames before it joins the stage
 * lists. Destroying only marks and queues: FreeDestroyed later runs OnDestroy and frees the
 * memory, so plain pointers to the destroyed hold until then.
 */
#include "engine/scene/World.h"

#include "engine/core/Text.h"
#include "engine/scene/DelayedCalls.h"
#include "engine/scene/StageList.h"

namespace engine {

namespace {

// Ends the rounds where each first frame wakes yet another component; those left over wait for the
// next call.
constexpr int k_MostFirstFrameRounds = 16;

int s_LastObjectId = 0;
bool s_IsTearingDown = false;
std::vector<Component*> s_WaitingForFirstFrame, s_InFirstFrame;

// Destroyed, and waiting for the end of the frame. The objects are all those of the trees, not just their tops:
// references to them may be none already, so the trees can't be walked any more.
std::vector<Object*> s_DoomedObjects;
std::vector<Component*> s_DoomedComponents;

// Depth first, a parent before its children. An inactive object hides its whole subtree from an
// ActiveOnly search.
template <class Predicate>
Ref<Object> FirstObject(const std::vector<Ref<Object>>& objects, Search search, const Predicate& matches) {
    for (const auto& object : objects) {
        if (search == Search::ActiveOnly && !object->IsActive())
            continue;
        if (matches(*object))
            return object;
        if (Ref<Object> found = FirstObject(object->Children(), search, matches))
            return found;
    }
    return nullptr;
}

} // namespace

StageList World::s_FrameList(Component::k_Frame, &Component::OnFrame, "OnFrame");
StageList World::s_LateList(Component::k_LateFrame, &Component::OnLateFrame, "OnLateFrame");
StageList World::s_StepList(Component::k_PhysicsStep, &Component::OnPhysicsStep, "OnPhysicsStep");
std::vector<Ref<Object>> World::s_Roots;

Ref<Object> World::FindObject(std::string_view path, Search search) {
    const std::string_view name = path.substr(0, path.find('/')), rest = path.substr(name.size());
    // "Lamp/Bulb" splits into "Lamp" and "/Bulb". The rest is part of the match, so a first Lamp
    // without a Bulb doesn't end the search.
    const auto top = FirstObject(s_Roots, search, [&](Object& it) { return it.Name() == name && it.FindChild(rest); });
    return top ? top->FindChild(rest) : nullptr;
}

Ref<Object> World::FindTagged(std::string_view tag) {
    return FirstObject(s_Roots, Search::ActiveOnly, [&](Object& it) { return it.Tag() == tag; });
}

void World::RunFirstFrames() {
    for (int round = 0; round < k_MostFirstFrameRounds && !s_WaitingForFirstFrame.empty(); ++round) {
        // First frames may enable more components, which then join the other list and not the one
        // being walked.
        s_InFirstFrame.swap(s_WaitingForFirstFrame);
        SortByExecutionOrder(s_InFirstFrame);
        for (Component* component : s_InFirstFrame) {
            // Cleared even if the component is skipped below: Tell can then list it again when it
            // is next enabled, and its first frame isn't lost.
            component->m_ListedStages &= ~Component::k_FirstFrame;
            if (!component->m_WasToldEnabled)
                continue;
            // Set before the call, so that a component switched off and on within its own first
            // frame goes to the stage lists and doesn't wait for a second one.
            component->m_UnusedStages |= Component::k_FirstFrame;
            component->Guarded("OnFirstFrame", [&] { component->OnFirstFrame(); });
            for (StageList* list : {&s_FrameList, &s_LateList, &s_StepList})
                list->Enlist(*component);
        }
        s_InFirstFrame.clear();
    }
}

void World::RunPhysicsStepCallbacks() {
    RunFirstFrames();
    s_StepList.Run();
}

void World::RunFrameCallbacks() {
    RunFirstFrames();
    s_FrameList.Run();
}

void World::RunLateCallbacks() {
    RunFirstFrames();
    s_LateList.Run();
}

void World::NotifyAll(const char* what, const std::function<void(Component&)>& callback) {
    std::vector<Component*> components;
    for (const auto& component : FindAll<Component>())
        components.push_back(component.Get());
    SortByExecutionOrder(components);
    // Asked anew before each call, since an earlier callback may have destroyed this component.
    for (Component* component : components)
        if (component->m_Life == Component::Life::Created && !component->IsDestroyed())
            component->Guarded(what, [&] { callback(*component); });
}

int World::NextObjectId() {
    return ++s_LastObjectId;
}

void World::Place(Object& object, Object* parent) {
    object.Link(parent);
    // Keeps a root made during a teardown inactive; the next round of TearDown collects it.
    object.m_IsAsleep = s_IsTearingDown;
    if (parent && parent->m_IsDestroyed)
        Destroy(object);
    Refresh({&object});
}

void World::WakeChildrenAsRoots(Object& holder) {
    std::vector<Object*> roots;
    // Takes the children out of the holder first, so that FreeAsleep finds none of them left to
    // free.
    for (const auto& child : std::exchange(holder.m_Children, {})) {
        child->Link(nullptr);
        child->m_IsAsleep = false;
        roots.push_back(child.Get());
    }
    FreeAsleep(holder);
    // All at once and only when every child is awake, so that callbacks run in execution order
    // across all the new roots.
    Refresh(roots);
}

// Brings the active flags of the trees up to date, then tells their components.
void World::Refresh(std::span<Object* const> trees) {
    // One buffer for each depth of nesting, kept so that switching a lamp allocates nothing.
    static std::vector<std::vector<Component*>> spareBuffers;
    std::vector<Component*> changed;
    if (!spareBuffers.empty()) {
        changed = std::move(spareBuffers.back());
        spareBuffers.pop_back();
    }

    const auto update = [&](const auto& self, Object& object) -> void {
        const bool isAllowed = object.m_Parent ? object.m_Parent->m_IsActive : !object.m_IsAsleep;
        const bool isActive = isAllowed && object.m_IsActiveSelf && !object.m_IsDestroyed;
        // An unchanged flag ends the descent, as the children depend on nothing higher up. If A is
        // switched off above B, which was off already, B and all below it are skipped.
        if (std::exchange(object.m_IsActive, isActive) == isActive)
            return;
        changed.insert(changed.end(), object.m_Components.begin(), object.m_Components.end());
        for (const auto& child : object.m_Children)
            self(self, *child);
    };
    for (Object* tree : trees)
        update(update, *tree);

    SortByExecutionOrder(changed);
    for (Component* component : changed)
        if (!component->CanHostRoutines())
            component->StopAllRoutines();
    // Tell reads the flags afresh, so if a callback changes them again and a nested Refresh has
    // told a component already, its turn here does nothing.
    for (Component* component : changed)
        Tell(*component);

    changed.clear();
    spareBuffers.push_back(std::move(changed));
}

// Looks at the flags as they are now, and tells the component what it doesn't know yet.
void World::Tell(Component& component) {
    using Life = Component::Life;
    if (component.m_Life == Life::New && component.CanHostRoutines()) {
        // While this holds, a nested Tell neither repeats OnCreate nor gets as far as OnEnable.
        component.m_Life = Life::Creating;
        component.Guarded("OnCreate", [&] { component.OnCreate(); });
        if (component.m_Life == Life::Creating)
            component.m_Life = Life::Created;
    }
    const bool isEnabled = component.IsActiveAndEnabled();
    // The new value is stored before the callback runs. A component that switches itself off
    // within OnEnable therefore gets its OnDisable at once, from the nested call.
    if (component.m_Life != Life::Created || std::exchange(component.m_WasToldEnabled, isEnabled) == isEnabled)
        return;
    if (!isEnabled) {
        component.Guarded("OnDisable", [&] { component.OnDisable(); });
        return;
    }
    if (component.m_UnusedStages & Component::k_FirstFrame) {
        for (StageList* list : {&s_FrameList, &s_LateList, &s_StepList})
            list->Enlist(component);
    } else if (!(component.m_ListedStages & Component::k_FirstFrame)) {
        component.m_ListedStages |= Component::k_FirstFrame;
        s_WaitingForFirstFrame.push_back(&component);
    }
    component.Guarded("OnEnable", [&] { component.OnEnable(); });
}

void World::Destroy(Object& object) {
    if (object.m_IsDestroyed)
        return;
    object.VisitTree([](Object& doomed) {
        doomed.WorldPose(); // it stays where it is, whatever its parent does
        doomed.m_IsDestroyed = true;
        s_DoomedObjects.push_back(&doomed);
    });
    object.Unlink();
    // The mark makes the tree inactive, so OnDisable runs now where it is due, while OnDestroy
    // waits for FreeDestroyed.
    Refresh({&object});
}

void World::Destroy(Component& component) {
    if (std::exchange(component.m_IsDestroyed, true))
        return;
    s_DoomedComponents.push_back(&component);
    component.StopAllRoutines();
    Tell(component);
}

void World::End(Object& tree) {
    if (!Ref(&tree))
        return;
    // Gathered before any callback runs, since callbacks may change the tree.
    std::vector<Object*> objects;
    std::vector<Component*> components;
    tree.VisitTree([&](Object& object) {
        objects.push_back(&object);
        components.insert(components.end(), object.m_Components.begin(), object.m_Components.end());
    });
    End(components);
    for (Object* object : objects) {
        object->Unlink();
        object->Retire();
    }
}

// Runs the destroyed callbacks, all before the first reference reads as none.
void World::End(std::vector<Component*>& components) {
    using Life = Component::Life;
    SortByExecutionOrder(components);
    for (Component* component : components) {
        Tell(*component); // it may not have had its turn to be disabled yet
        ComponentEnding.Raise(*component);
        // Marked first, so that ending a component again, as TearDown and then FreeDestroyed do,
        // doesn't repeat OnDestroy. One whose OnCreate never began gets none.
        const Life life = std::exchange(component->m_Life, Life::Ended);
        if (life == Life::Created || life == Life::Creating)
            component->Guarded("OnDestroy", [&] { component->OnDestroy(); });
    }
    for (Component* component : components)
        component->Retire();
}

void World::FreeDestroyed() {
    if (s_DoomedObjects.empty() && s_DoomedComponents.empty())
        return;
    // Destroyed callbacks may destroy more.
    for (size_t objects = 0, components = 0;
         objects < s_DoomedObjects.size() || components < s_DoomedComponents.size();) {
        static std::vector<Component*> ending;
        ending.assign(s_DoomedComponents.begin() + components, s_DoomedComponents.end());
        for (components = s_DoomedComponents.size(); objects < s_DoomedObjects.size(); ++objects)
            std::ranges::copy(s_DoomedObjects[objects]->m_Components, std::back_inserter(ending));
        End(ending);
    }

    for (StageList* list : {&s_FrameList, &s_LateList, &s_StepList})
        list->DropUnwanted();
    // The list holds plain pointers, so the ended must leave it before they are deleted below.
    std::erase_if(s_WaitingForFirstFrame, [](Component* it) { return it->m_Life == Component::Life::Ended; });

    // Swapped out, for destructors may destroy more. All four lists keep their memory.
    static std::vector<Object*> objects;
    static std::vector<Component*> components;
    objects.swap(s_DoomedObjects);
    components.swap(s_DoomedComponents);
    for (Object* object : objects) {
        object->Retire();
        object->m_Children.clear();
    }
    // These go before the objects, while m_Object is still there, and leave its list, or Delete
    // would free them a second time.
    for (Component* component : components) {
        std::erase(component->m_Object->m_Components, component);
        delete component;
    }
    for (Object* object : objects | std::views::reverse)
        Delete(*object);
    objects.clear();
    components.clear();
}

void World::Delete(Object& object) {
    while (!object.m_Components.empty()) {
        Component* last = object.m_Components.back();
        // Off the list before its destructor runs, so that the list never holds a deleted
        // component.
        object.m_Components.pop_back();
        delete last;
    }
    delete &object;
}

// Frees the tree at once, children first, and runs no OnDisable or OnDestroy.
void World::FreeAsleep(Object& root) {
    if (root.m_IsDestroyed)
        return; // the end of the frame frees it
    // Delete frees these below, so FreeDestroyed must not find them in its queue.
    std::erase_if(s_DoomedComponents, [&](Component* doomed) { return doomed->m_Object == &root; });
    for (const auto& child : std::exchange(root.m_Children, {}))
        FreeAsleep(*child);
    Delete(root);
}

void World::TearDownScene() {
    TearDown(false);
}

void World::TearDownAll() {
    TearDown(true);
    DelayedCalls::Clear();
    // Numbers may begin at 1 again only because no root is left.
    s_LastObjectId = 0;
}

void World::TearDown(bool keptToo) {
    FreeDestroyed();
    s_IsTearingDown = true;
    // Again and again, for what the callbacks make meanwhile.
    while (true) {
        std::vector<Object*> roots;
        for (const auto& root : s_Roots)
            if (keptToo || !root->m_IsKept || root->m_IsAsleep) // asleep: made too late to be kept
                roots.push_back(root.Get());
        if (roots.empty())
            break;
        for (Object* root : roots)
            root->m_IsAsleep = true;
        // Every root is asleep by now, so components are disabled in execution order across them
        // all, before the first OnDestroy.
        Refresh(roots);

        std::vector<Component*> components;
        for (Object* root : roots)
            root->VisitTree([&](Object& it) { std::ranges::copy(it.m_Components, std::back_inserter(components)); });
        End(components);
        // The callbacks have run by now; this queues the objects so that FreeDestroyed can free
        // them.
        for (Object* root : roots)
            Destroy(*root);
        FreeDestroyed();
    }
    s_IsTearingDown = false;
}

} // namespace engine
