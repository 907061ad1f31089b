/*
 * Scales the sight line from camera to parent until it is as deep along the camera's forward axis
 * as the listener, or else takes the listener's own position.
 */
#include "game/audio/emitters/AudioSourcePositioner.h"

#include "engine/render/camera/Camera.h"
#include "game/audio/space/MainAudioListener.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(AudioSourcePositioner) {
    BASE(Component);
    FIELD(FixedToCenter);
}

void AudioSourcePositioner::OnFrame() {
    const Ref<MainAudioListener> listener = MainAudioListener::ActiveInstance();
    const Ref<CameraZoom> zoom = CameraZoom::ActiveInstance();
    if (!listener || !zoom || !zoom->mainCamera)
        return;
    const Vec3 ears = listener->GetObject().Position();
    if (FixedToCenter || !GetObject().Parent()) {
        GetObject().SetPosition(ears);
        return;
    }
    const Object& camera = zoom->mainCamera->GetObject();
    const Vec3 sight = GetObject().Parent()->Position() - camera.Position();
    // With the listener 10 deep and the parent 40, sight shrinks to a quarter. At depth 0 there is
    // nothing to divide by, so the object isn't moved.
    if (const float depth = Dot(sight, camera.Forward()); depth != 0)
        GetObject().SetPosition(camera.Position() + sight * (Dot(ears - camera.Position(), camera.Forward()) / depth));
}

} // namespace game
