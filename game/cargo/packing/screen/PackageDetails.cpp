/*
 * Fills the details box from a package's kind and its present health. Nothing is remembered
 * between calls, so Show has to be called again when the selection or the health changes.
 */
#include "game/cargo/packing/screen/PackageDetails.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/cargo/PackageInfo.h"
#include "game/localisation/TranslatedText.h"

namespace game {

DESCRIBE(PackageDetails) {
    BASE(Component);
    FIELD(m_PackageHPFillImage);
    FIELD(m_PackageImage);
    FIELD(m_IconIsFragile);
    FIELD(m_IconIsOrientationLocked);
    FIELD(m_PackageNameText);
    FIELD(m_PackageHPText);
    FIELD(m_PackageWeightText);
    FIELD(m_PackageVolumeText);
}

void PackageDetails::Show(const PackageInfo& kind, int health) const {
    // The bar shows health as a share of the kind's maximum: 30 of 120 fills a quarter.
    m_PackageHPFillImage->fillAmount = InverseLerp(0, float(kind.MaxHP), float(health));
    // The picture is optional in a layout; the other parts are used without a check and must be
    // assigned.
    if (m_PackageImage)
        m_PackageImage->sprite = kind.PackageImage;
    m_IconIsFragile->SetActive(kind.IsFragile);
    m_IconIsOrientationLocked->SetActive(kind.AlwaysPlacedUpright);
    // The name is handed over as a key, not as finished text.
    m_PackageNameText->UpdateKeys(kind.NameKey);
    m_PackageHPText->text = Format("{}/{}", health, kind.MaxHP);
    m_PackageWeightText->text = Format("{}kg", kind.Weight);
    m_PackageVolumeText->text = Format("{}", kind.TotalSlots());
}

} // namespace game
