#include "engine/scene/Template.h"

#include "engine/scene/Assets.h"
#include "engine/scene/ObjectReader.h"
#include "engine/scene/World.h"

namespace engine {

DESCRIBE(Template) {
    BASE(Asset);
}

Template::~Template() {
    if (m_Root)
        World::FreeAsleep(*m_Root);
}

Ref<Object> Template::Find(std::string_view name) {
    const auto found = Assets::Load<Template>(name);
    return found ? found->Root() : nullptr;
}

Ref<Object> Template::Root() {
    if (!m_Root) {
        // The root is known before the fields are read, so that templates may refer to each other.
        ObjectReader reader;
        m_Root = reader.BuildTree(m_Definition, Name());
        reader.ReadFields();
    }
    return m_Root;
}

void Template::LoadFile(std::string bytes) {
    m_Definition = Json::Parse(bytes, Source().file);
}

} // namespace engine
