// The packing screen's window onto the stage: it shows the camera's picture, leads pointers to the bed, and lets
// packages be heard where they are seen.
#pragma once

#include "game/foundation/kinds/AudioClipsWithVolume.h"

namespace engine {
class Camera;
class RenderTexture;
class SoundSource;
} // namespace engine

namespace game {

class CargoSpaceSettings;

class StageView final : public Component {
    DESCRIBED(StageView)

    StageView();
    ~StageView() override;

    void Show(Ref<Camera> camera, const CargoSpaceSettings& bed);

    // Whether the pixel shows the stage, and nothing that lies over it.
    bool IsBare(Vec2 pixel) const;
    std::optional<Vec3> PointOnBedFloor(Vec2 pixel) const; // on its plane, however far beside it

    void PlayAudioCargoManipulation(const AudioClipsWithVolume& sound, float volume, const Vec3& place) const;

private:
    void OnFrame() override { FitPicture(); }
    void FitPicture();
    void ApplyPackingCameraPlacement(const CargoSpaceSettings& bed);

    Ref<SoundSource> m_PackingViewDummyCargo;

    Ref<Camera> m_PackingCamera;
    std::unique_ptr<RenderTexture> m_Picture;
    float m_FieldOfView = 0; // degrees over the canvas's reference height
    std::optional<Vec3> m_DefaultPackingCameraLocalPosition;
    Quat m_DefaultPackingCameraLocalRotation{1, 0, 0, 0};
};

} // namespace game
