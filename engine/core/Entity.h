// The base of everything that has an identity and can be referred to by a Ref: objects, components, assets.
#pragma once

#include <compare>
#include <cstdint>

namespace engine {

class TypeInfo;

// A described value together with the description of its most derived class.
struct Instance {
    const TypeInfo* type = nullptr;
    void* address = nullptr;
};

// The base of described classes that are reached through a base pointer. Plain records don't need it.
class Described {
public:
    virtual ~Described() = default;
    virtual Instance Reflect() { return {}; }
    const TypeInfo* Type() const { return const_cast<Described*>(this)->Reflect().type; }
};

struct EntityId {
    uint32_t index = 0; // 0 is none
    uint32_t generation = 0;
    auto operator<=>(const EntityId&) const = default;
};

class Entity : public Described {
public:
    Entity();
    Entity(const Entity&) : Entity() {} // a copy has an identity of its own
    Entity& operator=(const Entity&) { return *this; }
    ~Entity() override { Retire(); }

    EntityId Identity() const { return m_Identity; }

    // The entity of that identity, or null once it is gone.
    static Entity* Find(EntityId id) {
        const Slot& slot = s_Slots[id.index];
        return slot.generation == id.generation ? slot.entity : nullptr;
    }
    static int LivingCount();

protected:
    // From now on references to this entity read as none.
    void Retire();

private:
    struct Slot {
        Entity* entity;
        uint32_t generation;
        uint32_t nextFree;
    };
    static void GrowSlots();

    static Slot s_NoneSlot;
    static Slot* s_Slots;
    EntityId m_Identity;
};

} // namespace engine
