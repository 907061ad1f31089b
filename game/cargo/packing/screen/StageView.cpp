/*
 * Renders the packing camera into a texture, shows that as this object's image and converts
 * between its pixels and the stage. Show places the camera for the bed and then fits the field of
 * view and texture to the rectangle. PointOnBedFloor relies on that fitted field of view to send a
 * ray through a pixel. Sounds take the opposite route, from the stage to the listener's
 * surroundings.
 */
#include "game/cargo/packing/screen/StageView.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/core/Random.h"
#include "engine/render/Quality.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/camera/Camera.h"
#include "engine/sound/SoundSource.h"
#include "game/audio/space/MainAudioListener.h"
#include "game/cargo/CargoController.h"
#include "game/truck/parts/CargoSpaceSettings.h"

namespace game {

DESCRIBE(StageView) {
    BASE(Component);
    FIELD(m_PackingViewDummyCargo);
}

namespace {

float HalfHeightAtOneMetre(float fieldOfView) {
    // Takes the full vertical angle in degrees: 60 gives tan 30, about 0.58.
    return std::tan(fieldOfView / 2 * k_DegreesToRadians);
}

} // namespace

// Creating and destroying the picture needs the complete RenderTexture type, which is included
// here.
StageView::StageView() : m_Picture(std::make_unique<RenderTexture>()) {}

StageView::~StageView() = default;

void StageView::Show(Ref<Camera> camera, const CargoSpaceSettings& bed) {
    m_PackingCamera = camera;
    // The bed's own angle is kept apart from the camera's, so fitting again starts from it and
    // doesn't widen an already widened angle.
    m_FieldOfView = bed.PackingCameraFOV;
    if (camera)
        ApplyPackingCameraPlacement(bed);
    FitPicture();
}

// On a taller screen the plates keep their size, so the truck must too.
void StageView::FitPicture() {
    if (!m_PackingCamera)
        return;
    const Vec2 area = Get<Rectangle>()->Size();
    const float tallness = area.y / Canvas::k_ReferenceSize.y;
    // The tangent is scaled, not the angle, because picture height grows with the tangent. At 60
    // degrees, an area 1.2 times the reference height gets about 69.4.
    m_PackingCamera->fieldOfView = 2 * std::atan(HalfHeightAtOneMetre(m_FieldOfView) * tallness) * k_RadiansToDegrees;

    // The texture has one pixel for each screen pixel, and at least 1 by 1 when the rectangle has
    // no size yet.
    const Vec2i size = glm::max(Vec2i(glm::round(area * Canvas::PixelsPerUnit())), 1);
    m_Picture->Reshape({size.x, size.y, Quality::Settings().antiAliasing});
    m_PackingCamera->target = m_Picture.get();
    Get<Image>()->texture = m_Picture.get();
}

// A bed may move the camera up and back; it goes on looking at the same point.
void StageView::ApplyPackingCameraPlacement(const CargoSpaceSettings& bed) {
    Object& camera = m_PackingCamera->GetObject();
    // Taken once, before the first move. Later beds start from this pose and not from wherever the
    // previous bed put the camera.
    if (!m_DefaultPackingCameraLocalPosition) {
        m_DefaultPackingCameraLocalPosition = camera.LocalPosition();
        m_DefaultPackingCameraLocalRotation = camera.LocalRotation();
    }
    const Vec3 home = *m_DefaultPackingCameraLocalPosition, forward = m_DefaultPackingCameraLocalRotation * k_Forward;
    if (!bed.OverridePackingCameraPlacement)
        return camera.SetLocalPose(home, m_DefaultPackingCameraLocalRotation);

    // The point on the line of sight nearest to the parent's origin, kept at least a centimetre
    // ahead. A home of (0, 3, -4) looking along (0, -0.6, 0.8) gives 5 metres and the origin
    // itself.
    const Vec3 aim = home + forward * std::max(-Dot(home, forward), 0.01f);
    const Vec3 away = ProjectOnPlane(home - aim, k_Up);
    // The distance is measured horizontally from the aim, on the side where the camera stood. A
    // camera straight above has no such side, so it goes behind.
    Vec3 eye = aim + (LengthSquared(away) > 0.0001f ? Normalized(away) : -k_Forward) * bed.PackingCameraDistance;
    // The height is counted from the parent's origin, not from the aim.
    eye.y = bed.PackingCameraHeight;
    // With eye and aim together there is no direction to look in, so the camera stays as it is.
    if (Distance(eye, aim) >= 0.01f)
        camera.SetLocalPose(eye, LookRotation(aim - eye));
}

bool StageView::IsBare(Vec2 pixel) const {
    // A button or plate lying over the picture is found instead of it and makes this false.
    return Canvas::GraphicAt(pixel) == Get<Image>();
}

std::optional<Vec3> StageView::PointOnBedFloor(Vec2 pixel) const {
    const Rectangle& area = *Get<Rectangle>();
    const std::optional<Vec2> local = area.ScreenToLocal(pixel);
    if (!local || !m_PackingCamera)
        return std::nullopt;
    const Object& camera = m_PackingCamera->GetObject();
    // Both axes are divided by half the height, because the field of view is vertical. In a
    // picture 900 high, 450 to the right of the centre gives x = 1.
    const Vec2 offCentre = (*local - area.LocalRect().Center()) / (area.Size().y / 2);
    const Vec3 ray = camera.DirectionToWorld({offCentre * HalfHeightAtOneMetre(m_PackingCamera->fieldOfView), 1});
    const float drop = CargoController::PackingCargo()->GetObject().Position().y - camera.Position().y;
    // The ray is level or leads away from the floor's plane. This also keeps a zero out of the
    // division below.
    if (drop * ray.y <= 0)
        return std::nullopt;
    // The ray needn't have unit length: with the floor 5 below and ray.y at -0.5, it is stretched
    // by 10. The point may lie outside the bed.
    return camera.Position() + ray * (drop / ray.y);
}

// The ears stay in the valley: the sound is put before them as the package stands before the camera.
void StageView::PlayAudioCargoManipulation(const AudioClipsWithVolume& sound, float volume, const Vec3& place) const {
    if (sound.Clips.empty())
        return;
    if (!m_PackingCamera)
        Log::Info("no UI camera reference");
    // A package 2 metres in front of the camera sounds 2 metres in front of the listener. Without
    // a camera the sound sits at the ears; without a listener the source stays where it was.
    if (const Ref<MainAudioListener> ears = MainAudioListener::ActiveInstance())
        m_PackingViewDummyCargo->GetObject().SetPosition(ears->GetObject().PointToWorld(
            m_PackingCamera ? m_PackingCamera->GetObject().PointToLocal(place) : Vec3(0)));
    m_PackingViewDummyCargo->PlayOnce(sound.Clips[size_t(Random::Range(0, int(sound.Clips.size())))], volume);
}

} // namespace game
