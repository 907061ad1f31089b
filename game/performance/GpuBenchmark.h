// Measures once for each phone or tablet how fast it draws layers of grass. The settings choose a first level by that.
#pragma once

#include "engine/core/Files.h"
#include "game/Game.h"
#include "game/foundation/settings/GpuScore.h"

namespace engine {
class CommandBuffer;
class Material;
class Mesh;
class RenderTexture;
} // namespace engine

namespace game::Core {

class GpuBenchmarkAssets : public Asset {
    DESCRIBED(GpuBenchmarkAssets)

    Ref<Material> FluffMaterial; // it needs instancing, and its shader a forward pass
    Ref<Mesh> FluffMesh;
};

class GpuBenchmark : public GpuScore {
public:
    static constexpr std::string_view AssetsResourceName = "GpuBenchmarkAssets";
    static constexpr double SkipSeconds = 0.5, MeasureSeconds = 1, ChunkSeconds = 0.1; // the last in each frame
    static constexpr int Layers = 8;
    static constexpr float ViewWidth = 16, PatchScale = 0.125f;
    static constexpr float TuftStepX = 0.5f, TuftStepY = 0.25f, TuftJitter = 0.15f;
    static constexpr float LayerDepthStep = 1, FirstLayerDepth = 10;
    static constexpr int MaxInstancesPerDraw = 500;
    static constexpr int WorldTextureSize = 1024;

    static bool IsPending() { return s_Pending; }
    static void RequestFirstRun() { s_Pending = IsFirstRunExpected(); }
    static void CancelFirstRun() { s_Pending = false; }
    // With a path it saves what it drew there.
    static Routine Run(int width, int height, Path dumpPath = {});

    // Gives the number of tufts.
    static int CreateCommandBuffer(CommandBuffer& buffer, RenderTexture& target, RenderTexture& syncTarget,
                                   Ref<Mesh> mesh, Ref<Material> material, int pass, float viewHeight);
    static void ResetStatics() { RunStatic::ResetAllOf<GpuBenchmark>(); }

private:
    static inline PerRun<bool, GpuBenchmark> s_Pending = false;
};

} // namespace game::Core
