// A pile of scrap. Taken, it becomes one package in the packing view, and is gone for good once that is accepted.
#pragma once

#include "game/cargo/dropped/PickupPrompt.h"
#include "game/foundation/saving/PotentialStoredId.h"

namespace game {

class ScrapSpawner final : public PotentialStoredId {
    DESCRIBED(ScrapSpawner)

    static bool IsScrapMachineUnlocked();

    void ValidateCollisionWithCar(bool isCollidingWithCar);
    bool IsRevealed() const { return m_AlreadyRevealed; }
    void SpawnScrap();

    void Validate(Validation& validation) override;
    void OnFirstFrame() override;

private:
    void OnFrame() override;
    void SleepIfUnnoticed();

    void OnPopupInteraction();
    void OnScrapMachineLockedChoiceSelected(int choice);
    void OnPackingClosed();
    void OnPackingCancelled();

    std::string m_ScrapId;
    float m_MaxAllowedVehicleVelocityToPickupPackage = 4.5f; // m/s
    bool m_RequireDetectorToReveal = false;

    PickupPrompt m_Prompt;
    bool m_AlreadyRevealed = false;
};

} // namespace game
