#include "game/audio/emitters/Audibility.h"

#include "engine/render/camera/Camera.h"
#include "game/audio/AudioManager.h"
#include "game/audio/Listening.h"
#include "game/audio/space/MainAudioListener.h"
#include "game/truck/camera/CameraZoom.h"

namespace game::Audibility {

bool IsInView(const Vec3& position) {
    const Ref<CameraZoom> zoom = CameraZoom::ActiveInstance();
    if (!zoom || !zoom->mainCamera)
        return true;
    const Vec3 seen = zoom->mainCamera->WorldToViewport(position);
    return seen.z > 0 && seen.x >= 0 && seen.x <= 1;
}

float OfPlace(const Vec3& position, bool isInView) {
    constexpr float k_FullFrom = 0.7f; // of the way from the listener to the truck
    const Ref<MainAudioListener> listener = MainAudioListener::ActiveInstance();
    if (!listener)
        return 1;
    const Vec3 ears = listener->GetObject().Position(), toTruck = TruckPosition() - ears;
    const float side = listener->distanceFromCar;
    const float lateral = isInView ? 1 : AudioManager::scale(0, side, 0, 1, Clamp(ears.x - position.x, side / 3, side));
    const float depth = Dot(position - ears, toTruck) / std::max(LengthSquared(toTruck), 1e-6f);
    return lateral * AudioManager::scale(0, k_FullFrom, 0, 1, depth);
}

float OfAngle(const Object& emitter, float playbackAngle, float transitionSoftness) {
    const float edge = (360 - playbackAngle) / 2;
    return AudioManager::scale(edge, Clamp(edge + transitionSoftness / 2, 0, 180), 0, 1, AngleToTruck(emitter));
}

} // namespace game::Audibility
