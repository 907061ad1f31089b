#include "engine/core/Entity.h"

#include <algorithm>

namespace engine {

namespace {
// Plain values without destructors: statics may hold references until the very end of the process.
uint32_t s_Capacity = 1;
uint32_t s_Used = 1;
uint32_t s_FirstFree = 0;
int s_Living = 0;
} // namespace

Entity::Slot Entity::s_NoneSlot{};
Entity::Slot* Entity::s_Slots = &s_NoneSlot;

Entity::Entity() {
    uint32_t index = s_FirstFree;
    if (index != 0) {
        s_FirstFree = s_Slots[index].nextFree;
    } else {
        if (s_Used == s_Capacity)
            GrowSlots();
        index = s_Used++;
    }
    s_Slots[index].entity = this;
    m_Identity = {index, s_Slots[index].generation};
    ++s_Living;
}

void Entity::Retire() {
    Slot& slot = s_Slots[m_Identity.index];
    if (slot.generation != m_Identity.generation)
        return;
    slot = {nullptr, slot.generation + 1, s_FirstFree};
    s_FirstFree = m_Identity.index;
    --s_Living;
}

void Entity::GrowSlots() {
    s_Capacity = std::max(s_Capacity * 2, 4096u);
    Slot* grown = new Slot[s_Capacity]{};
    std::copy_n(s_Slots, s_Used, grown);
    if (s_Slots != &s_NoneSlot)
        delete[] s_Slots;
    s_Slots = grown;
}

int Entity::LivingCount() {
    return s_Living;
}

} // namespace engine
