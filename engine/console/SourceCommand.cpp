// The command that gives an author what a tool has made in the running game, as the text for a scene file.
#include "engine/console/Console.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/platform/FileNames.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"
#include "engine/scene/ContentReading.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// Makes a value that cannot be read stop the reading, so that `FieldsOf` can leave that field out.
struct StrictReading : ContentReading {
    void OnError(const JsonError& error) override { throw error; }
};

// "Class" or "Class#2".
std::string KeyOf(const Component& component) {
    const std::vector<Ref<Component>> all = component.GetObject().GetAll<Component>();
    // Counts the components of the same type that stand before this one. The first `Light` has 0
    // before it and is "Light"; the second has 1 and is "Light#2".
    const auto before = std::ranges::count(all.begin(), std::ranges::find(all, &component, &Ref<Component>::Get),
                                           component.Type(), [](const Ref<Component>& it) { return it->Type(); });
    return Format(before == 0 ? "{}" : "{}#{}", component.Type()->Name(), before + 1);
}

std::string PathOf(const Object& object) {
    // Looks its own path up again: when another object of the same path is found first, a file
    // could not refer to this one, so it throws.
    if (World::FindObject(object.PathName(), Search::IncludeInactive).Get() != &object)
        throw std::runtime_error(Format("\"{}\" doesn't lead to it alone", object.PathName()));
    return object.PathName();
}

// An object becomes its path, a component the path and its key, as in "Door:Light#2", and an asset
// its name. Null stays null. Anything else, an asset without a name included, throws, as text in a
// file could not lead back to it.
Json NameInFiles(const Entity* entity) {
    if (const auto* object = dynamic_cast<const Object*>(entity))
        return PathOf(*object);
    if (const auto* component = dynamic_cast<const Component*>(entity))
        return PathOf(component->GetObject()) + ":" + KeyOf(*component);
    if (const auto* asset = dynamic_cast<const Asset*>(entity); asset && !asset->Name().empty())
        return asset->Name();
    return entity ? throw std::runtime_error("no file has what it refers to") : Json();
}

// Goes down through arrays and objects, so references inside them are replaced too; other values
// are returned as they are.
Json WithPaths(const Json& value) {
    if (value.IsReference())
        return NameInFiles(value.AsReference().GetEntity());
    if (!value.IsArray() && !value.IsObject())
        return value;
    Json copy = value.IsArray() ? Json::Array() : Json::Object();
    for (const Json& inner : value.IsArray() ? value.Items() : value.Members())
        value.IsArray() ? copy.Add(WithPaths(inner)) : copy.Set(inner.Key(), WithPaths(inner));
    return copy;
}

// Those that differ from a new component's. Each is read back, so that only what a file can say is among them.
Json FieldsOf(Component& component) {
    // The new component serves twice: its fields are written out as the defaults, and later it is
    // what the fields are read back into. The defaults are taken before that, so the reading
    // cannot change them.
    const std::unique_ptr<Described> fresh = component.Type()->Create();
    const Json defaults = WriteFields(fresh->Reflect()), now = WriteFields(component.Reflect());
    Json fields = Json::Object();
    for (const Json& field : now.Members())
        try {
            // A value has its key as a member of an object, so the field is put into one to be
            // read back under its name.
            Json holder = Json::Object();
            holder.Set(field.Key(), WithPaths(field));
            const Json& written = holder.Members().front();
            // Compared as text after both have had their references replaced, so the two are
            // judged in the form a file would hold.
            if (written.Dump() == WithPaths(*defaults.Find(field.Key())).Dump())
                continue;
            StrictReading reading;
            ReadField(fresh->Reflect(), written, reading);
            // Reached only if the reading has not thrown. A field that fails costs a warning, and
            // the others are still written.
            fields.Set(field.Key(), written);
        } catch (const std::runtime_error& error) {
            Log::Warning("{}.{} is left out: {}", KeyOf(component), field.Key(), error.what());
        }
    return fields;
}

Json List(const Vec3& vector) {
    return Json::Array({vector.x, vector.y, vector.z});
}

} // namespace

CONSOLE_COMMAND("source", "OBJECT [COMPONENT]...",
                "Logs the object's pose and those components as a scene file would hold them, and saves that text.") {
    // Inactive objects are found too, so what a tool has switched off can still be written.
    const Ref<Object> object = World::FindObject(line.Text(0), Search::IncludeInactive);
    if (!object)
        throw CommandError(Format("There is no object \"{}\"", line.Text(0)));
    Json components = Json::Object();
    // Without component names this loop does nothing, and the text holds the pose and an empty
    // list. An unknown name throws before anything is logged or saved.
    for (const std::string& key : line.From(1)) {
        const Ref<Component> component = FindComponentByKey(*object, key);
        if (!component)
            throw CommandError(Format("It has no {}", key));
        components.Set(key, FieldsOf(*component));
    }

    Json source = Json::Object();
    source.Set("name", object->Name());
    // Position, rotation and scale are the local ones, relative to the object's parent.
    source.Set("position", List(object->LocalPosition()));
    source.Set("rotation", List(object->LocalEuler()));
    source.Set("scale", List(object->LocalScale()));
    source.Set("components", components);
    Log::Info(source.Dump());
    // The text is already in the log by now, so it can be had even when output is switched off.
    if (const std::optional<Path> file = Console::OutputFile(CleanedFileName(object->Name()) + ".json")) {
        WriteFile(*file, source.Dump() + "\n");
        Log::Info("Saved {}", *file);
    }
}

} // namespace engine
