// A volume that paints the truck in it: x and y from -0.5 to 0.5 of its own space, z from NearPlane to FarPlane.
#pragma once

#include "engine/render/camera/Frustum.h"
#include "game/Game.h"

namespace engine {
class Material;
class Texture;
} // namespace engine

namespace game {

class UVDecalPainter;

class UVDecal final : public Component {
    DESCRIBED(UVDecal)

    const Frustum& GetWorldPlanes();
    // From 0 to 1, at a point of its own space.
    float StrengthAt(const Vec3& point) const;

    Ref<Material> DecalMaterial;       // "_Color", and "_Rate" per second; without a rate it covers at once
    Ref<UVDecalPainter> TargetPainter; // none for the active truck's
    Ref<Texture> DirtTexture;          // its alpha, across x and y
    float NearPlane = 0.01f, FarPlane = 100;

private:
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnDisable() override;

    void Register();

    Ref<UVDecalPainter> m_Painter;
    std::optional<Frustum> m_CachedPlanes;
    Mat4 m_CachedMatrix{1};
    float m_CachedNear = 0, m_CachedFar = 0;
};

} // namespace game
