// The ears of a valley: beside the truck on the camera's side, sliding along it as the camera swings round.
// Its parent follows the truck without turning.
#pragma once

#include "game/Game.h"

namespace game {

class CameraZoom;

class MainAudioListener : public Component {
    DESCRIBED(MainAudioListener)

    static Ref<MainAudioListener> ActiveInstance() { return s_ActiveInstance; }

    int ExecutionOrder() const override { return -20; } // emitters and reverb zones go by this frame's place
    void OnCreate() override;

    Ref<CameraZoom> camera;
    float forwardsPosition = 5.6f, backwardsPosition = 0.7f; // m ahead of the parent
    float distanceFromCar = 37;                              // m to its side

    float interpolation = 0; // 0 while the camera looks forward, 1 backward

private:
    void OnLateFrame() override;
    void Place();

    static inline Ref<MainAudioListener> s_ActiveInstance;
};

} // namespace game
