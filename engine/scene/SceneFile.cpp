#include "engine/scene/SceneFile.h"

#include "engine/scene/Assets.h"
#include "engine/scene/ContentReading.h"
#include "engine/scene/ObjectReader.h"

namespace engine {

SceneFile::SceneFile(std::string name) : m_Name(std::move(name)), m_Bundle(Catalogue::OpenScene(m_Name)) {
    Parse(m_Bundle->Get().Read(PathInBundle()));
}

SceneFile::SceneFile(std::string name, std::string_view text) : m_Name(std::move(name)) {
    Parse(text);
}

SceneFile::~SceneFile() {
    if (m_Bundle)
        Assets::Unmount(m_Bundle->Get());
}

void SceneFile::Parse(std::string_view text) {
    m_Definition = Json::Parse(text, ContentFileName(PathInBundle()));
    const Json* children = m_Definition.Find("children");
    if (!children || !children->IsArray() || m_Definition.Members().size() != 1)
        m_Definition.Fail("a scene is {\"children\": [...]}");
}

Ref<Object> SceneFile::Build() {
    if (m_Bundle)
        Assets::Mount(m_Bundle->Get());
    ObjectReader reader;
    const Ref<Object> holder = reader.BuildTree(m_Definition, "");
    reader.ReadFields();
    return holder;
}

} // namespace engine
