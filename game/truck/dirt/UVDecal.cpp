/*
 * Gives a decal's volume its bounds and its strength, and signs it up with a painter. Register
 * picks TargetPainter, or else the active truck's main painter, which then tests the world planes
 * before DirtGrid::Paint asks StrengthAt about each cell.
 */
#include "game/truck/dirt/UVDecal.h"

#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "game/truck/dirt/SpecificCarReferences.h"
#include "game/truck/dirt/UVDecalPainter.h"

namespace game {

DESCRIBE(UVDecal) {
    BASE(Component);
    FIELD(DecalMaterial);
    FIELD(TargetPainter);
    FIELD(DirtTexture);
    FIELD(NearPlane);
    FIELD(FarPlane);
}

const Frustum& UVDecal::GetWorldPlanes() {
    const Mat4 toWorld = GetObject().WorldMatrix();
    // The painter asks in each frame, so the planes are built again only after a move or a change
    // of depth.
    if (!m_CachedPlanes || toWorld != m_CachedMatrix || NearPlane != m_CachedNear || FarPlane != m_CachedFar) {
        const Vec3 middle(0, 0, (NearPlane + FarPlane) / 2), half(0.5f, 0.5f, (FarPlane - NearPlane) / 2);
        // The matrix stretches a cube from -1 to 1 over the volume: with planes at 0 and 4, z is
        // scaled by 2 and moved by 2.
        m_CachedPlanes.emplace(glm::inverse(toWorld * ComposeMatrix(middle, {}, half)));
        m_CachedMatrix = toWorld;
        m_CachedNear = NearPlane;
        m_CachedFar = FarPlane;
    }
    return *m_CachedPlanes;
}

float UVDecal::StrengthAt(const Vec3& point) const {
    // The test is negated so that a coordinate that is not a number also counts as outside.
    if (!(std::abs(point.x) <= 0.5f && std::abs(point.y) <= 0.5f && point.z >= NearPlane && point.z <= FarPlane))
        return 0;
    const Texture* pattern = DirtTexture.Get();
    if (!pattern || pattern->Pixels().empty())
        return 1;
    const int x = RoundToInt((point.x + 0.5f) * float(pattern->Width() - 1));
    const int y = RoundToInt((point.y + 0.5f) * float(pattern->Height() - 1));
    const int pixel = y * pattern->Width() + x;
    // An Alpha texture has one byte a pixel; others are read as four with alpha last, so pixel 10
    // is at byte 43.
    return pattern->Pixels()[pattern->Format() == TextureFormat::Alpha ? pixel : 4 * pixel + 3] / 255.0f;
}

void UVDecal::OnEnable() {
    Register();
}

// One that wakes with its scene may have come before the truck.
void UVDecal::OnFirstFrame() {
    Register();
}

void UVDecal::OnDisable() {
    if (m_Painter)
        m_Painter->RemoveActiveDecal(*this);
}

void UVDecal::Register() {
    const Ref<SpecificCarReferences> truck = SpecificCarReferences::ActiveInstance();
    m_Painter = TargetPainter || !truck ? TargetPainter : truck->MainDecalPainter;
    if (m_Painter)
        m_Painter->AddActiveDecal(*this);
}

} // namespace game
