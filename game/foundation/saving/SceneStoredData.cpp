/*
 * Parses the saved text into a set of ids for each scene, answers and changes it during play, and
 * turns it back into text. Changes stay in memory here; they reach the save only when somebody
 * stores the serialized string.
 */
#include "game/foundation/saving/SceneStoredData.h"

#include "engine/scene/Scenes.h"

namespace game {

static PerRun<std::optional<SceneStoredData>> s_Current;

SceneStoredData* SceneStoredData::Current() {
    // Points into s_Current, so don't keep it across a call of SetCurrent.
    return s_Current ? &*s_Current : nullptr;
}

void SceneStoredData::SetCurrent(std::optional<SceneStoredData> stored) {
    s_Current = std::move(stored);
}

SceneStoredData::SceneStoredData(std::string_view serializedState) {
    for (std::string_view line : Split(serializedState, "\n")) {
        const size_t separator = line.find(';');
        // A line without ";" is all scene name, and gets an empty set.
        const std::string scene(Trim(line.substr(0, separator)));
        if (scene.empty())
            continue;
        // If a scene has two lines, the later one replaces the ids of the earlier.
        auto& ids = m_SceneToDestructableIds[scene] = {};
        std::string_view run = separator == std::string_view::npos ? "" : Trim(line.substr(separator + 1));
        // "AbcdeFgh12xy" gives "Abcde" and "Fgh12"; the rest is too short and is dropped.
        for (; run.size() >= k_IdLength; run.remove_prefix(k_IdLength))
            ids.Insert(std::string(run.substr(0, k_IdLength)));
    }
}

bool SceneStoredData::IsObjectDestroyed(const std::string& id) const {
    const auto* ids = m_SceneToDestructableIds.Find(Scenes::CurrentName());
    return ids && ids->Contains(id);
}

void SceneStoredData::SetObjectDestroyed(const std::string& id) {
    m_SceneToDestructableIds[Scenes::CurrentName()].Insert(id);
}

bool SceneStoredData::GiveBackObject(const std::string& scene, const std::string& id) {
    auto* ids = m_SceneToDestructableIds.Find(scene);
    return ids && ids->Erase(id);
}

std::string SceneStoredData::ToSerializedString() const {
    std::vector<std::string> lines;
    for (const auto& [scene, ids] : m_SceneToDestructableIds) {
        std::string& line = lines.emplace_back(scene + ';');
        for (const std::string& id : ids) {
            if (Trim(id).empty())
                continue;
            // An id of another length would shift the cuts of all ids after it when the line is
            // read again.
            if (id.size() == k_IdLength)
                line += id;
            else
                Log::Warning("SceneStoredData: skipping id '{0}' for scene '{1}' because it is not 5 characters long.",
                             id, scene);
        }
    }
    return Join(lines, "\n");
}

} // namespace game
