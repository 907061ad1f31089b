// How content files are read: what is wrong is logged with file and line, and the reading goes on.
//
// References:  "Gravel"           an asset, where the field wants one
//              "Truck/Body"       from the top of this file (in a template: from its root, which is "/")
//              ".", "../Lamp"     from the object that holds the field
//              "@Dust/Puff"       in the template "Dust"
// Where the field wants a component, it gets the object's first that fits; ":Class" or ":Class#2" picks another.
#pragma once

#include "engine/scene/Object.h"

namespace engine {

// The name under which messages know a file of a bundle.
inline std::string ContentFileName(std::string_view pathInBundle) {
    return "content/" + std::string(pathInBundle);
}

// "Class" or "Class#2" among the object's components.
Ref<Component> FindComponentByKey(const Object& object, std::string_view key);

class ContentReading : public Reading {
public:
    ContentReading() = default;
    ContentReading(Ref<Object> fileRoot, Ref<Object> holder) : m_FileRoot(fileRoot), m_Holder(holder) {}

    AnyRef Resolve(const Json& name, const ReferenceTarget& target) override;
    void OnUnknownKey(const Json& member, const TypeInfo& type) override;
    void OnError(const JsonError& error) override;

private:
    Ref<Object> FindObject(std::string_view path) const;

    Ref<Object> m_FileRoot;
    Ref<Object> m_Holder;
};

} // namespace engine
