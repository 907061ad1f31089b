/*
 * Holds the camera values for a category of parts and picks the class that reacts to it being
 * looked at. For gives the engine its own class and other categories the base, whose snaps do
 * nothing. The values stay zero until Init copies them from the configuration.
 */
#include "game/screens/garage/stage/BaseGarageViewSetup.h"

#include "engine/animation/Animator.h"
#include "game/screens/garage/GarageManager.h"
#include "game/screens/garage/stage/GarageViewConfiguration.h"

namespace game {

std::unique_ptr<BaseGarageViewSetup> BaseGarageViewSetup::For(CarPartType category) {
    return category == CarPartType::Engine ? std::make_unique<EngineGarageViewSetup>()
                                           : std::make_unique<BaseGarageViewSetup>();
}

void BaseGarageViewSetup::Init(const GarageViewConfiguration& config) {
    CameraDistance = config.CameraDistance;
    CameraRotation = config.CameraRotation;
    LookAroundStrength = config.LookAroundStrength;
    CameraOffset = config.CameraOffset;
    FOV = config.FOV;
    ClippingNear = config.CameraClippingNear;
}

void EngineGarageViewSetup::SetHoodOpened(bool isOpened) {
    // There may be no body animator, and then the bonnet is simply left alone.
    if (const Ref<Animator> body = GarageManager::Instance()->CarBodyAnimator())
        body->SetBool("IsHoodOpened", isOpened);
}

} // namespace game
