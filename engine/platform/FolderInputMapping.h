// Stands in for the input-mapping service with a folder: "map.txt" gets the map, and "contexts.txt" a line for each
// context that is set. Nobody moves a key there.
#pragma once

#include "engine/core/Files.h"
#include "engine/platform/InputMapping.h"

namespace engine {

class FolderInputMapping final : public InputMapping {
public:
    explicit FolderInputMapping(Path folder) : m_Folder(std::move(folder)) {}

    std::string Name() const override { return "folder " + m_Folder.string(); }
    void RegisterRemappingListener(std::function<void(const Map&)>) override {}
    void SetInputMappingProvider(std::function<const Map&()> provideMap) override;
    void SetInputContext(const Context& context) override;

private:
    Path m_Folder;
    std::string m_Contexts;
};

} // namespace engine
