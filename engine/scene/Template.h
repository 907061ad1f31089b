// A file below content/templates: an object tree that never wakes. It can be read, changed and copied.
//
//   Template::Find("Dust")->Copy(wheel);
#pragma once

#include "engine/scene/Asset.h"
#include "engine/scene/Object.h"

namespace engine {

class Template : public Asset {
    DESCRIBED(Template)

    ~Template() override;

    // The root of that template; none if there is none.
    static Ref<Object> Find(std::string_view name);

    Ref<Object> Root();
    const Json& Definition() const { return m_Definition; }

    void LoadFile(std::string bytes) override;
    void Validate(Validation&) override { Root(); }

private:
    Json m_Definition;
    Ref<Object> m_Root; // built on first use
};

} // namespace engine
