/*
 * Times how often the GPU can draw a fixed field of grass tufts in a second and stores that as the
 * score. Run checks the assets, records all drawing once with CreateCommandBuffer, then replays
 * that buffer in chunks, one chunk for each game frame, until enough time is measured. The first
 * stretch of drawing is run but not counted. NeutralGlobals surrounds each chunk, so the shader
 * globals are swapped only while the benchmark itself draws.
 */
#include "game/performance/GpuBenchmark.h"

#include "engine/core/Stopwatch.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Rendering.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/effects/CommandBuffer.h"
#include "engine/render/shaders/Shader.h"
#include "engine/scene/Assets.h"

#include <glm/gtc/matrix_transform.hpp>

namespace game::Core {

DESCRIBE(GpuBenchmarkAssets) {
    BASE(Asset);
    FIELD(FluffMaterial);
    FIELD(FluffMesh);
}

namespace {

constexpr int k_SmallestSide = 16;

// While it lives, the globals that move or light grass leave it as it is.
class NeutralGlobals {
public:
    // The copy is taken before the first change, and the destructor puts back the whole block,
    // including values that weren't touched here.
    NeutralGlobals(Texture& black, Texture& world, Texture& volume) : m_Saved(ShaderGlobals::Properties()) {
        PropertyBlock& globals = ShaderGlobals::Properties();
        globals.Set("_DistantLandStart", Vec4(-10'000'000, -11'000'000, 0, 0));
        globals.Set("_SqueezeFactor", Vec4(1, 1, 0, 0));
        for (const char* matrix : {"_MainCameraToWorld", "_MainWorldToCamera", "_CameraView"})
            globals.Set(matrix, Mat4(1));
        globals.Set("_FoliageCameraPosAndSize", Vec4(0, 0, 0, 1'000'000));
        globals.Set("_FoliageBendTex", Ref<Texture>(&black));
        globals.Set("_WorldTexture", Ref<Texture>(&world));
        globals.Set("_VolumeLightsTex", Ref<Texture>(&volume));
    }
    ~NeutralGlobals() { ShaderGlobals::Properties() = m_Saved; }

private:
    PropertyBlock m_Saved;
};

struct Timing {
    double skipped = 0, measured = 0; // seconds
    int frames = 0;

    bool IsDone() const { return measured >= GpuBenchmark::MeasureSeconds; }
};

// Reading a pixel back waits until all before it is drawn.
void MeasureChunk(const CommandBuffer& buffer, const RenderTexture& syncTarget, Timing& timing) {
    // Work that was queued before the chunk is waited for here, so that the first stopwatch
    // doesn't count it.
    Rendering::ReadBack(syncTarget);
    for (double chunk = 0; !timing.IsDone() && chunk < GpuBenchmark::ChunkSeconds;) {
        const Stopwatch watch;
        Rendering::Execute(buffer);
        // The buffer ends with a copy of the target into this texture, so the wait covers all
        // layers and the time isn't just that of submitting them.
        Rendering::ReadBack(syncTarget);
        const double seconds = watch.Seconds();
        chunk += seconds;
        // A draw counts wholly as skipped or wholly as measured. At 0.2 s each, three are skipped,
        // as 0.4 is still below 0.5, and the fourth is the first to count.
        if (timing.skipped < GpuBenchmark::SkipSeconds) {
            timing.skipped += seconds;
        } else {
            timing.measured += seconds;
            ++timing.frames;
        }
    }
}

// From the farthest layer to the nearest, so that each is drawn over the one before.
std::vector<ScatterInstance> Tufts(float viewHeight) {
    using B = GpuBenchmark;
    // A view height that isn't finite gives no tufts, since turning it into an int would be
    // undefined. For 1920x1080 the view is 16 by 9, which makes 36 rows of 32 columns, or 9216
    // tufts in 8 layers.
    const int rows = std::isfinite(viewHeight) ? CeilToInt(viewHeight / B::TuftStepY) : 0;
    std::vector<ScatterInstance> tufts;
    for (int layer = 0; layer < B::Layers; ++layer) {
        const Vec2 step(B::TuftStepX, B::TuftStepY);
        // One shift for the whole layer, at most 0.075 of a step either way, so that the layers'
        // grids don't lie exactly over each other.
        const Vec2 jitter = (glm::fract(float(layer) * Vec2(0.618034f, 0.381966f)) - 0.5f) * step * B::TuftJitter;
        // Layer 0 lies at z -17 and layer 7 at -10, both between the near and far planes that
        // CreateCommandBuffer sets.
        const float z = -(float(B::Layers - 1 - layer) * B::LayerDepthStep + B::FirstLayerDepth);
        for (int row = 0; row < rows; ++row)
            for (int column = 0; column < int(B::ViewWidth / B::TuftStepX); ++column)
                tufts.push_back({Vec3(jitter + (Vec2(column, row) + Vec2(0.5f, 0.25f)) * step, z), B::PatchScale});
    }
    return tufts;
}

} // namespace

Routine GpuBenchmark::Run(int width, int height, Path dumpPath) {
    // Lives as long as the routine, so the flag also drops on the early returns below and if the
    // routine is destroyed while it waits.
    struct Pending {
        Pending() { s_Pending = true; }
        ~Pending() { s_Pending = false; }
    } const pending;

    const Ref<GpuBenchmarkAssets> assets = Assets::Load<GpuBenchmarkAssets>(AssetsResourceName);
    if (!assets || !assets->FluffMaterial || !assets->FluffMesh) {
        Log::Warning("GpuBenchmark: Resources/GpuBenchmarkAssets is missing its material or mesh, test skipped");
        co_return;
    }
    const Ref<Material> material = assets->FluffMaterial;
    const ShaderPass* pass = material->GetShader().FindPass(PassType::ForwardBase);
    if (!pass || !material->instancing) {
        Log::Warning("GpuBenchmark: instancing or ForwardBase pass unavailable for '{}', test skipped",
                     material->Name());
        co_return;
    }

    // This comes before the view height is worked out, which divides by the width.
    width = std::max(width, k_SmallestSide);
    height = std::max(height, k_SmallestSide);
    RenderTexture target(width, height), syncTarget(TargetShape{.depth = TargetFormat::None});
    Texture black(1, 1, TextureFormat::Rgba), world(WorldTextureSize, WorldTextureSize, TextureFormat::Alpha);
    Texture volume(std::max(k_SmallestSide, 4 * width / 5), std::max(k_SmallestSide, 2 * height / 3),
                   TextureFormat::Alpha);
    CommandBuffer buffer("GpuBenchmark");
    const int instances = CreateCommandBuffer(buffer, target, syncTarget, assets->FluffMesh, material, pass->index,
                                              float(height) * ViewWidth / float(width));
    Timing timing;
    while (true) {
        {
            // The inner block ends before the wait, so the game's own frame in between is drawn
            // with its own globals.
            const NeutralGlobals neutral(black, world, volume);
            MeasureChunk(buffer, syncTarget, timing);
        }
        if (timing.IsDone())
            break;
        co_await NextFrame{};
    }

    // The loop ends only once at least MeasureSeconds are measured, so this never divides by zero.
    // 50 frames in 1.02 s give 49.
    const int score = FloorToInt(float(timing.frames / timing.measured));
    StoreResult(score);
    Log::Info("GpuBenchmark result {0} ({1} frames in {2:F3} s, {3}x{4} {5}, {6} layers, {7} instances of {8} with "
              "{9}, {10}, {11})",
              score, timing.frames, timing.measured, width, height, target.Shape().color, Layers, instances,
              assets->FluffMesh->Name(), material->Name(), Rendering::Gpu().name, Rendering::Gpu().api);
    // Saved after the timing, so that reading back and writing the image don't count in the score.
    if (!dumpPath.empty()) {
        WriteFile(dumpPath, Rendering::ReadBack(target).ToPng());
        Log::Info("GpuBenchmark: target saved to {}", dumpPath);
    }
}

int GpuBenchmark::CreateCommandBuffer(CommandBuffer& buffer, RenderTexture& target, RenderTexture& syncTarget,
                                      Ref<Mesh> mesh, Ref<Material> material, int pass, float viewHeight) {
    constexpr float k_Near = 0.1f, k_Far = 28;
    const std::vector<ScatterInstance> tufts = Tufts(viewHeight);
    buffer.SetTarget(&target);
    buffer.ClearTarget(k_Black);
    buffer.SetViewProjection(Mat4(1), glm::orthoRH_NO(0.0f, ViewWidth, 0.0f, viewHeight, k_Near, k_Far));
    buffer.SetKeyword("SHADOWS_SCREEN", true);
    buffer.SetKeyword("FOG_LINEAR", false);
    // 9216 tufts make 18 draws of 500 and one of 216. Slicing in order keeps the far layers before
    // the near ones across draws.
    for (std::size_t first = 0; first < tufts.size(); first += MaxInstancesPerDraw)
        buffer.DrawMesh(
            mesh, Mat4(1), material, pass,
            std::span(tufts).subspan(first, std::min<std::size_t>(MaxInstancesPerDraw, tufts.size() - first)));
    buffer.SetKeyword("SHADOWS_SCREEN", false);
    buffer.Copy(&target, &syncTarget);
    return int(tufts.size());
}

} // namespace game::Core
