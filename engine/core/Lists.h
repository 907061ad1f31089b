// Small operations on lists that are too short to be worth a set.
#pragma once

#include <algorithm>
#include <type_traits>
#include <vector>

namespace engine {

// Appends the value unless the list has an equal one.
template <class T>
void AddOnce(std::vector<T>& list, const std::type_identity_t<T>& value) {
    if (std::ranges::find(list, value) == list.end())
        list.push_back(value);
}

} // namespace engine
