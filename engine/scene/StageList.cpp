/*
 * Calls one callback on the enlisted components in execution order. Enlist only queues a newcomer,
 * and Run merges the queue in before it starts. Members found unwanted during a run are skipped
 * and flagged, and leave the list before the next one.
 */
#include "engine/scene/StageList.h"

namespace engine {

namespace {
bool GoesEarlier(const Component* a, const Component* b) {
    return a->ExecutionOrder() < b->ExecutionOrder();
}
} // namespace

void SortByExecutionOrder(std::vector<Component*>& components) {
    if (!std::ranges::is_sorted(components, GoesEarlier))
        std::ranges::stable_sort(components, GoesEarlier);
}

void StageList::Enlist(Component& component) {
    if ((component.m_ListedStages | component.m_UnusedStages) & m_Bit)
        return;
    component.m_ListedStages |= m_Bit;
    m_Newcomers.push_back(&component);
}

void StageList::Run() {
    if (m_HasUnwanted)
        DropUnwanted();
    Admit();
    for (Component* component : m_Members) {
        if (Wants(*component))
            component->Guarded(m_Name, [&] { (component->*m_Callback)(); });
        else
            m_HasUnwanted = true;
    }
}

void StageList::DropUnwanted() {
    const auto drop = [this](Component* component) {
        // Without its bit, the component can be enlisted again later.
        if (!Wants(*component))
            component->m_ListedStages &= ~m_Bit;
        return !Wants(*component);
    };
    std::erase_if(m_Members, drop);
    std::erase_if(m_Newcomers, drop);
    m_HasUnwanted = false;
}

// One by one, which needs no scratch memory; most newcomers belong near the end anyway.
void StageList::Admit() {
    // The upper bound puts a newcomer behind its equals: with orders 0, 0, 5, another 0 goes to
    // index 2.
    for (Component* newcomer : m_Newcomers)
        m_Members.insert(std::ranges::upper_bound(m_Members, newcomer, GoesEarlier), newcomer);
    m_Newcomers.clear();
}

} // namespace engine
