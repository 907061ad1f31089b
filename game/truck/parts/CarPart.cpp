/*
 * Derives ownership from the part's setting and two saved flags. The setters change a flag and
 * then refresh the stored m_CarPartStatus, while GetCarPartStatus computes the answer anew.
 */
#include "game/truck/parts/CarPart.h"

namespace game {

DESCRIBE(CarPart) {
    STATE(m_CarPartStatus);
    FIELD(m_BaseCarSettings);
    FIELD(m_SkillSettings);
    FIELD(m_CargoSpaceSettings);
    FIELD(m_BodyColorSettings);
}

// The first filled field in this order wins.
Ref<ScriptableCarObject> CarPart::Setting() const {
    if (m_BaseCarSettings)
        return m_BaseCarSettings;
    if (m_SkillSettings)
        return m_SkillSettings;
    if (m_CargoSpaceSettings)
        return m_CargoSpaceSettings;
    return m_BodyColorSettings;
}

bool CarPart::IsUnlocked() const {
    return Setting() && (IsBought() || m_IsUnlockedNS || Setting()->IsUnlockedByDefault());
}

void CarPart::SetUnlocked(bool isUnlocked) {
    m_IsUnlockedNS = isUnlocked;
    m_CarPartStatus = GetCarPartStatus();
}

bool CarPart::IsBought() const {
    return Setting() && (IsStartingPart() || m_IsBoughtNS || IsGift());
}

// Category is None without a setting, so the test for Skills also guards the access to IsFree.
bool CarPart::IsGift() const {
    return m_IsUnlockedNS && Category() == CarPartType::Skills && Setting()->IsFree();
}

void CarPart::SetBought(bool isBought) {
    m_IsBoughtNS = isBought;
    m_CarPartStatus = GetCarPartStatus();
}

CarPartStatus CarPart::GetCarPartStatus() const {
    // Ownership is tested first: unlocking a free skill makes it Ready at once, without passing
    // through Available.
    if (IsBought())
        return CarPartStatus::Ready;
    return IsUnlocked() ? CarPartStatus::Available : CarPartStatus::Locked;
}

} // namespace game
