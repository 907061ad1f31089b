/*
 * Sorts the pairs named in a step and merges them with the sorted list of the last one, so that a
 * lasting pair keeps its Contact while those of dropped pairs become spare.
 */
#include "engine/physics/simulation/ContactSet.h"

namespace engine::physics {

ContactSet::ContactSet() : m_Store(128) {
    m_Named.reserve(m_Store.size());
    m_Before.reserve(m_Store.size());
    m_Contacts.reserve(m_Store.size());
    for (Contact& contact : m_Store)
        m_Spare.push_back(&contact);
}

void ContactSet::Close(const btCollisionObject& fixedBody) {
    std::ranges::sort(m_Named, {}, &Entry::key);
    auto named = m_Named.begin();
    for (const Entry& before : m_Before) {
        while (named != m_Named.end() && named->key < before.key)
            ++named;
        // With keys 3 and 7 before and 7 and 9 now, the contact of 3 turns spare, 7 keeps its own
        // and 9 is given one below.
        if (named != m_Named.end() && named->key == before.key)
            named->contact = before.contact;
        else
            m_Spare.push_back(before.contact);
    }

    m_Contacts.clear();
    for (Entry& entry : m_Named) {
        if (!entry.contact)
            entry.contact = TakeSpare();
        entry.contact->Begin(*entry.one, *entry.other, fixedBody);
        m_Contacts.push_back(entry.contact);
    }
    m_Before.swap(m_Named);
    m_Named.clear();
}

Contact* ContactSet::TakeSpare() {
    // A deque grows at its end without moving its elements, so pointers to contacts stay valid.
    if (m_Spare.empty())
        return &m_Store.emplace_back();
    Contact* contact = m_Spare.back();
    m_Spare.pop_back();
    contact->manifold.clearManifold();
    return contact;
}

} // namespace engine::physics
