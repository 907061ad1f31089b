// One slot of the journal's cargo grid: a package's picture, how much is left of it, its size and its marks.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Image;
class Text;
} // namespace engine

namespace game {

class PackageInfo;
struct PackageData;

enum class UIJournal_CargoViewTriggerType { MyCargo, CurrentMission, CompletedMission, Commission, MissionSummary };

class UIJournal_CargoElement final : public Component {
    DESCRIBED(UIJournal_CargoElement)

    // What a slot shows. Without a kind it is empty.
    struct Package {
        bool ValidationForHpBar() const;
        bool GetDeliveredContentVisible() const;
        bool GetDelayedCargoIconVisible() const;
        bool GetCargoImageMaskEnabled() const;
        bool IsDropped() const;

        UIJournal_CargoViewTriggerType viewType = UIJournal_CargoViewTriggerType::MyCargo;
        Ref<PackageInfo> kind;
        int health = 0;
        const PackageData* data = nullptr;
        bool isVirtual = false; // the running mission's, but in no record
        bool isNotIncludedInInitialCargo = false;
        bool alreadyPicked = false;
        bool alreadyDelivered = false;
        bool forceDelayed = false;
    };

    void Init(const Package& package);
    void SetVisible(bool isVisible) { GetObject().SetActive(isVisible); }

private:
    Ref<Object> m_EmptySlot;
    Ref<Object> m_FilledSlot; // holds all that follows
    Ref<Image> m_CargoImage;
    Ref<Object> m_CargoImageMask; // pales a package that is not at hand
    Ref<Object> m_CargoHealthFull;
    Ref<Image> m_CargoHealthFill;
    Ref<Image> m_CargoHealthStripes; // over the fill, in its full colour, so that they show only on the low one
    Color m_FullHPColor{0, 1, 0, 1}, m_LowHPColor{1, 0, 0, 1};
    float m_FullHpColorBorder = 0.75f;
    Ref<Object> m_IsDeliveredContent, m_FragileIcon, m_OrientationIcon, m_SourceIcon, m_IsDroppedIcon,
        m_DelayedCargoIcon;
    Ref<Text> m_CounterText;
};

} // namespace game
