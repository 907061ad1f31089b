/*
 * Turns the names in content files into references and logs what goes wrong. Resolve looks up an
 * asset or splits the text at its colon into an object path and a component key, then takes the
 * first candidate the target accepts. FindObject picks where a path starts: a template, the
 * holder, the file's root or, with no file root set, the world.
 */
#include "engine/scene/ContentReading.h"

#include "engine/core/Log.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

namespace engine {

// The class must match exactly; a derived one doesn't count. "Lamp" counts down from 1 and gives
// the first Lamp, "Lamp#2" the second. A number that can't be read becomes 0, which the countdown
// never meets, so the result is none.
Ref<Component> FindComponentByKey(const Object& object, std::string_view key) {
    const auto parts = Split(key, "#");
    const TypeInfo* type = TypeInfo::Find(parts[0]);
    int64_t number = parts.size() > 1 ? ParseInteger(parts[1]).value_or(0) : 1;
    for (const auto& component : object.GetAll<Component>())
        if (component->Type() == type && --number == 0)
            return component;
    return nullptr;
}

AnyRef ContentReading::Resolve(const Json& name, const ReferenceTarget& target) {
    const std::string_view text = name.AsString();
    if (text.empty())
        return {};
    if (target.isAsset) {
        if (Asset* asset = Assets::Find(text, target.accepts))
            return AnyRef(asset);
        name.Fail(Format("there is no {} \"{}\"", ClassName(target.type), text));
    }

    // Without a colon this is the text's length, so the whole text is the path.
    const size_t colon = std::min(text.find(':'), text.size());
    const Ref<Object> object = FindObject(text.substr(0, colon));
    if (!object)
        name.Fail(Format("there is no object \"{}\"", text.substr(0, colon)));
    // The object itself comes before its components; a key after the colon replaces the whole
    // list, object included.
    std::vector<Ref<Entity>> candidates{object};
    if (colon < text.size())
        candidates = {FindComponentByKey(*object, text.substr(colon + 1))};
    else
        std::ranges::copy(object->GetAll<Component>(), std::back_inserter(candidates));
    for (const auto& candidate : candidates)
        if (candidate && target.accepts(candidate.Get()))
            return candidate;
    name.Fail(Format("\"{}\" has no {} that fits", text, ClassName(target.type)));
}

Ref<Object> ContentReading::FindObject(std::string_view path) const {
    // "@Dust/Puff" tries the template "Dust/Puff", then "Dust" with "/Puff" left for FindChild,
    // which skips the empty part before the slash.
    if (path.starts_with('@')) {
        // A template's own name may hold slashes: the longest that exists counts.
        for (size_t end = path.size(); end != std::string_view::npos && end > 1; end = path.rfind('/', end - 1))
            if (const Ref<Object> root = Template::Find(path.substr(1, end - 1)))
                return root->FindChild(path.substr(end));
        return nullptr;
    }
    if (!m_FileRoot)
        return World::FindObject(path, Search::IncludeInactive);
    return (path.starts_with('.') ? m_Holder : m_FileRoot)->FindChild(path);
}

void ContentReading::OnUnknownKey(const Json& member, const TypeInfo& type) {
    Log::Error("{}: {} has no field \"{}\"", member.Source(), type.Name(), member.Key());
}

void ContentReading::OnError(const JsonError& error) {
    Log::Error(error.what());
}

} // namespace engine
