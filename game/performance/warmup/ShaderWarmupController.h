// Has shaders compiled behind the black cover, a little in each frame, so that play never waits for one. What the
// catalogue lists is warmed as listed, any other shader whole; nothing is warmed twice in a run.
#pragma once

#include "engine/core/Files.h"
#include "game/Game.h"

#include <set>

namespace engine {
class PipelineStates;
class Shader;
enum class SceneLoadMode;
enum class TargetFormat;
} // namespace engine

namespace game::Core {

class ShaderWarmupVariants;
class WarmupTargets;
enum class VariantKind;
enum class WarmupTarget;
struct VariantEntry;

// In trace mode nothing is warmed: the pipeline states that the game draws with are recorded.
enum class PsoMode { Warmup, Trace };
DESCRIBE_ENUM(PsoMode, Warmup, Trace)

class ShaderWarmupController : public Component {
    DESCRIBED(ShaderWarmupController)

    static constexpr std::string_view PsoModeKey = "PsoMode";
    static constexpr int StaleFramesLimit = 900;

    ShaderWarmupController();
    ~ShaderWarmupController() override;

    static bool IsWarmingUp() { return s_IsWarmingUp; }
    // Items and pipeline states of the current run.
    static int WarmedCount() { return s_WarmedCount; }
    static int TotalCount() { return s_TotalCount; }

    static void SetPsoMode(int value);
    static Path TracePath();

    static void ResetStatics() { RunStatic::ResetAllOf<ShaderWarmupController>(); }
    // After the launcher, which loads the settings.
    int ExecutionOrder() const override { return 30001; }
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnDestroy() override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;

    bool m_SkipWarmup = false;
    Ref<ShaderWarmupVariants> m_Variants;
    std::vector<std::string> m_BackbufferShaderPrefixes{"Hidden/"};
    std::vector<std::string> m_ReflectionShaderPrefixes{"Custom/ShadowTex/"};
    std::vector<std::string> m_SkipShaderPrefixes;
    TargetFormat m_ReflectionColorFormat, m_ReflectionDepthFormat;
    int m_PsoBatchSize = 32;

private:
    struct WarmupItem;
    struct PsoBatch {
        std::unique_ptr<PipelineStates> Collection;
        std::vector<std::string> Keys;
        std::string Label;
    };
    using EntryList = std::vector<const VariantEntry*>;

    static void LogChunked(std::string_view text);
    static void LogMode();

    void OnSceneLoaded(const std::string& scene, SceneLoadMode mode);
    void CollectPending();
    int AddPsoBatchVariants(PsoBatch& batch, const Shader& shader, const EntryList& entries, std::string& report);
    int AddListItems(const Shader& shader, const EntryList& entries, bool lowQuality);
    int AddWholeShader(const Shader& shader);
    bool AddPending(WarmupItem item);
    std::vector<WarmupTarget> TargetsFor(const Shader& shader, VariantKind kind) const;

    void StartIfPending();
    Routine WarmUp();
    Routine WarmUpBatch(int& done);
    void DrawItem(const WarmupItem& item);
    int PsoStatesPending() const;

    void StartTrace();
    void StopTrace(const std::string& reason, bool diff);
    void DiffTrace();

    static inline Ref<ShaderWarmupController> s_Instance;
    static inline PerRun<std::set<std::string>, ShaderWarmupController> s_Warmed;
    static inline PerRun<PsoMode, ShaderWarmupController> s_Mode = PsoMode::Warmup;
    static inline PerRun<bool, ShaderWarmupController> s_IsWarmingUp = false;
    static inline PerRun<int, ShaderWarmupController> s_WarmedCount = 0, s_TotalCount = 0;

    std::vector<WarmupItem> m_Pending;
    std::vector<PsoBatch> m_PsoBatches;
    std::set<std::string> m_PsoPendingKeys;
    std::unique_ptr<WarmupTargets> m_Targets;
    std::unique_ptr<PipelineStates> m_Trace;
    bool m_Tracing = false, m_Running = false;
};

} // namespace game::Core
