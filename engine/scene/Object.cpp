/*
 * Implements the scene node: its place in the hierarchy, its pose, its copying and the search
 * through its components. The local pose is what is stored; the world pose is a cache, marked
 * stale down the tree and computed when asked for. New trees are built asleep and outside the root
 * list, then handed to World::Place. Changes to pose, parent or layer are written first and then
 * announced to watching components.
 */
#include "engine/scene/Object.h"

#include "engine/core/Log.h"
#include "engine/scene/DelayedCalls.h"
#include "engine/scene/World.h"

namespace engine {

DESCRIBE(Object) {
    STATE_AS("name", m_Name);
    STATE_AS("layer", m_Layer);
    STATE_AS("children", m_Children);
    OPERATION(IsActive);
    OPERATION(SetActive);
    OPERATION(Destroy);
    OPERATION(Parent);
    OPERATION(Position);
    OPERATION(SetPosition);
    OPERATION(Euler);
    OPERATION(SetRotation);
    OPERATION(Up);
    OPERATION(Forward);
    OPERATION(LocalPosition);
    OPERATION(SetLocalPosition);
    OPERATION(SetLocalEuler);
    OPERATION(LocalScale);
    OPERATION(SetLocalScale);
}

namespace {

// Sends a reference to an entity inside the copied tree to its twin; one that points outside the
// tree, or at nothing, stays as it was.
class CopyMap : public Remap {
public:
    AnyRef operator()(AnyRef original) const override {
        const auto found = copies.find(original.GetEntity());
        return found == copies.end() ? original : AnyRef(found->second);
    }
    std::unordered_map<const Entity*, Entity*> copies;
};

} // namespace

// Without a parent the object enters no list, not even World::s_Roots, so a tree can be built
// unseen before World::Place gets it.
Object::Object(std::string name, Object* parent) : m_Name(std::move(name)), m_Id(World::NextObjectId()) {
    if (parent)
        Link(parent);
}

Object::~Object() = default;

Ref<Object> Object::Create(std::string name, Ref<Object> parent) {
    Object* object = new Object(std::move(name), nullptr);
    World::Place(*object, parent.Get());
    return object;
}

Ref<Object> Object::Copy(Ref<Object> parent) const {
    Object* copy = CopyAsleep();
    World::Place(*copy, parent.Get());
    return copy;
}

Ref<Object> Object::Copy(const Vec3& position, const Quat& rotation, Ref<Object> parent) const {
    Object* copy = CopyAsleep();
    // The copy has no parent yet, so the world pose is converted here by hand. With an unrotated
    // parent at x = 10 and scale 2, a position of x = 14 becomes a local 2. The scale stays that
    // of the original.
    copy->m_Local.position = parent ? parent->PointToLocal(position) : position;
    copy->m_Local.rotation = parent ? Inverse(parent->Rotation()) * rotation : rotation;
    World::Place(*copy, parent.Get());
    return copy;
}

// Works in two passes. The first creates all objects and components and notes each pair in the
// map; the second copies the fields. In a single pass, a reference to something further down the
// tree would find no twin and keep pointing at the original.
Object* Object::CopyAsleep() const {
    CopyMap map;
    std::vector<std::pair<Component*, Component*>> components;
    const auto copyTree = [&](const auto& self, const Object& original, Object* parent) -> Object* {
        Object* copy = new Object(original.m_Name, parent);
        copy->m_Local = original.m_Local;
        copy->m_Tag = original.m_Tag;
        copy->m_Layer = original.m_Layer;
        copy->m_IsActiveSelf = original.m_IsActiveSelf;
        map.copies[&original] = copy;
        for (Component* component : original.m_Components) {
            if (component->m_IsDestroyed || !component->Type()->CanCreate())
                continue;
            // From here the copy owns the component, through its m_Components.
            auto* twin = static_cast<Component*>(component->Type()->Create().release());
            copy->Attach(twin);
            twin->m_Source = component->m_Source;
            map.copies[component] = twin;
            components.emplace_back(twin, component);
        }
        for (const auto& child : original.m_Children)
            self(self, *child, copy);
        return copy;
    };
    Object* root = copyTree(copyTree, *this, nullptr);
    for (auto [twin, original] : components)
        CopyFields(twin->Reflect(), original->Reflect(), map);
    return root;
}

void Object::Destroy() {
    World::Destroy(*this);
}

void Object::DestroyNow() {
    World::Destroy(*this);
    World::End(*this);
}

void Object::DestroyAfter(float gameSeconds) {
    DelayedCalls::AddDestruction(*this, gameSeconds);
}

void Object::KeepAcrossScenes() {
    // Comes first, because SetParent overwrites m_IsKept with the old root's value.
    SetParent(nullptr);
    m_IsKept = true;
}

std::string Object::PathName() const {
    // A parent without a name ends the path: "Body" in "Truck" under a nameless root gives
    // "Truck/Body", with no leading slash.
    return m_Parent && !m_Parent->m_Name.empty() ? m_Parent->PathName() + '/' + m_Name : m_Name;
}

void Object::SetLayer(Layer layer) {
    // Only this object's layer changes, and Announce keeps this change from the children.
    if (std::exchange(m_Layer, layer) != layer)
        Announce(ObjectChange::Layer, *this);
}

void Object::SetActive(bool active) {
    if (std::exchange(m_IsActiveSelf, active) != active)
        World::Refresh({this});
}

Object& Object::Root() {
    return m_Parent ? m_Parent->Root() : *this;
}

void Object::SetParent(Ref<Object> parentRef, KeepPose keep) {
    Object* parent = parentRef.Get();
    if (parent == m_Parent || m_IsDestroyed)
        return;
    // IsInside counts the object itself too, so this also stops it from becoming its own parent.
    if (parent && parent->IsInside(*this)) {
        Log::Error("\"{}\" can't become a child of \"{}\", which lies inside it", m_Name, parent->m_Name);
        return;
    }
    // A copy, not a reference: the cached pose is computed anew once the parent changes.
    const Pose world = WorldPose();
    // The root's values count for a tree, so the object takes them along before it leaves.
    // Otherwise a part taken out of a waking tree could become a root with the initial m_IsAsleep,
    // which is true.
    m_IsAsleep = Root().m_IsAsleep;
    m_IsKept = Root().m_IsKept;
    Unlink();
    Link(parent);
    if (keep == KeepPose::World) {
        TakeWorldPose(world.position, world.rotation);
        // A world scale of 2 under a parent of scale 4 becomes a local 0.5. The cache is still
        // stale from TakeWorldPose, so it needs no new mark.
        m_Local.scale = parent ? world.scale / parent->Scale() : world.scale;
    }
    Announce(ObjectChange::Parent, *this);
    // A destroyed parent takes the newcomer with it.
    if (parent && parent->m_IsDestroyed)
        Destroy();
    World::Refresh({this});
}

void Object::Link(Object* parent) {
    m_Parent = parent;
    (parent ? parent->m_Children : World::s_Roots).push_back(this);
    MarkWorldStale();
}

// Leaves m_Parent as it was; Link must follow, unless the object is about to be freed.
void Object::Unlink() {
    std::erase(m_Parent ? m_Parent->m_Children : World::s_Roots, Ref(this));
}

int Object::SiblingIndex() const {
    const auto& siblings = m_Parent ? m_Parent->m_Children : World::s_Roots;
    // An object missing from the list, such as a root not yet placed, gets the list's length.
    return int(std::ranges::find(siblings, this, &Ref<Object>::Get) - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
    auto& siblings = m_Parent ? m_Parent->m_Children : World::s_Roots;
    // The index counts the list without this object: of four siblings the last place is 3. An
    // object that wasn't in the list isn't inserted.
    if (std::erase(siblings, Ref(this)) > 0)
        siblings.insert(siblings.begin() + Clamp(index, 0, int(siblings.size())), this);
}

// Empty parts and "." stay where they are, so "" and "/" give this object. Among children of the
// same name the first counts. Once a part isn't found, or ".." leaves the root, the rest is
// skipped and the result is none.
Ref<Object> Object::FindChild(std::string_view path) const {
    Ref<Object> found = const_cast<Object*>(this);
    for (std::string_view name : Split(path, "/")) {
        if (!found || name.empty() || name == ".")
            continue;
        const auto& children = found->m_Children;
        const auto child = std::ranges::find(children, name, [](const auto& it) -> auto& { return it->m_Name; });
        found = name == ".." ? found->Parent() : child == children.end() ? nullptr : *child;
    }
    return found;
}

bool Object::IsInside(const Object& ancestor) const {
    return this == &ancestor || (m_Parent && m_Parent->IsInside(ancestor));
}

void Object::SetLocalPose(const Vec3& position, const Quat& rotation) {
    m_Local.position = position;
    m_Local.rotation = rotation;
    // Before the announcement, so that a component asking for the world pose there gets the new
    // one.
    MarkWorldStale();
    Announce(ObjectChange::PoseWritten, *this);
}

void Object::SetLocalScale(const Vec3& scale) {
    m_Local.scale = scale;
    MarkWorldStale();
    Announce(ObjectChange::PoseWritten, *this);
}

void Object::SetPosition(const Vec3& position) {
    SetLocalPosition(m_Parent ? m_Parent->PointToLocal(position) : position);
}

void Object::SetRotation(const Quat& rotation) {
    // Normalized, so that rounding doesn't build up over repeated conversions.
    SetLocalRotation(glm::normalize(m_Parent ? Inverse(m_Parent->Rotation()) * rotation : rotation));
}

void Object::SetPose(const Vec3& position, const Quat& rotation) {
    TakeWorldPose(position, rotation);
    Announce(ObjectChange::PoseWritten, *this);
}

void Object::SetSimulatedPose(const Vec3& position, const Quat& rotation) {
    TakeWorldPose(position, rotation);
}

// Converts by the parent's world pose, leaves the scale alone and tells nobody; whether to
// announce is up to the caller.
void Object::TakeWorldPose(const Vec3& position, const Quat& rotation) {
    m_Local.position = m_Parent ? m_Parent->PointToLocal(position) : position;
    m_Local.rotation = glm::normalize(m_Parent ? Inverse(m_Parent->Rotation()) * rotation : rotation);
    MarkWorldStale();
}

void Object::ComputeWorldPose() const {
    if (m_Parent) {
        // Must come first: PointToWorld brings the parent's cache up to date, and the next two
        // lines read that cache directly. With an unrotated parent at x = 10 and scale 2, a local
        // 3 lands at 16.
        m_World.position = m_Parent->PointToWorld(m_Local.position);
        m_World.rotation = m_Parent->m_World.rotation * m_Local.rotation;
        m_World.scale = m_Parent->m_World.scale * m_Local.scale;
    } else {
        m_World = m_Local;
    }
    m_IsWorldStale = false;
}

void Object::MarkWorldStale() {
    // If this object is stale, all below it are too, since computing a child's pose first computes
    // its parent's. So the walk can end here, and repeated writes cost little.
    if (std::exchange(m_IsWorldStale, true))
        return;
    for (const auto& child : m_Children)
        child->MarkWorldStale();
}

void Object::Announce(ObjectChange change, Object& origin) {
    if (m_IsWatched)
        for (Component* component : m_Components)
            if (component->m_IsWatching && !component->m_IsDestroyed)
                component->OnObjectChanged(change, origin);
    // A new pose or parent moves everything below, so the children hear of it as well; origin
    // stays the object where it began.
    if (change != ObjectChange::Layer)
        for (const auto& child : m_Children)
            child->Announce(change, origin);
}

bool Object::Find(Reach reach, Search search, Finder finder, void* result) const {
    // Going down, each object's own flag decides, so that a search also works in a tree that is asleep.
    const bool activeOnly = search == Search::ActiveOnly;
    // Going up, an inactive object is passed over but the walk goes on to its parent. Going down,
    // the starting object is searched even if inactive, while an inactive child hides its whole
    // branch.
    if (reach != Reach::Up || !activeOnly || m_IsActiveSelf)
        for (Component* component : m_Components)
            if (!component->m_IsDestroyed && finder(component, result))
                return true;
    if (reach == Reach::Down)
        for (const auto& child : m_Children)
            if ((!activeOnly || child->m_IsActiveSelf) && child->Find(reach, search, finder, result))
                return true;
    return reach == Reach::Up && m_Parent && m_Parent->Find(reach, search, finder, result);
}

// Takes ownership but wakes nothing: Add runs setUp between this and Wake, and a tree being built
// stays asleep.
void Object::Attach(Component* component) {
    component->m_Object = this;
    m_Components.push_back(component);
}

void Object::Wake(Component& component) {
    World::Tell(component);
}

} // namespace engine
