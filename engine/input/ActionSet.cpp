/*
 * Builds the live maps, actions and bindings of a set, and passes enabling, disabling and lookups
 * on to its maps. Both asset constructors end in the default one, so a set is registered with
 * `Input` before it has any maps. Within a map, the actions are added before the bindings, which
 * look them up.
 */
#include "engine/input/ActionSet.h"

#include "engine/input/ActionSetAsset.h"
#include "engine/input/Input.h"
#include "engine/scene/Assets.h"

#include <stdexcept>

namespace engine {
namespace {

// A part joins the latest binding of its own action, even when bindings of other actions stand
// between them in the asset. A part whose action has no binding yet throws.
void Bind(InputAction& action, const BindingDefinition& binding) {
    std::vector<Binding>& bindings = action.Bindings();
    if (binding.isComposite)
        bindings.push_back(Binding::Composite(binding.path, binding.processors));
    else if (!binding.isPartOfComposite)
        bindings.push_back(Binding::ToControl(binding.path, binding.processors));
    else if (!bindings.empty())
        bindings.back().AddPart(binding.name, binding.path, binding.processors);
    else
        throw std::invalid_argument("The part \"" + binding.path + "\" follows no composite");
}

const ActionSetAsset& LoadAsset(std::string_view name) {
    if (const Ref<ActionSetAsset> asset = Assets::Load<ActionSetAsset>(name))
        return *asset;
    throw std::invalid_argument("There is no action set \"" + std::string(name) + "\"");
}

} // namespace

ActionSet::ActionSet(std::string_view assetName) : ActionSet(LoadAsset(assetName)) {}

ActionSet::ActionSet() {
    Input::Register(*this);
}

ActionSet::ActionSet(const ActionSetAsset& asset) : ActionSet() {
    for (const MapDefinition& definition : asset.maps) {
        ActionMap& map = AddMap(definition.name);
        for (const ActionDefinition& action : definition.actions)
            map.Add(action.name, action.type, action.id, action.processors, action.interactions);
        for (const BindingDefinition& binding : definition.bindings)
            Bind(map.Get(binding.action), binding);
    }
}

ActionMap& ActionSet::AddMap(std::string name) {
    return *m_Maps.emplace_back(std::make_unique<ActionMap>(*this, std::move(name)));
}

ActionMap& ActionSet::Map(std::string_view name) const {
    for (const auto& map : m_Maps)
        if (map->Name() == name)
            return *map;
    throw std::invalid_argument("There is no action map \"" + std::string(name) + "\"");
}

// "Player/Jump" is cut at the first slash: only maps named "Player" are asked, and only for
// "Jump". Without a slash the whole text goes to the maps in order.
InputAction* ActionSet::FindAction(std::string_view nameOrId) const {
    const size_t slash = nameOrId.find('/');
    const bool namesMap = slash != std::string_view::npos;
    for (const auto& map : m_Maps) {
        if (namesMap && map->Name() != nameOrId.substr(0, slash))
            continue;
        if (InputAction* action = map->Find(namesMap ? nameOrId.substr(slash + 1) : nameOrId))
            return action;
    }
    return nullptr;
}

void ActionSet::Enable() {
    for (const auto& map : m_Maps)
        map->Enable();
}

void ActionSet::Disable() {
    for (const auto& map : m_Maps)
        map->Disable();
}

void ActionSet::Dispose() {
    // Set first, so that whatever runs during `Disable` already sees a disposed set.
    m_Disposed = true;
    Disable();
}

// An empty restriction means no devices, unlike a missing one. The result is a view of a live
// list, so don't keep it across a change of devices.
DeviceList ActionSet::Devices() const {
    return m_Devices ? DeviceList(*m_Devices) : Input::Devices();
}

} // namespace engine
