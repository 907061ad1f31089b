/*
 * Fits shared objects to one scene. While the component lives, it sets the shadow distance by
 * quality level, follows changes of that level and puts the old distance back at the end.
 * Separately, SaveToScene writes the stored water levels, positions and preset into the scene's
 * objects. Both sides reach those objects through ObjectReferences, which searches the children
 * until it finds them and then keeps the result.
 */
#include "game/rendering/presets/CommonObjectsController.h"

#include "engine/render/Quality.h"
#include "engine/render/camera/Camera.h"
#include "engine/scene/PositionConstraint.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/saving/PotentialStoredId.h"
#include "game/rendering/presets/ScenePresetSettings.h"
#include "game/session/CommonObjectReferences.h"
#include "game/truck/PlayerCar.h"
#include "game/water/WaterCameraController.h"

namespace game {

namespace {

bool Differ(const Vec3& a, const Vec3& b) {
    // The limit is a squared length: points less than 0.00001 apart count as equal.
    return LengthSquared(a - b) >= 1e-10f;
}

} // namespace

DESCRIBE(CommonObjectsController) {
    BASE(Component);
    FIELD(ScenePreset);
    FIELD(InitialCarPosition);
    FIELD(InitialCarRotation);
    FIELD(ReflectionCameraDepths);
    FIELD(BackgroundDeformationControlDepths);
    FIELD(LQShadowDistance);
    FIELD(HQShadowDistance);
    FIELD(OverrideCameraNearClip);
    FIELD(CameraNearClip);
    FIELD(StoredIds);
    OPERATION(SaveToScene);
    OPERATION(SetPositionFromConfig);
    OPERATION(SetNewCarPositionFromEditor);
}

void CommonObjectsController::OnCreate() {
    // This must be read before ApplyShadowDistance overwrites it, because OnDestroy restores it.
    m_DefaultShadowDistance = Quality::Settings().shadowDistance;
    ApplyShadowDistance();
    ApplyCameraNearClip();
    GeneralMediator::QualityLevelChanged.Subscribe(this, &CommonObjectsController::OnQualityLevelChanged);
    if (ScenePreset)
        ScenePreset->ApplyRuntimeTint();
}

void CommonObjectsController::OnDestroy() {
    GeneralMediator::QualityLevelChanged.UnsubscribeAllOf(this);
    Quality::Settings().shadowDistance = m_DefaultShadowDistance;
}

Ref<CommonObjectReferences> CommonObjectsController::ObjectReferences() {
    if (!m_ObjectReferences)
        m_ObjectReferences = GetObject().FindInChildren<CommonObjectReferences>();
    return m_ObjectReferences;
}

void CommonObjectsController::ApplyShadowDistance() const {
    // Half the low distance, but at least 120 and never above the low distance itself: 600 gives
    // 300, 200 gives 120, and 100 stays 100.
    const float veryLow =
        std::min(LQShadowDistance, std::max(LQShadowDistance * VLQShadowDistanceScale, VLQMinShadowDistance));
    const int level = Quality::Level();
    Quality::Settings().shadowDistance = level == 0 ? veryLow : level == 1 ? LQShadowDistance : HQShadowDistance;
}

void CommonObjectsController::ApplyCameraNearClip() {
    // The call to ObjectReferences fills the member that is used right after it. With the override
    // off, no search is made and the camera keeps its own near clip.
    const Ref<Camera> camera =
        OverrideCameraNearClip && ObjectReferences() ? m_ObjectReferences->SideviewCamera : nullptr;
    if (camera)
        camera->nearClip = CameraNearClip;
}

void CommonObjectsController::SaveToScene() {
    ValidationInProgress = true;
    Guarded("SaveToScene", [this] { ConfigurePerScene(); });
    ValidationInProgress = false;
}

void CommonObjectsController::ConfigurePerScene() {
    if (!ObjectReferences())
        return;
    const auto& mirrors = m_ObjectReferences->ReflectionCameras;
    // The shorter list sets the limit. A missing camera is passed over without shifting the depths
    // of those after it.
    for (size_t i = 0; i < std::min(mirrors.size(), ReflectionCameraDepths.size()); ++i)
        if (const auto camera = mirrors[i] ? mirrors[i]->Get<WaterCameraController>() : nullptr)
            camera->WaterLevel = ReflectionCameraDepths[i];
    for (size_t i = 0; i < BackgroundDeformationControlDepths.size(); ++i)
        if (const Ref<Object> control = m_ObjectReferences->BackgroundDeformationControl[i])
            control->SetPosition({BackgroundDeformationControlDepths[i], 0, 0});
    SetPositionFromConfig();
    if (ScenePreset)
        ScenePreset->ApplyToCurrentScene(this);
}

void CommonObjectsController::SetPositionFromConfig() {
    // The truck is found by way of what follows it: the constraint's source is a part of it, and
    // the parent of that source is what gets moved. The move is made only if a PlayerCar is found
    // beneath that parent.
    const Ref<Object> follower = ObjectReferences() ? m_ObjectReferences->CarFollow : nullptr;
    const Ref<PositionConstraint> constraint = follower ? follower->Get<PositionConstraint>() : nullptr;
    const Ref<Object> root = constraint && constraint->source ? constraint->source->Parent() : nullptr;
    if (!root || !root->FindInChildren<PlayerCar>())
        return;
    if (Differ(root->Position(), InitialCarPosition))
        root->SetPosition(InitialCarPosition);
    // The dot product is the cosine of half the angle between the rotations, so turns below about
    // 0.16 degrees are ignored. The negated test also sets the rotation when the product is not a
    // number.
    if (const Quat rotation = FromEuler(InitialCarRotation); !(glm::dot(root->Rotation(), rotation) > 0.999999f))
        root->SetRotation(rotation);
}

void CommonObjectsController::SetNewCarPositionFromEditor(Ref<Object> carTransform) {
    if (!carTransform)
        return;
    if (Differ(carTransform->Position(), InitialCarPosition))
        InitialCarPosition = carTransform->Position();
    // Angles are brought into the range from 0 up to 360, so -90 is stored as 270 and the same
    // turn is not taken for a new one.
    if (const Vec3 angles = glm::mod(carTransform->Euler(), 360.0f); Differ(angles, InitialCarRotation))
        InitialCarRotation = angles;
}

} // namespace game
