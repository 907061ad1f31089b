/*
 * Tracks how dirty the truck is and draws that as the strength of a material. Trigger callbacks
 * remember the water surface touched, and the late frame update raises or lowers the factor by its
 * type, stores it and passes it to the shader. The stored factors are shared by index, so a
 * collider enabled later takes up where the last one stopped.
 */
#include "game/truck/dirt/DirtCollider.h"

#include "engine/physics/Collider.h"
#include "engine/render/Material.h"
#include "game/truck/PlayerSetup.h"
#include "game/water/WaterSurfaceController.h"

namespace game {

DESCRIBE(DirtCollider) {
    BASE(DirtCoat);
    FIELD(m_CollisionMask);
    FIELD(m_DirtChangeTime);
    FIELD(m_DirtMaterial);
    FIELD(m_DirtMaterialDim);
    FIELD(m_DirtMaterialDark);
    FIELD(m_PersistenceIndex);
    OPERATION(DirtFactor);
}

void DirtCollider::ResetPersistedDirt() {
    s_PersistedDirtFactors.clear();
    // Active colliders must be cleared too, or their next late frame would write the old dirt
    // back.
    for (DirtCollider* collider : s_ActiveColliders)
        collider->m_DirtFactor = 0;
}

void DirtCollider::OnCreate() {
    if (const Ref<Collider> trigger = Get<Collider>())
        trigger->SetLayerExceptions(m_CollisionMask, {~m_CollisionMask.bits});
}

void DirtCollider::OnEnable() {
    DirtCoat::OnEnable();
    // The list holds plain pointers, so OnDisable has to take this one out again.
    s_ActiveColliders.push_back(this);
    // One that was switched off while the truck was washed finds nothing, and is clean too.
    if (m_PersistenceIndex >= 0)
        m_DirtFactor = s_PersistedDirtFactors[m_PersistenceIndex];
}

void DirtCollider::OnFirstFrame() {
    DirtCoat::OnFirstFrame();
    const Ref<Material> material = ChooseMaterial();
    if (!material)
        return;
    materials = {material};
    // The material's own strength is kept as the scale for full dirt; without one the scale stays
    // 1.
    if (const float* own = material->properties.Find<float>("_AlphaModifier"))
        m_OriginalDirtFactor = *own;
}

void DirtCollider::OnDisable() {
    DirtCoat::OnDisable();
    std::erase(s_ActiveColliders, this);
}

Ref<Material> DirtCollider::ChooseMaterial() const {
    using enum SceneBrightnessLevel;
    // Without a setup, or with one that forces bright colours, the bright material is used.
    const SceneBrightnessLevel level = Setup() && !Setup()->ForceBrightBodyColor() ? Setup()->CarBrightness : Bright;
    const Ref<Material> chosen = level == Dim ? m_DirtMaterialDim : level == Dark ? m_DirtMaterialDark : m_DirtMaterial;
    // A missing dim or dark material falls back to the bright one.
    return chosen ? chosen : m_DirtMaterial;
}

void DirtCollider::OnTriggerEnter(Collider& other) {
    if (const auto surface = other.GetObject().FindInChildren<WaterSurfaceController>())
        m_ConnectedWaterSurface = surface;
}

void DirtCollider::OnTriggerExit(Collider& other) {
    // Leaving an old surface must not cut the link to a newer one entered meanwhile.
    if (other.GetObject().FindInChildren<WaterSurfaceController>() == m_ConnectedWaterSurface)
        m_ConnectedWaterSurface = nullptr;
}

void DirtCollider::OnLateFrame() {
    // A surface switched off may send no exit, and would go on changing the dirt.
    if (m_ConnectedWaterSurface && !m_ConnectedWaterSurface->IsActiveAndEnabled())
        m_ConnectedWaterSurface = nullptr;
    if (m_ConnectedWaterSurface) {
        // With 2 s for the whole change, a frame of 0.02 s moves the factor by 0.01; a time of 0
        // changes it at once.
        const float change = m_DirtChangeTime > 0 ? Clock::FrameTime() / m_DirtChangeTime : 1;
        const bool isMud = m_ConnectedWaterSurface->SurfaceType == WaterSurfaceType::Mud;
        m_DirtFactor = Clamp01(m_DirtFactor + (isMud ? change : -change));
    }
    if (m_PersistenceIndex >= 0)
        s_PersistedDirtFactors[m_PersistenceIndex] = m_DirtFactor;
    // Half dirty with a material strength of 0.8 gives 0.4.
    Properties().Set("_AlphaModifier", m_DirtFactor * m_OriginalDirtFactor);
}

} // namespace game
