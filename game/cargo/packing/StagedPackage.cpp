/*
 * Dresses a spawned package for the stage and lets its model trail its body. Dress swaps in
 * stencil materials, measures the middle of the colliders and adds the outline. From then on each
 * late frame eases the shown middle and rotation towards the body's, and Show turns them into a
 * pose for the child "Model". All of it runs on unscaled time, since game time stands still during
 * packing.
 */
#include "game/cargo/packing/StagedPackage.h"

#include "engine/physics/RigidBody.h"
#include "engine/render/Drawable.h"
#include "engine/render/Material.h"
#include "engine/render/effects/Outline.h"
#include "game/cargo/packing/PackageItemContent.h"
#include "game/cargo/packing/PackingViewManager.h"

namespace game {

DESCRIBE(StagedPackage) {
    BASE(Component);
}

namespace {

constexpr float k_DropHeight = 0.9f; // metres
constexpr float k_GlideTime = 0.05f; // seconds
constexpr float k_TurnRate = 22;     // 1/s

// By their sources, for all sessions.
PerRun<std::unordered_map<Ref<Material>, std::unique_ptr<Material>>> s_PackingItemStencilMaterials;

Ref<Material> StencilCopyOf(Ref<Material> source) {
    constexpr float k_Always = 8, k_Replace = 2;
    // A reference into the map, so filling it below also stores the copy. Packages that share a
    // source material share one copy, and the source itself stays unchanged.
    std::unique_ptr<Material>& copy = s_PackingItemStencilMaterials[source];
    if (!copy) {
        copy = source->Copy();
        copy->SetName(source->Name() + "_PackingStencil");
        copy->properties.Set("_Stencil", float(StagedPackage::PackingItemStencilBit));
        copy->properties.Set("_WriteMask", float(StagedPackage::PackingItemStencilBit));
        copy->properties.Set("_StencilCompOp", k_Always);
        copy->properties.Set("_StencilOp", k_Replace);
    }
    return copy.get();
}

void ApplyPackingItemStencil(const Object& root) {
    for (const Ref<Drawable>& drawable : root.FindAllInChildren<Drawable>(Search::IncludeInactive))
        for (Ref<Material>& material : drawable->materials)
            if (material && material->HasProperty("_StencilCompOp"))
                material = StencilCopyOf(material);
}

} // namespace

Ref<StagedPackage> StagedPackage::Dress(Object& package) {
    const PackingViewManager& packing = *PackingViewManager::ActiveInstance();
    PackingViewManager::ApplyUnscaledAnimators(package);
    ApplyPackingItemStencil(package);

    const Ref<StagedPackage> staged = package.Add<StagedPackage>();
    // Kept in the package's own space, so it stays valid however the body is moved or turned. It
    // must be set before Settle, which reads it through BodyMiddle.
    staged->m_Middle = package.PointToLocal(PackageItemContent(nullptr, &package).GetColliderBounds().Center());
    staged->m_Outline = package.Add<Outline>();
    staged->m_Outline->color = packing.PackageOutlineColor;
    staged->m_Outline->width = packing.PackageOutlineWidth;
    staged->Settle();
    return staged;
}

void StagedPackage::SetOutlined(bool isOutlined) const {
    m_Outline->SetEnabled(isOutlined);
}

void StagedPackage::DropIn() {
    // Only the shown middle is raised; the body is already in its cell, and OnLateFrame brings the
    // model down to it.
    m_ShownMiddle = BodyMiddle() + k_Up * k_DropHeight;
    Show();
}

void StagedPackage::Settle() {
    m_ShownMiddle = BodyMiddle();
    m_ShownRotation = GetObject().Rotation();
    // Speed left over from an earlier glide would carry the model past its place in the next
    // frame.
    m_Velocity = Vec3(0);
    Show();
}

void StagedPackage::OnLateFrame() {
    const float seconds = Clock::UnscaledFrameTime();
    m_ShownMiddle = SmoothDamp(m_ShownMiddle, BodyMiddle(), m_Velocity, k_GlideTime, seconds);
    // The exponential makes the turn independent of the frame rate: one step of 1/30 s covers
    // about 52% of the remaining angle, as do two of 1/60 s at about 31% each.
    m_ShownRotation = Slerp(m_ShownRotation, GetObject().Rotation(), 1 - std::exp(-k_TurnRate * seconds));
    Show();
}

void StagedPackage::Show() const {
    // The pose is worked back from the middle, so the model turns about its middle and not about
    // its origin.
    if (const Ref<Object> model = GetObject().FindChild("Model"))
        model->SetPose(m_ShownMiddle - m_ShownRotation * m_Middle, m_ShownRotation);
}

} // namespace game
