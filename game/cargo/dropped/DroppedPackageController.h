// Added to a package that lies in the world. One that has fallen off tumbles for a while and is then frozen into a
// trigger; its prompt takes it back when the truck stands by it.
#pragma once

#include "game/cargo/PackageData.h"
#include "game/cargo/dropped/PickupPrompt.h"

namespace game {

class PackageIdentifier;
class PackageInfo;

class DroppedPackageController final : public Component {
    DESCRIBED(DroppedPackageController)

    void Init(Ref<game::PackageIdentifier> package) { m_PackageIdentifier = package; }
    void InitAsRecorded(Ref<game::PackageIdentifier> package); // frozen, and in the record and the list already
    void RegisterNow();                                        // once
    void BeginFreezing() { m_FreezingTime = 0; }
    bool IsFreezing() const { return m_FreezingTime.has_value(); }
    bool IsFreezingDue() const { return m_FreezingTime >= k_FreezeTimeDelay; }
    void Freeze();
    void FindItsPlace(); // once it's frozen
    void SkipPickupDelay() { m_SkipPickupDelay = true; }

    Ref<game::PackageIdentifier> PackageIdentifier() const { return m_PackageIdentifier; }
    std::string PackageId() const { return ToData().PackageId; }
    std::string PackageSourceMission() const { return ToData().PackageSource; }
    int PackageSourceId() const { return ToData().PackageCounterId; }
    int CurrentHealth() const;
    PackageData ToData() const; // the identity and nothing else
    PackageData ToDataWithHealth() const;
    bool Compare(const IPackageDataId& other) const;

    bool IsFrozen() const { return m_IsFrozen; }
    bool ReadyToPickup() const { return m_SkipPickupDelay || m_TimeOutOfTheCar >= k_TimeToAllowPickup; }
    bool IsPickable() const;
    bool CanReturnToTrunk() const;

    void ValidateCollisionWithCar(bool isCollidingWithCar);
    void PickUp();
    void RecordPose() const;

    void OnFirstFrame() override;

private:
    static constexpr float k_TimeToAllowPickup = 3; // real seconds
    static constexpr float k_FreezeTimeDelay = 3;   // game seconds

    void OnFrame() override;
    void OnPopupInteraction();

    Ref<game::PackageIdentifier> m_PackageIdentifier;
    PickupPrompt m_Prompt;
    float m_TimeOutOfTheCar = 0;
    std::optional<float> m_FreezingTime; // while the countdown runs
    bool m_SkipPickupDelay = false, m_AlreadyPickedUp = false, m_IsRegistered = false, m_IsFrozen = false;
};

} // namespace game
