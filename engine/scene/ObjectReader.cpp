/*
 * Builds an object tree from JSON in two steps. BuildTree creates objects and components, with
 * templates first and the instance's changes on top, and only notes where each component's fields
 * stand. ReadFields then reads those fields, when the objects that references name exist. The
 * notes point into the JSON and at the objects, so both must last until ReadFields is done.
 */
#include "engine/scene/ObjectReader.h"

#include "engine/core/Log.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ContentReading.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

// One wrong piece of a file costs only that piece.
template <class Step>
void Try(const Step& step) {
    // Only a JsonError stops here, and what the step did before it stays done.
    try {
        step();
    } catch (const JsonError& error) {
        Log::Error(error.what());
    }
}

} // namespace

// The root is handed back even if parts of the JSON failed.
Ref<Object> ObjectReader::BuildTree(const Json& json, std::string name) {
    Object* root = new Object(std::move(name), nullptr);
    Try([&] { Apply(json, *root, *root); });
    return root;
}

void ObjectReader::ReadFields() {
    // The list is emptied before the reading starts, so a second call doesn't read the same fields
    // again.
    for (const PendingComponent& pending : std::exchange(m_Pending, {})) {
        if (!pending.component)
            continue; // an instance left it out
        const std::span layers(pending.layers);
        for (size_t i = 0; i < layers.size(); ++i) {
            // Each layer resolves paths from its own root: "Body" in a template's field starts at
            // the template's root, in an instance's field at the instance's file root. The holder
            // is the same for all.
            ContentReading reading(layers[i].fileRoot, &pending.component->GetObject());
            // What an instance replaces is not read: it may name something that the instance has left out.
            const auto isReplaced = [&](const Json& member) {
                // A later value replaces an earlier one unless it is an object, in which case both
                // are read in turn. After {"size": {"x": 1}}, a later {"size": {"y": 2}} leaves
                // the first to be read, while a later "size": 3 drops it.
                return std::ranges::any_of(layers.subspan(i + 1), [&](const FieldLayer& later) {
                    const Json* replacement = later.fields->Find(member.Key());
                    return replacement && !replacement->IsObject();
                });
            };
            for (const Json& member : layers[i].fields->Members())
                if (!isReplaced(member))
                    ReadField(pending.component->Reflect(), member, reading);
        }
    }
}

void ObjectReader::Apply(const Json& json, Object& object, Object& fileRoot) {
    // Applied first wherever it stands among the members, so that the instance's own values win.
    if (const Json* name = json.Find("template")) {
        // The template's definition may set a name; the instance keeps its own, which a "name"
        // member can still change below.
        const std::string ownName = object.m_Name;
        Try([&] { ApplyTemplate(*name, object); });
        object.m_Name = ownName;
    }
    for (const Json& member : json.Members())
        Try([&] { ApplyMember(member, object, fileRoot); });
}

// Writes the fields directly, without setters: the tree is asleep and its world poses start out
// stale, so there is nothing to announce. A plain number as scale counts for all three axes, 2
// giving (2, 2, 2). "template" is let through because Apply has dealt with it.
void ObjectReader::ApplyMember(const Json& member, Object& object, Object& fileRoot) {
    Reading plain;
    const std::string& key = member.Key();
    if (key == "name")
        object.m_Name = member.AsString();
    else if (key == "position")
        FromJson(member, object.m_Local.position, plain);
    else if (key == "rotation")
        FromJson(member, object.m_Local.rotation, plain);
    else if (key == "scale" && member.IsNumber())
        object.m_Local.scale = Vec3(member.AsFloat());
    else if (key == "scale")
        FromJson(member, object.m_Local.scale, plain);
    else if (key == "active")
        object.m_IsActiveSelf = member.AsBool();
    else if (key == "layer")
        FromJson(member, object.m_Layer, plain);
    else if (key == "tag")
        object.m_Tag = member.AsString();
    else if (key == "components")
        for (const Json& fields : member.Members())
            Try([&] { ApplyComponent(fields, object, fileRoot); });
    else if (key == "children")
        ApplyChildren(member, object, fileRoot);
    else if (key != "template")
        member.Fail(Format("an object has no \"{}\"", key));
}

void ObjectReader::ApplyTemplate(const Json& name, Object& object) {
    const auto model = Assets::Load<Template>(name.AsString());
    if (!model)
        name.Fail("there is no template " + name.Dump());
    // Templates being applied form a stack. If A holds B and B holds A, the inner A is found on it
    // and fails instead of nesting without end.
    if (std::ranges::count(m_OpenTemplates, name.AsString()) > 0)
        name.Fail("the template " + name.Dump() + " contains itself");
    m_OpenTemplates.push_back(name.AsString());
    // The object serves as the template's own file root. The inner Try makes sure that a JsonError
    // doesn't skip the pop below.
    Try([&] { Apply(model->Definition(), object, object); });
    m_OpenTemplates.pop_back();
}

void ObjectReader::ApplyComponent(const Json& fields, Object& object, Object& fileRoot) {
    Component* component = FindComponentByKey(object, fields.Key()).Get();
    if (fields.IsNull()) {
        if (!component)
            fields.Fail(Format("there is no {} to leave out", fields.Key()));
        // Out of the list before it is deleted. Its entry in m_Pending stays and is passed over in
        // ReadFields.
        std::erase(object.m_Components, component);
        delete component;
        return;
    }
    if (!fields.IsObject())
        fields.Fail(Format("the fields of {} stand in braces", fields.Key()));
    // No such component came from a template, so one is made. Beside a single Lamp, "Lamp#2" adds
    // the second.
    if (!component) {
        const TypeInfo* type = TypeInfo::Find(Split(fields.Key(), "#")[0]);
        // Checked before the cast below, which relies on the type being a component class.
        if (!type || !type->IsA(Component::StaticType()) || !type->CanCreate())
            fields.Fail(Format("there is no component class \"{}\"", fields.Key()));
        component = static_cast<Component*>(type->Create().release());
        object.Attach(component);
        m_Pending.push_back({component});
    }
    component->m_Source = fields.Source();
    // Components get their entry when they are created, so one inherited from a template is found
    // here too. Its new layer goes behind the template's and thereby overrides it.
    const auto pending =
        std::find_if(m_Pending.rbegin(), m_Pending.rend(), [&](auto& it) { return it.component == component; });
    pending->layers.push_back({&fields, &fileRoot});
}

void ObjectReader::ApplyChildren(const Json& list, Object& parent, Object& fileRoot) {
    // A copy, because the loop changes the parent's list. It also means that names match only
    // children that were there before: two new entries called "Bulb" make two objects, while
    // "Lamp" from the template is changed in place.
    const auto inherited = parent.m_Children;
    for (const Json& json : list.Items()) {
        Try([&] {
            // Without a name the template's counts, so {"template": "Dust"} meets an inherited
            // child called "Dust".
            const Json* given = json.Find("name") ? json.Find("name") : json.Find("template");
            const std::string name = given ? given->AsString() : "";
            const auto found = std::ranges::find_if(inherited, [&](auto& it) { return it && it->Name() == name; });
            Object* child = found == inherited.end() ? nullptr : found->Get();
            if (!json.Find("leaveOut"))
                return Apply(json, child ? *child : *new Object(name, &parent), fileRoot);
            if (!child)
                json.Fail(Format("there is no child \"{}\" to leave out", name));
            // Taken out of the parent's list first, so that the list doesn't hold a freed child.
            child->Unlink();
            World::FreeAsleep(*child);
        });
    }
}

} // namespace engine
