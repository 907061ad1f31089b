/*
 * Fills one slot of the cargo grid from a Package, a plain description of what to show. Init picks
 * the empty or the filled look and then sets the parts of the filled one. Which marks appear is
 * settled by the Package's own methods, which weigh its flags against the view it is shown in, so
 * the same package can look different from one view to another.
 */
#include "game/screens/journal/cargo/UIJournal_CargoElement.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackageInfo.h"

namespace game {

DESCRIBE(UIJournal_CargoElement) {
    BASE(Component);
    FIELD(m_EmptySlot);
    FIELD(m_FilledSlot);
    FIELD(m_CargoImage);
    FIELD(m_CargoImageMask);
    FIELD(m_CargoHealthFull);
    FIELD(m_CargoHealthFill);
    FIELD(m_CargoHealthStripes);
    FIELD(m_FullHPColor);
    FIELD(m_LowHPColor);
    FIELD(m_FullHpColorBorder);
    FIELD(m_IsDeliveredContent);
    FIELD(m_FragileIcon);
    FIELD(m_OrientationIcon);
    FIELD(m_SourceIcon);
    FIELD(m_IsDroppedIcon);
    FIELD(m_DelayedCargoIcon);
    FIELD(m_CounterText);
}

using enum UIJournal_CargoViewTriggerType;

bool UIJournal_CargoElement::Package::ValidationForHpBar() const {
    // In MyCargo a package from outside the initial cargo has no bar until it is picked up; the
    // other views hide the bar while the delayed mark shows.
    if (viewType == MyCargo)
        return !isVirtual && (alreadyPicked || !isNotIncludedInInitialCargo);
    return !isVirtual && !GetDelayedCargoIconVisible();
}

bool UIJournal_CargoElement::Package::GetDeliveredContentVisible() const {
    // Dropped wins over delivered, so a slot never carries both marks.
    return (viewType == CurrentMission || viewType == MissionSummary) && alreadyDelivered && !IsDropped();
}

bool UIJournal_CargoElement::Package::GetDelayedCargoIconVisible() const {
    const bool comesLater = isNotIncludedInInitialCargo || forceDelayed;
    // Being picked up ends the delay in CurrentMission, but makes no difference in Commission.
    return comesLater && (viewType == Commission || (viewType == CurrentMission && !alreadyPicked));
}

bool UIJournal_CargoElement::Package::GetCargoImageMaskEnabled() const {
    return GetDelayedCargoIconVisible() || (viewType == CurrentMission && alreadyDelivered);
}

bool UIJournal_CargoElement::Package::IsDropped() const {
    return data && GeneralCargoController::ContainsDroppedPackages(*data);
}

void UIJournal_CargoElement::Init(const Package& package) {
    SetVisible(true);
    m_EmptySlot->SetActive(!package.kind);
    m_FilledSlot->SetActive(bool(package.kind));
    if (!package.kind)
        return;

    const PackageInfo& kind = *package.kind;
    m_CargoImage->sprite = kind.PackageImage;
    m_CargoImageMask->SetActive(package.GetCargoImageMaskEnabled());
    m_CounterText->text = Format("{}x{}x{}", kind.Size().x, kind.Size().y, kind.Size().z);

    // Both are cast, as an integer division would give 0 for any damaged package. With 30 of 40
    // left the share is 0.75, which still gets the full colour at the default border.
    const float share = float(package.health) / float(kind.MaxHP);
    m_CargoHealthFull->SetActive(package.ValidationForHpBar());
    m_CargoHealthFill->fillAmount = m_CargoHealthStripes->fillAmount = share;
    m_CargoHealthFill->color = share >= m_FullHpColorBorder ? m_FullHPColor : m_LowHPColor;

    m_IsDeliveredContent->SetActive(package.GetDeliveredContentVisible());
    m_FragileIcon->SetActive(kind.IsFragile);
    m_OrientationIcon->SetActive(kind.AlwaysPlacedUpright);
    m_SourceIcon->SetActive(package.data && package.data->IsScrapSource());
    m_IsDroppedIcon->SetActive(package.IsDropped());
    m_DelayedCargoIcon->SetActive(package.GetDelayedCargoIconVisible());
}

} // namespace game
