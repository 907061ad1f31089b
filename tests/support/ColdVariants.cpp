/*
 * Collects what the shader warm-up rehearses and compares it with what the running game then
 * draws. While a ColdVariants exists, BeginRun subscribes to the renderer before the first scene.
 * NoteWarm fills the list of warm variants from rehearsed pictures, and LookForCold checks built
 * ones against it. All of them share s_Watch, which is empty when nobody is watching.
 */
#include "tests/support/ColdVariants.h"

#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/device/RecordingDevice.h"
#include "game/performance/warmup/ShaderWarmupController.h"

namespace test {
namespace {

using namespace game;

// At 60 frames a second this comes to about two recorded frames a second.
constexpr int k_FramesBetweenLooks = 29;

struct Watch {
    std::vector<std::pair<ShaderVariant, RenderState>> warm;
    // Empty until the first rehearsal. An empty optional equals neither true nor false, so
    // LookForCold passes over everything until then.
    std::optional<bool> isWarmForFine; // the quality class of the last warm-up
    std::set<std::string> found;
};
std::optional<Watch> s_Watch;

void NoteWarm(const Picture& picture) {
    s_Watch->isWarmForFine = Quality::Settings().fineShading;
    for (const Draw& draw : picture.draws)
        s_Watch->warm.emplace_back(draw.variant, draw.state);
}

void LookForCold(const Picture& picture) {
    if (Core::ShaderWarmupController::IsWarmingUp() || s_Watch->isWarmForFine != Quality::Settings().fineShading)
        return;
    // A copy, since isSame overwrites parts of it.
    for (Draw draw : picture.draws) {
        const ShaderPass& pass = *draw.variant.pass;
        // Drivers don't compile for these two.
        const auto isSame = [&](const std::pair<ShaderVariant, RenderState>& warm) {
            // Taking over the warm entry's values makes both fields equal, so they can't decide
            // the comparison.
            draw.state.raster = warm.second.raster;
            draw.state.stencil.reference = warm.second.stencil.reference;
            return warm.first == draw.variant && warm.second == draw.state;
        };
        if (std::ranges::none_of(s_Watch->warm, isSame))
            s_Watch->found.insert(Format("{}, pass {}, keywords [{}], stencil {}", pass.shader->Name(), pass.name,
                                         Join(draw.variant.KeywordNames(), " "), WriteRecord(draw.state.stencil)));
    }
}

void RecordNowAndThen(Camera&) {
    Rendering::Recorder().SetRecording(Clock::FrameNumber() % k_FramesBetweenLooks == 0);
}

void BeginRun() {
    if (!s_Watch)
        return;
    // Only the warm list and its class start afresh. What was found in earlier runs is kept.
    s_Watch->warm.clear();
    s_Watch->isWarmForFine.reset();
    Rendering::Rehearsed.Subscribe(NoteWarm);
    Rendering::Built.Subscribe(LookForCold);
    Camera::AnyRendered.Subscribe(RecordNowAndThen);
}

STARTUP_HOOK(BeforeFirstScene, BeginRun);

} // namespace

ColdVariants::ColdVariants() {
    s_Watch.emplace();
}

ColdVariants::~ColdVariants() {
    s_Watch.reset();
}

// The reference points into s_Watch and is valid only while this object lives.
const std::set<std::string>& ColdVariants::Found() const {
    return s_Watch->found;
}

} // namespace test
