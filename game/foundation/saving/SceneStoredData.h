// Which one-time objects of each scene have been destroyed or used up.
// As text: one line a scene, its name, ";" and its ids run together.
#pragma once

#include "game/Game.h"

namespace game {

class SceneStoredData {
public:
    static constexpr size_t k_IdLength = 5;

    SceneStoredData() = default;
    explicit SceneStoredData(std::string_view serializedState); // drops what doesn't fit

    // The save's, while a scene of the game is there.
    static SceneStoredData* Current();
    static void SetCurrent(std::optional<SceneStoredData> stored);

    // These two are of the current scene.
    bool IsObjectDestroyed(const std::string& id) const;
    void SetObjectDestroyed(const std::string& id);
    // Of any scene; false if it wasn't destroyed.
    bool GiveBackObject(const std::string& scene, const std::string& id);

    std::string ToSerializedString() const;

private:
    OrderedMap<std::string, OrderedSet<std::string>> m_SceneToDestructableIds;
};

} // namespace game
