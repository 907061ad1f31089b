// Builds object trees from scene and template files. A template file is one object. A scene is {"children": [...]}, or
// {"template": "Valley", "children": [...]} with what it changes and adds.
//
//   { "name": "Lamp", "template": "StreetLamp",                      an instance of that template, with changes
//     "position": [0, 1, 0], "rotation": [0, 90, 0], "scale": 2,     local; the scale may be a list too
//     "active": true, "layer": "Scenery", "tag": "",
//     "components": { "Light": {"range": 9}, "BoxCollider#2": {"enabled": false}, "Hum": null },
//     "children": [ {"name": "Pole", "scale": 1.2}, {"name": "Bulb", "leaveOut": true} ] }
//
// In an instance, a component or child that the template has is changed (null or "leaveOut": left out), any other is
// added. Changing a record changes the members named; a list is replaced. References: see ContentReading.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

class ObjectReader {
public:
    // The tree is asleep and belongs to the caller (see World::FreeAsleep). The JSON must outlive ReadFields.
    Ref<Object> BuildTree(const Json& json, std::string name);
    // Fields are read last, when all that they may refer to exists.
    void ReadFields();

private:
    struct FieldLayer {
        const Json* fields;
        Ref<Object> fileRoot;
    };
    struct PendingComponent {
        Ref<Component> component;
        std::vector<FieldLayer> layers; // the template's first, then those of its instances
    };

    void Apply(const Json& json, Object& object, Object& fileRoot);
    void ApplyMember(const Json& member, Object& object, Object& fileRoot);
    void ApplyTemplate(const Json& name, Object& object);
    void ApplyComponent(const Json& fields, Object& object, Object& fileRoot);
    void ApplyChildren(const Json& list, Object& parent, Object& fileRoot);

    std::vector<PendingComponent> m_Pending;
    std::vector<std::string> m_OpenTemplates;
};

} // namespace engine
