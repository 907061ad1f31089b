// What callers tell the pop-up service.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Sprite;
}

namespace game {

enum class PopupType { Auto, Confirm, Choice, Callback, List, Exchange };
DESCRIBE_ENUM(PopupType, Auto, Confirm, Choice, Callback, List, Exchange)

// Each has a window of its own.
enum class PopupLayout { Default, FastTravelMenu, FastTravelList, Exchange };
DESCRIBE_ENUM(PopupLayout, Default, FastTravelMenu, FastTravelList, Exchange)

// The pad's face button that picks an option; on the keyboard Enter, Escape, Tab and X.
enum class PopupButtonSlot { A, B, Y, X };
DESCRIBE_ENUM(PopupButtonSlot, A, B, Y, X)

struct PopupChoice {
    std::string LabelId;
    PopupButtonSlot Slot = PopupButtonSlot::A;
};

struct PopupListEntry {
    std::string Label; // shown as it is
    bool Enabled = true;
    std::string MapPoiId; // of the row's pin on the map; may be empty
};

// Left of the message.
struct PopupPicture {
    Ref<Sprite> Image;
    float Scale = 1;
    std::optional<Color> Tint;
};

struct PopupLabels {
    static constexpr const char* LoadCheckpoint = "KILL_POPUP_LOAD_CHECKPOINT";
    static constexpr const char* RestartMission = "KILL_POPUP_RESTART_MISSION";
    static constexpr const char* AbortMission = "MENU_POPUP_ABORT";
    static constexpr const char* Back = "MENU_POPUP_BACK";
    static constexpr const char* SkillRequired = "MENU_POPUP_SKILL_REQUIRED";
    static constexpr const char* Exchange = "UIACTION_EXCHANGE";
    static constexpr const char* ExchangeSwitch = "EXCHANGE_SWITCH";
};

} // namespace game
