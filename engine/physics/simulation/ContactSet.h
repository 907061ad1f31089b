// The contacts of the step under way, in a fixed order. A pair that comes again finds its points of the last step.
#pragma once

#include "engine/physics/simulation/Contact.h"

#include <deque>
#include <span>

namespace engine::physics {

class ContactSet {
public:
    ContactSet();

    // Name each pair once, then close the set; that forgets the pairs which were not named.
    void Name(Fixture& one, Fixture& other) { m_Named.push_back({PairKey(one.id, other.id), &one, &other}); }
    void Close(const btCollisionObject& fixedBody);

    std::span<Contact* const> All() const { return m_Contacts; }

private:
    struct Entry {
        std::uint64_t key;
        Fixture *one, *other;
        Contact* contact = nullptr;
    };

    Contact* TakeSpare();

    std::vector<Entry> m_Named, m_Before;
    std::vector<Contact*> m_Contacts, m_Spare;
    std::deque<Contact> m_Store;
};

} // namespace engine::physics
