// A talk that a point of interest offers outside any mission.
#pragma once

#include "game/progression/content/CollectibleConfig.h"
#include "game/progression/content/SceneConfig.h"

namespace game {

class DialogConfig final : public ConditionalConfig {
    DESCRIBED(DialogConfig)
    enum class DialogExtras { None = 0, ActivateAutomatically = 1, HideIcon = 2, ZiderIsWaiting = 4 }; // flags

    const std::string& DialogTextId() const { return TextIdOverride.empty() ? DialogId : TextIdOverride; }
    bool Has(DialogExtras flag) const { return (int(ExtraSettings) & int(flag)) != 0; }

    std::string DialogId;
    std::string TextIdOverride;
    POIReference POI;
    ConditionalHandlerPair Conditions;
    DialogExtras ExtraSettings = DialogExtras::None;
    std::string EventPopupKey; // shown when the talk is over
    std::vector<std::string> CarPartsToUnlock;
    std::vector<Ref<CollectibleConfig>> CollectiblesToGive;
};
DESCRIBE_ENUM(DialogConfig::DialogExtras, None, ActivateAutomatically, HideIcon, ZiderIsWaiting)

} // namespace game
