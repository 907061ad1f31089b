// One place in the grid of finds: its picture, or a blank while it hasn't been found.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace engine {
class Image;
}

namespace game {

class CollectibleConfig;
class UIJournal_Extended_CollectiblesView;

class UIJournal_CollectibleItem final : public Component {
    DESCRIBED(UIJournal_CollectibleItem)

    void Init(Ref<UIJournal_Extended_CollectiblesView> owner, const CollectibleConfig& config);
    void SetSelected(bool isSelected);
    void SelectAction(); // for its button

    WiredEvent<> InitedFound;

private:
    Ref<Object> m_EmptyIcon;
    Ref<Object> m_FoundLook; // holds the picture
    Ref<Image> m_Icon;
    Ref<Object> m_SelectedImage;

    Ref<UIJournal_Extended_CollectiblesView> m_Owner;
};

} // namespace game
