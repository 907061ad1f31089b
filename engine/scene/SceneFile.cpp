/*
 * Turns a scene's JSON, from a bundle or a given text, into a sleeping tree under a nameless
 * holder. The constructors parse and check the file, so errors of form show before anything is
 * built. Build mounts the bundle's assets, builds the tree, reads the fields and sorts the
 * children; the destructor unmounts the assets, so this must outlive their use.
 */
#include "engine/scene/SceneFile.h"

#include "engine/core/Log.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ContentReading.h"
#include "engine/scene/ObjectReader.h"
#include "engine/scene/Template.h"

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
    // The exact count also rejects unknown members: a misspelt "templates" beside "children" makes
    // two where one is allowed.
    const size_t members = m_Definition.Find("template") ? 2 : 1;
    if (!children || !children->IsArray() || m_Definition.Members().size() != members)
        m_Definition.Fail("a scene is {\"children\": [...]}, perhaps with a \"template\"");
}

Ref<Object> SceneFile::Build() {
    if (m_Bundle)
        Assets::Mount(m_Bundle->Get());
    ObjectReader reader;
    const Ref<Object> holder = reader.BuildTree(m_Definition, "");
    reader.ReadFields();
    if (holder->Get<Component>()) // only the children wake
        Log::Error("{}: a scene's template has components only below its root", Source());
    PutInOrder(*holder);
    return holder;
}

// What a scene adds to its template stands, and wakes, behind the child that its file lists before it.
void SceneFile::PutInOrder(Object& holder) const {
    const Json* name = m_Definition.Find("template");
    const auto model = name ? Assets::Load<Template>(name->AsString()) : nullptr;
    if (!model)
        return;
    const auto nameOf = [](const Json& json) { return json.Find("name") ? json.Find("name")->AsString() : ""; };
    const auto isInherited = [&](const std::string& child) {
        const Json* children = model->Definition().Find("children");
        return children && std::ranges::count(children->Items(), child, nameOf) > 0;
    };
    // The index behind the last listed child that was found. Say the template has A and B, the
    // scene lists A, X, B, and the holder has A, B, X: A sets this to 1, X moves to 1 and sets it
    // to 2, and B, now at 2, stays.
    int next = 0;
    for (const Json& json : m_Definition.Find("children")->Items()) {
        const std::string childName = nameOf(json);
        const Ref<Object> child = childName.empty() ? nullptr : holder.FindChild(childName);
        if (!child)
            continue;
        if (!isInherited(childName))
            child->SetSiblingIndex(next);
        next = child->SiblingIndex() + 1;
    }
}

} // namespace engine
