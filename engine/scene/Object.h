// A node of the scene: a name, a pose, children and components.
#pragma once

#include "engine/maths/Maths.h"
#include "engine/scene/Layers.h"

namespace engine {

class Component;

enum class Search { ActiveOnly, IncludeInactive };
enum class KeepPose { World, Local };
enum class ObjectChange { PoseWritten, Parent, Layer };

class Object final : public Entity {
    DESCRIBED(Object)

    // Active, at its parent's origin.
    static Ref<Object> Create(std::string name, Ref<Object> parent = {});
    // The copy takes the authored settings as they are now; references inside the tree point at the copy.
    // It is created and enabled when the call returns. The first keeps the local pose, the second takes a world pose.
    Ref<Object> Copy(Ref<Object> parent = {}) const;
    Ref<Object> Copy(const Vec3& position, const Quat& rotation, Ref<Object> parent = {}) const;

    // Disables the tree and takes it out of all look-ups; it is freed at the end of the frame.
    void Destroy();
    void DestroyNow(); // also runs the destroyed callbacks; references then read as none
    void DestroyAfter(float gameSeconds);
    bool IsDestroyed() const { return m_IsDestroyed; }
    void KeepAcrossScenes(); // leaves its parent

    const std::string& Name() const { return m_Name; }
    void SetName(std::string name) { m_Name = std::move(name); }
    std::string PathName() const; // the names from the root down, joined by "/"
    int Id() const { return m_Id; }
    const std::string& Tag() const { return m_Tag; }
    void SetTag(std::string tag) { m_Tag = std::move(tag); }
    Layer GetLayer() const { return m_Layer; }
    void SetLayer(Layer layer);

    bool IsActiveSelf() const { return m_IsActiveSelf; }
    bool IsActive() const { return m_IsActive; } // in the hierarchy
    void SetActive(bool active);

    // The hierarchy.
    Ref<Object> Parent() const { return m_Parent; }
    Object& Root();
    void SetParent(Ref<Object> parent, KeepPose keep = KeepPose::World);
    // Copy the list before a loop that destroys or re-parents.
    const std::vector<Ref<Object>>& Children() const { return m_Children; }
    int SiblingIndex() const;
    void SetSiblingIndex(int index); // held to the list
    void SetAsLastSibling() { SetSiblingIndex(std::numeric_limits<int>::max()); }
    Ref<Object> FindChild(std::string_view path) const; // "Body/Lamp"; "." and ".." work
    bool IsInside(const Object& ancestor) const;        // or is it

    // Self first, depth first. The visitor must not change the hierarchy.
    template <class Visitor>
    void VisitTree(Visitor&& visit) {
        visit(*this);
        for (const auto& child : m_Children)
            child->VisitTree(visit);
    }

    // The pose. Scales multiply axis by axis: there is no shear.
    const Vec3& LocalPosition() const { return m_Local.position; }
    const Quat& LocalRotation() const { return m_Local.rotation; }
    const Vec3& LocalScale() const { return m_Local.scale; }
    Vec3 LocalEuler() const { return ToEuler(m_Local.rotation); }
    void SetLocalPosition(const Vec3& position) { SetLocalPose(position, m_Local.rotation); }
    void SetLocalRotation(const Quat& rotation) { SetLocalPose(m_Local.position, rotation); }
    void SetLocalEuler(const Vec3& degrees) { SetLocalRotation(FromEuler(degrees)); }
    void SetLocalPose(const Vec3& position, const Quat& rotation);
    void SetLocalScale(const Vec3& scale);

    Vec3 Position() const { return WorldPose().position; }
    Quat Rotation() const { return WorldPose().rotation; }
    Vec3 Scale() const { return WorldPose().scale; }
    Vec3 Euler() const { return ToEuler(Rotation()); }
    Vec3 Right() const { return Rotation() * k_Right; }
    Vec3 Up() const { return Rotation() * k_Up; }
    Vec3 Forward() const { return Rotation() * k_Forward; }
    Mat4 WorldMatrix() const { return ComposeMatrix(Position(), Rotation(), Scale()); }
    void SetPosition(const Vec3& position);
    void SetRotation(const Quat& rotation);
    void SetPose(const Vec3& position, const Quat& rotation);
    // For physics: moves the object without telling anybody that a pose was written.
    void SetSimulatedPose(const Vec3& position, const Quat& rotation);

    Vec3 PointToWorld(const Vec3& point) const {
        const Pose& world = WorldPose();
        return world.position + world.rotation * (world.scale * point);
    }
    Vec3 PointToLocal(const Vec3& point) const { return DirectionToLocal(point - Position()) / Scale(); }
    Vec3 DirectionToWorld(const Vec3& direction) const { return Rotation() * direction; }
    Vec3 DirectionToLocal(const Vec3& direction) const { return Inverse(Rotation()) * direction; }

    // Components. On an active object the new one is created and enabled before Add returns, after setUp.
    template <class T, class SetUp = void (*)(T&)>
    Ref<T> Add(SetUp setUp = [](T&) {}) {
        T* component = new T();
        Attach(component);
        setUp(*component);
        Wake(*component);
        return component;
    }

    // T is a component class or an interface. These walk lists and trees: keep the result, don't ask every frame.
    template <class T>
    Ref<T> Get() const {
        return First<T>(Reach::Self, Search::IncludeInactive);
    }
    template <class T>
    std::vector<Ref<T>> GetAll() const {
        return All<T>(Reach::Self, Search::IncludeInactive);
    }
    template <class T>
    Ref<T> FindInParents(Search search = Search::ActiveOnly) const { // self first
        return First<T>(Reach::Up, search);
    }
    template <class T>
    Ref<T> FindInChildren(Search search = Search::ActiveOnly) const { // self first, depth first
        return First<T>(Reach::Down, search);
    }
    template <class T>
    std::vector<Ref<T>> FindAllInChildren(Search search = Search::ActiveOnly) const {
        return All<T>(Reach::Down, search);
    }

    // Calls every created component, disabled ones too, each inside the guard. For triggers, collisions and the like.
    template <class Callback>
    void Notify(const char* what, Callback&& callback);

private:
    friend class Component;
    friend class ObjectReader;
    friend class World;

    struct Pose {
        Vec3 position;
        Quat rotation;
        Vec3 scale{1};
    };
    enum class Reach { Self, Up, Down };
    // Returns true to end the walk.
    using Finder = bool (*)(Component* component, void* result);

    Object(std::string name, Object* parent);
    ~Object() override;

    bool Find(Reach reach, Search search, Finder finder, void* result) const;
    template <class T>
    Ref<T> First(Reach reach, Search search) const {
        T* found = nullptr;
        const Finder take = [](Component* it, void* result) {
            return (*static_cast<T**>(result) = dynamic_cast<T*>(it)) != nullptr;
        };
        Find(reach, search, take, &found);
        return found;
    }
    template <class T>
    std::vector<Ref<T>> All(Reach reach, Search search) const {
        std::vector<Ref<T>> found;
        const Finder collect = [](Component* it, void* result) {
            if (T* match = dynamic_cast<T*>(it))
                static_cast<std::vector<Ref<T>>*>(result)->push_back(match);
            return false;
        };
        Find(reach, search, collect, &found);
        return found;
    }

    void Attach(Component* component);
    static void Wake(Component& component);
    void Link(Object* parent);
    void Unlink();
    Object* CopyAsleep() const;

    const Pose& WorldPose() const {
        if (m_IsWorldStale)
            ComputeWorldPose();
        return m_World;
    }
    void ComputeWorldPose() const;
    void TakeWorldPose(const Vec3& position, const Quat& rotation);
    void MarkWorldStale();
    void Announce(ObjectChange change, Object& origin);

    Pose m_Local;
    mutable Pose m_World;
    mutable bool m_IsWorldStale = true; // then so are all below

    Object* m_Parent = nullptr;
    std::vector<Ref<Object>> m_Children;
    std::vector<Component*> m_Components; // owned

    std::string m_Name;
    std::string m_Tag;
    int m_Id;
    Layer m_Layer = Layer::Default;
    bool m_IsActiveSelf = true;
    bool m_IsActive = false;
    bool m_IsAsleep = true; // of a root: it is a template, or is being built or torn down
    bool m_IsKept = false;
    bool m_IsDestroyed = false;
    bool m_IsWatched = false;
};

} // namespace engine
