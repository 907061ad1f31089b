/*
 * Writes what the game tells the service as plain text. The map is asked for once, when the
 * provider is set, so later changes to it don't reach the file. Contexts are gathered in memory
 * and written out whenever one is set.
 */
#include "engine/platform/FolderInputMapping.h"

#include "engine/core/Text.h"

namespace engine {

namespace {

// Keys come before mouse actions: keycode 30 and a left click give "key 30, left click".
std::string Written(const InputMapping::Controls& controls) {
    std::vector<std::string> words;
    for (const int keycode : controls.keycodes)
        words.push_back(Format("key {}", keycode));
    for (const InputMapping::MouseAction action : controls.mouseActions)
        words.push_back(action == InputMapping::MouseAction::LeftClick ? "left click" : "right drag");
    return Join(words, ", ");
}

} // namespace

void FolderInputMapping::SetInputMappingProvider(std::function<const Map&()> provideMap) {
    const Map& map = provideMap();
    std::string text = Format("map {} version {}\n", map.identifier.id, map.identifier.version);
    for (const Controls& reserved : map.reserved)
        text += Format("reserved {}\n", Written(reserved));
    for (const Group& group : map.groups) {
        text += Format("group {} {}\n", group.identifier.id, group.label);
        for (const Action& action : group.actions)
            text += Format("  {} {}: {}{}\n", action.identifier.id, action.label, Written(action.controls),
                           action.isRemappable ? "" : ", fixed");
    }
    WriteFile(m_Folder / "map.txt", text);
}

void FolderInputMapping::SetInputContext(const Context& context) {
    // The labels gather here because WriteFile is handed the whole text each time, not just the
    // new line.
    m_Contexts += context.label + "\n";
    WriteFile(m_Folder / "contexts.txt", m_Contexts);
}

} // namespace engine
