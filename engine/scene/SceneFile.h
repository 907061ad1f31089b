// A scene whose bundle is open and whose file has been parsed. Its assets go when this goes.
#pragma once

#include "engine/content/bundles/Catalogue.h"
#include "engine/scene/Object.h"

namespace engine {

class SceneFile {
public:
    // Both throw if the scene can't be loaded. The second is a scene that lies in no bundle.
    explicit SceneFile(std::string name);
    SceneFile(std::string name, std::string_view text);
    SceneFile(const SceneFile&) = delete;
    ~SceneFile();

    const std::string& Name() const { return m_Name; }
    const SourcePlace& Source() const { return m_Definition.Source(); }

    // Mounts the assets and returns a holder, asleep, with the scene's objects as its children.
    Ref<Object> Build();

private:
    void Parse(std::string_view text);
    void PutInOrder(Object& holder) const;
    std::string PathInBundle() const { return "scenes/" + m_Name + ".json"; }

    std::string m_Name;
    std::unique_ptr<OpenedBundle> m_Bundle;
    Json m_Definition;
};

} // namespace engine
