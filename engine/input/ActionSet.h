// Action maps that are at work: built from an asset or in code, and fed by `Input` for as long as they live.
#pragma once

#include "engine/input/ActionMap.h"

namespace engine {

class ActionSetAsset;

// A handler of one of its actions may dispose of the set, but not delete it.
class ActionSet : public Entity {
public:
    ActionSet();
    // Everything starts disabled. Both throw for an asset that is missing or names what does not exist.
    explicit ActionSet(const ActionSetAsset& asset);
    explicit ActionSet(std::string_view assetName);

    ActionMap& AddMap(std::string name);
    std::span<const std::unique_ptr<ActionMap>> Maps() const { return m_Maps; }
    // Throws when there is no such map.
    ActionMap& Map(std::string_view name) const;
    // By "Action", "Map/Action" or id; the first that fits, or null.
    InputAction* FindAction(std::string_view nameOrId) const;

    void Enable();
    void Disable();

    // Disables it for good. Its actions stay readable, so that latecomers can still unsubscribe.
    void Dispose();
    bool IsDisposed() const { return m_Disposed; }

    // Hears only the given devices from now on; without a list, all again.
    void RestrictTo(std::optional<std::vector<Ref<InputDevice>>> devices) { m_Devices = std::move(devices); }
    DeviceList Devices() const;

private:
    std::vector<std::unique_ptr<ActionMap>> m_Maps;
    std::optional<std::vector<Ref<InputDevice>>> m_Devices;
    bool m_Disposed = false;
};

} // namespace engine
