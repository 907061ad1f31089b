// A map and a set that keep insertion order, for wherever the order reaches a file, a log or the player.
// Look-ups are hashed; erasing is linear. As with a vector, inserting and erasing move the entries.
#pragma once

#include <cstddef>
#include <initializer_list>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

namespace detail {
template <class Key, class Entry>
class OrderedEntries {
public:
    bool Contains(const Key& key) const { return m_Places.contains(key); }
    bool Erase(const Key& key) {
        auto found = m_Places.find(key);
        if (found == m_Places.end())
            return false;
        const size_t erased = found->second;
        m_Places.erase(found);
        m_Entries.erase(m_Entries.begin() + erased);
        for (auto& [other, place] : m_Places)
            place -= place > erased;
        return true;
    }
    void Clear() {
        m_Entries.clear();
        m_Places.clear();
    }
    size_t size() const { return m_Entries.size(); }
    bool empty() const { return m_Entries.empty(); }

protected:
    std::vector<Entry> m_Entries;
    std::unordered_map<Key, size_t> m_Places;
};
} // namespace detail

template <class Key, class Value>
class OrderedMap : public detail::OrderedEntries<Key, std::pair<Key, Value>> {
public:
    // Appends a default value if the key is new.
    Value& operator[](const Key& key) {
        auto [place, isNew] = this->m_Places.try_emplace(key, this->size());
        if (isNew)
            this->m_Entries.emplace_back(key, Value{});
        return this->m_Entries[place->second].second;
    }
    const Value* Find(const Key& key) const {
        auto found = this->m_Places.find(key);
        return found == this->m_Places.end() ? nullptr : &this->m_Entries[found->second].second;
    }
    Value* Find(const Key& key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }

    auto begin() { return this->m_Entries.begin(); }
    auto end() { return this->m_Entries.end(); }
    auto begin() const { return this->m_Entries.begin(); }
    auto end() const { return this->m_Entries.end(); }
};

template <class Key>
class OrderedSet : public detail::OrderedEntries<Key, Key> {
public:
    OrderedSet() = default;
    OrderedSet(std::initializer_list<Key> keys) {
        for (const Key& key : keys)
            Insert(key);
    }

    // False if the key was there already.
    bool Insert(const Key& key) {
        const bool isNew = this->m_Places.try_emplace(key, this->size()).second;
        if (isNew)
            this->m_Entries.push_back(key);
        return isNew;
    }

    auto begin() const { return this->m_Entries.begin(); }
    auto end() const { return this->m_Entries.end(); }
};

} // namespace engine
