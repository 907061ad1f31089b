// A platform's service that shows the game's keys in an overlay of its own and lets the player move them. The game
// gives it a map of its actions, and tells it which context is live.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class InputMapping {
public:
    struct Identifier {
        std::string version;
        int64_t id = 0;
    };
    enum class MouseAction { LeftClick, RightDrag };
    struct Controls {
        std::vector<int> keycodes;
        std::vector<MouseAction> mouseActions;
    };
    struct Action {
        std::string label;
        Controls controls;
        Identifier identifier;
        bool isRemappable = false;
    };
    struct Group {
        std::string label;
        std::vector<Action> actions;
        Identifier identifier;
        bool isRemappable = false;
    };
    struct Context {
        std::string label;
        Identifier identifier;
        std::vector<Group> groups;
    };
    struct Map {
        std::vector<Group> groups;
        bool adjustsMouseSensitivity = false, invertsMouse = false;
        Identifier identifier;
        bool isRemappable = false;
        std::vector<Controls> reserved;
    };

    // Null unless the run has been given one.
    static InputMapping* Get() { return s_Installed.get(); }
    static void Install(std::unique_ptr<InputMapping> service) { s_Installed = std::move(service); }

    // All may throw.
    virtual ~InputMapping() = default;
    virtual std::string Name() const = 0;
    virtual void RegisterRemappingListener(std::function<void(const Map&)> onMapChanged) = 0;
    virtual void SetInputMappingProvider(std::function<const Map&()> provideMap) = 0;
    virtual void SetInputContext(const Context& context) = 0;

private:
    static inline std::unique_ptr<InputMapping> s_Installed;
};

} // namespace engine
