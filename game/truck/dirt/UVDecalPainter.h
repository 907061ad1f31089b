// Lets the decals that the truck passes through paint it. What is painted outlasts the scene, until it is washed off.
#pragma once

#include "engine/render/Texture.h"
#include "game/truck/dirt/DirtCoat.h"
#include "game/truck/dirt/DirtGrid.h"

namespace game {

class UVDecal;

class UVDecalPainter final : public DirtCoat {
    DESCRIBED(UVDecalPainter)

    UVDecalPainter() : DirtCoat(false) {}

    // Washes the truck: of mud at once, and of what was painted in the next frame.
    static void RequestClear();
    static const DirtGrid& Painted() { return s_Grid; }

    bool IsDirty() const override { return !s_ClearRequested && !s_Grid.IsClean(); }
    void AddActiveDecal(UVDecal& decal);
    void RemoveActiveDecal(UVDecal& decal);

    bool PreviewMode = false; // each frame begins clean

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;

    bool RenderDecalOnMesh();

    std::vector<Ref<UVDecal>> m_ActiveDecals;
    Texture m_Texture{DirtGrid::k_Across, (DirtGrid::k_Across * DirtGrid::k_Along), TextureFormat::Rgba};

    static inline PerRun<DirtGrid> s_Grid;
    static inline PerRun<bool> s_ClearRequested = true;
};

} // namespace game
