// The keepers of one kind of record: in content order, and by id.
#pragma once

#include "engine/core/Ref.h"

#include <memory>
#include <ranges>
#include <string>
#include <unordered_map>
#include <vector>

namespace game {

// Owns keepers in the order they were added and finds them by id. Each is allocated on its own, so
// the pointers in m_ById stay valid when the vector grows.
template <class Keeper, class Id = std::string>
class KeeperTable {
public:
    Keeper& Add(const Id& id, Keeper keeper) {
        // A repeated id leads to the newer keeper from then on, while All() still lists both.
        return *(m_ById[id] = m_Keepers.emplace_back(std::make_unique<Keeper>(std::move(keeper))).get());
    }
    engine::Ref<Keeper> Find(const Id& id) const {
        const auto found = m_ById.find(id);
        return found == m_ById.end() ? nullptr : found->second;
    }
    auto All() const {
        return m_Keepers | std::views::transform([](const auto& keeper) -> Keeper& { return *keeper; });
    }

private:
    std::vector<std::unique_ptr<Keeper>> m_Keepers;
    std::unordered_map<Id, Keeper*> m_ById;
};

} // namespace game
