/*
 * Has shaders compiled before they are needed, by drawing them into small rehearsals or by warming
 * up collections of pipeline states. CollectPending runs at creation and after each scene load; it
 * sorts the shaders into drawn items in m_Pending and collections in m_PsoBatches, leaving out
 * keys that are done or already waiting. The WarmUp routine then works off the items, one a frame,
 * and after them the batches. s_Warmed keeps the finished keys, while s_WarmedCount, s_TotalCount
 * and s_IsWarmingUp report the progress. In trace mode, on an interface with pipeline states,
 * nothing is collected and a trace is recorded instead.
 */
#include "game/performance/warmup/ShaderWarmupController.h"

#include "engine/core/Stopwatch.h"
#include "engine/platform/Prefs.h"
#include "engine/render/Quality.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/warmup/Rehearsal.h"
#include "engine/scene/Scenes.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/performance/warmup/PsoBuilder.h"
#include "game/truck/camera/CameraZoom.h"

namespace game::Core {

// One unit of drawing. Without entries it is the whole shader.
struct ShaderWarmupController::WarmupItem {
    // The id names the layout in keys and in the log, while Vdecl is what gets drawn.
    std::string ShaderName, LayoutId;
    VertexLayout Vdecl;
    WarmupTarget Target;
    // Identifies the item among both the pending and the finished ones, so everything that should
    // lead to a separate drawing must be part of it.
    std::string Key;
    // Pointers into the catalogue, which must therefore stay alive and unchanged until the item is
    // drawn.
    EntryList Entries;
};

DESCRIBE(ShaderWarmupController) {
    BASE(Component);
    FIELD(m_SkipWarmup);
    FIELD(m_Variants);
    FIELD(m_BackbufferShaderPrefixes);
    FIELD(m_ReflectionShaderPrefixes);
    FIELD(m_SkipShaderPrefixes);
    FIELD(m_ReflectionColorFormat);
    FIELD(m_ReflectionDepthFormat);
    FIELD(m_PsoBatchSize);
    OPERATION(IsWarmingUp);
    OPERATION(WarmedCount);
    OPERATION(TotalCount);
    OPERATION(SetPsoMode);
}

namespace {

using NamedLayout = ShaderWarmupVariants::NamedLayout;

// Empty prefixes are passed over because every name starts with an empty string, and one blank
// line in a list would then match all shaders.
bool HasPrefix(const Shader& shader, const std::vector<std::string>& prefixes) {
    return std::ranges::any_of(prefixes,
                               [&](const std::string& it) { return !it.empty() && shader.Name().starts_with(it); });
}

// The settings hand their level to the engine only at the end of a run's first frame.
int LevelToComeNext() {
    // Without a setup nothing is going to change the level, so the engine's present one is taken.
    return GameSetup::Setup() ? GameSetup::Setup()->QualityLevel : Quality::Level();
}

} // namespace

ShaderWarmupController::ShaderWarmupController()
    : m_SkipShaderPrefixes{"Hidden/PostProcessing/Debug/",
                           "Hidden/PostProcessing/MotionBlur",
                           "Hidden/PostProcessing/TemporalAntialiasing",
                           "Hidden/PostProcessing/ScreenSpaceReflections",
                           "Hidden/PostProcessing/ScalableAO",
                           "Hidden/PostProcessing/MultiScaleVO",
                           "Hidden/PostProcessing/DeferredFog",
                           "Hidden/PostProcessing/Lut2DBaker",
                           "Hidden/PostProcessing/GrainBaker",
                           "Hidden/Interface/",
                           "Hidden/ErrorShader",
                           "Hidden/ImmediateDraw",
                           "ImmediateDraw/",
                           "Old Shaders/",
                           "Hidden/DrawDebugger"},
      m_ReflectionColorFormat(TargetFormat::R16G16B16A16_SFloat),
      m_ReflectionDepthFormat(TargetFormat::D32_SFloat_S8_UInt), m_Targets(std::make_unique<WarmupTargets>()) {}

// Defined here because WarmupItem is complete only in this file, and destroying the pending items
// needs the whole type.
ShaderWarmupController::~ShaderWarmupController() = default;

// A second controller does nothing, and OnDestroy leaves the first one's state alone in that case.
// The mode must be known before CollectPending, which collects nothing while tracing, and the
// formats before a target is asked for.
void ShaderWarmupController::OnCreate() {
    if (s_Instance)
        return;
    s_Instance = this;
    m_Targets->reflectionColor = m_ReflectionColorFormat;
    m_Targets->reflectionDepth = m_ReflectionDepthFormat;
    s_Mode = PsoMode(Prefs::GetInt(PsoModeKey));
    if (s_Mode != PsoMode::Warmup)
        LogMode();
    if (PsoBuilder::PsoApi() && s_Mode == PsoMode::Trace)
        StartTrace();
    CameraZoom::ApplyShaderQuality();
    Scenes::Loaded.Subscribe(this, &ShaderWarmupController::OnSceneLoaded);
    CollectPending();
}

// Items are collected in OnCreate already, so s_IsWarmingUp can be true before the first one is
// drawn.
void ShaderWarmupController::OnFirstFrame() {
    StartIfPending();
}

void ShaderWarmupController::OnDestroy() {
    if (s_Instance != this)
        return;
    StopTrace("destroy", true);
    Scenes::Loaded.Unsubscribe(this, &ShaderWarmupController::OnSceneLoaded);
    s_Instance = nullptr;
    // The routine may be cut off before its own last line, so the flag is cleared here as well.
    s_IsWarmingUp = false;
    m_Targets->ReleaseTargets();
}

void ShaderWarmupController::OnSceneLoaded(const std::string& scene, SceneLoadMode) {
    // The running trace is closed and a new one begun, so that each covers the time between two
    // scene loads.
    if (m_Tracing) {
        StopTrace("scene " + scene, false);
        StartTrace();
    }
    CollectPending();
    StartIfPending();
}

void ShaderWarmupController::CollectPending() {
    const bool hasPsos = PsoBuilder::PsoApi();
    if (m_SkipWarmup || (hasPsos && s_Mode == PsoMode::Trace)) {
        Log::Info("Shader warmup skipped{} (scene {})", m_SkipWarmup ? "" : ", PSO tracing", Scenes::CurrentName());
        return;
    }
    // Levels 0 and 1 are low quality, 2 and above are high.
    const bool lowQuality = LevelToComeNext() < 2;
    // Must be set before the entries are added, since the states take their attachments from the
    // shape of these targets.
    m_Targets->samples = Quality::SettingsOf(LevelToComeNext()).antiAliasing;
    PsoBatch batch{.Label = lowQuality ? "generated lq" : "generated hq"};
    std::string report;
    int sum = 0;
    // A shader goes one of three ways. With entries and pipeline states it joins the batch; with
    // entries alone it becomes drawn items; without entries, or without a catalogue, it is drawn
    // as a whole, even where pipeline states exist.
    for (const Shader* shader : Shader::All()) {
        if (HasPrefix(*shader, m_SkipShaderPrefixes))
            continue;
        const EntryList entries = m_Variants ? m_Variants->EntriesOf(shader->Name(), lowQuality) : EntryList();
        if (!entries.empty() && hasPsos) {
            sum += AddPsoBatchVariants(batch, *shader, entries, report);
        } else if (const int added =
                       entries.empty() ? AddWholeShader(*shader) : AddListItems(*shader, entries, lowQuality)) {
            sum += added;
            report += entries.empty()
                          ? Format("{}: whole shader, {} layouts\n", shader->Name(), added)
                          : Format("{}: {} listed variants in {} items\n", shader->Name(), entries.size(), added);
        }
    }
    // Nothing new was found. The flag stays as it is, because an earlier routine may still be
    // running.
    if (sum == 0)
        return;

    s_IsWarmingUp = true;
    const PipelineStates* states = batch.Collection.get();
    Log::Info("Shader warmup pending {} items{}, {} new (scene {}, {} quality, QF_LOWQUALITY {})", m_Pending.size(),
              states ? Format(", {} pso variants / {} states", states->Variants().size(), states->StateCount()) : "",
              sum, Scenes::CurrentName(), lowQuality ? "low" : "high",
              ShaderGlobals::HasKeyword("QF_LOWQUALITY") ? "on" : "off");
    LogChunked(report);
    // A batch without a collection must not be queued, as PsoStatesPending and WarmUpBatch use the
    // collection untested. One without variants has nothing to do.
    if (states && !states->Variants().empty())
        m_PsoBatches.push_back(std::move(batch));
}

int ShaderWarmupController::AddPsoBatchVariants(PsoBatch& batch, const Shader& shader, const EntryList& entries,
                                                std::string& report) {
    if (!batch.Collection)
        batch.Collection = PsoBuilder::NewCollection();
    // The filter also records: a key it accepts goes into m_PsoPendingKeys, so another scene load
    // doesn't queue it again, and into the batch, which later marks it as warmed.
    const auto takes = [&](const std::string& key) {
        const bool isNew = !s_Warmed.contains(key) && m_PsoPendingKeys.insert(key).second;
        if (isNew)
            batch.Keys.push_back(key);
        return isNew;
    };
    const auto [variants, states, skipped] =
        PsoBuilder(*m_Variants, *m_Targets).AddPsoVariants(*batch.Collection, shader, entries, takes);
    if (variants > 0)
        report += Format("{}: {} pso variants, {} states{}\n", shader.Name(), variants, states,
                         skipped > 0 ? Format(", {} skipped", skipped) : "");
    return variants;
}

// Makes one item for each layout, kind and target, holding all entries that fit. Two caster
// entries that share 3 layouts give 3 x 2 targets = 6 items with both entries in each. The key
// ends in the quality, so the items are drawn again after a change between low and high.
int ShaderWarmupController::AddListItems(const Shader& shader, const EntryList& entries, bool lowQuality) {
    const std::vector<NamedLayout>& derived = ShaderWarmupVariants::DerivedLayouts();
    OrderedMap<std::string, VertexLayout> layouts;
    for (const VariantEntry* entry : entries)
        for (const auto& [id, layout] : m_Variants->UsableLayoutsOf(*entry))
            if (!layouts.Contains(id))
                layouts[id] = layout;
    // An entry without layouts of its own stands for all derived ones, so they join the map, and
    // the selection below gives it those ids alone.
    if (std::ranges::any_of(entries, [](const VariantEntry* entry) { return entry->Layouts.empty(); }))
        for (const auto& [id, layout] : derived)
            layouts[id] = layout;

    int count = 0;
    for (const auto& [id, layout] : layouts)
        for (const VariantKind kind :
             {VariantKind::Forward, VariantKind::Reflection, VariantKind::Caster, VariantKind::Other}) {
            EntryList selected;
            std::ranges::copy_if(entries, std::back_inserter(selected), [&](const VariantEntry* entry) {
                return entry->Kind == kind &&
                       (entry->Layouts.empty() ? std::ranges::count(derived, id, &NamedLayout::id) > 0
                                               : m_Variants->HasLayout(*entry, id));
            });
            if (selected.empty())
                continue;
            for (const WarmupTarget target : TargetsFor(shader, kind))
                count += AddPending(
                    {shader.Name(), id, layout, target,
                     Format("{}|{}|{}|{}|{}", shader.Name(), id, target, kind, lowQuality ? "lq" : "hq"), selected});
        }
    return count;
}

// Gives the number of layouts for which something was added.
int ShaderWarmupController::AddWholeShader(const Shader& shader) {
    // The backbuffer excludes the other targets and takes the generic layouts. The key contains no
    // quality, so such a shader isn't drawn again when the level changes.
    const bool toBackbuffer = HasPrefix(shader, m_BackbufferShaderPrefixes);
    std::vector<WarmupTarget> targets{toBackbuffer ? WarmupTarget::Backbuffer : WarmupTarget::MainCamera};
    if (!toBackbuffer && HasPrefix(shader, m_ReflectionShaderPrefixes))
        targets.push_back(WarmupTarget::Reflection);

    int count = 0;
    for (const auto& [id, layout] :
         toBackbuffer ? ShaderWarmupVariants::GenericLayouts() : ShaderWarmupVariants::DerivedLayouts()) {
        bool added = false;
        // The |= evaluates AddPending for every target; a short-circuiting || would leave out the
        // reflection once the main camera was added.
        for (const WarmupTarget target : targets)
            added |= AddPending({shader.Name(), id, layout, target,
                                 shader.Name() + "|" + id + (toBackbuffer ? "" : "|" + ToText(target))});
        count += added;
    }
    return count;
}

// Drawn items stay in m_Pending until the loop of WarmUp is through, so one whose drawing broke
// off isn't added again during that run. Its key isn't in s_Warmed either, so a later scene load
// can queue it once more.
bool ShaderWarmupController::AddPending(WarmupItem item) {
    if (s_Warmed.contains(item.Key) || std::ranges::count(m_Pending, item.Key, &WarmupItem::Key) > 0)
        return false;
    m_Pending.push_back(std::move(item));
    return true;
}

// Unlike the builder of pipeline states, this gives casters no main camera target, and it can
// choose the backbuffer.
std::vector<WarmupTarget> ShaderWarmupController::TargetsFor(const Shader& shader, VariantKind kind) const {
    if (kind == VariantKind::Caster)
        return {WarmupTarget::Shadowmap, WarmupTarget::DepthTexture};
    if (kind == VariantKind::Reflection)
        return {WarmupTarget::Reflection};
    return {HasPrefix(shader, m_BackbufferShaderPrefixes) ? WarmupTarget::Backbuffer : WarmupTarget::MainCamera};
}

// A second routine would draw the same items again, so m_Running holds it back.
void ShaderWarmupController::StartIfPending() {
    if (!m_Running && (!m_Pending.empty() || !m_PsoBatches.empty()))
        StartRoutine(WarmUp());
}

Routine ShaderWarmupController::WarmUp() {
    m_Running = true;
    co_await EndOfFrame{};
    s_WarmedCount = 0;
    s_TotalCount = int(m_Pending.size()) + PsoStatesPending();
    const Stopwatch watch;
    int done = 0;
    // Goes by index and reads the size anew each time, because an addition during a wait may move
    // the elements.
    while (done < std::ssize(m_Pending)) { // a scene load may add to it
        s_TotalCount = int(m_Pending.size()) + PsoStatesPending();
        co_await NextFrame{};
        Guarded("WarmUp", [&] { DrawItem(m_Pending[done]); }); // or one broken shader would keep the cover up for good
        s_WarmedCount = ++done;
    }
    Log::Info("Shader warmup finished: {0} items in {1:F1}s (scene {2})", done, watch.Seconds(), Scenes::CurrentName());
    // Nothing waits between the last test of the loop and this line, so no item can arrive in
    // between and be cleared undrawn.
    m_Pending.clear();

    while (!m_PsoBatches.empty())
        co_await WarmUpBatch(done);
    m_Targets->ReleaseTargets();
    m_Running = s_IsWarmingUp = false;
}

// Takes the first batch, and adds its states to those that are done.
Routine ShaderWarmupController::WarmUpBatch(int& done) {
    // Counted while the batch is still in the list. With 10 items done and batches of 200 and 50
    // states the total is 260; after the first batch done is 210, and 210 + 50 gives 260 again.
    s_TotalCount = done + PsoStatesPending();
    // Moved out of the list first, since a scene load during the waits below may add to the list
    // and move its elements.
    const PsoBatch batch = std::move(m_PsoBatches.front());
    m_PsoBatches.erase(m_PsoBatches.begin());
    PipelineStates& states = *batch.Collection;
    const Stopwatch watch;
    int steps = 0;
    for (int last = -1, stale = 0; !states.IsWarmedUp();) {
        states.WarmUpNext(m_PsoBatchSize);
        ++steps;
        co_await NextFrame{};
        s_WarmedCount = done + states.CompletedCount();
        // Counts the frames in a row without progress. The -1 keeps the first pass from counting;
        // after that, completed counts of 40, 40 and 40 raise stale by one for each repeat.
        // Without the limit a state that never completes would keep the loop going for ever.
        stale = std::exchange(last, states.CompletedCount()) == states.CompletedCount() ? stale + 1 : 0;
        if (stale > StaleFramesLimit) {
            Log::Warning("PSO warmup stalled at {}/{} states after {} batches", last, states.StateCount(), steps);
            break;
        }
    }
    s_WarmedCount = done += states.CompletedCount();
    Log::Info("PSO warmup finished ({0}): {1} variants, {2}/{3} states in {4:F1}s, {5} batches (scene {6})",
              batch.Label, states.Variants().size(), states.CompletedCount(), states.StateCount(), watch.Seconds(),
              steps, Scenes::CurrentName());
    // This happens after a stall too, so the states left over aren't queued again.
    for (const std::string& key : batch.Keys)
        s_Warmed.insert(m_PsoPendingKeys.extract(key));
}

// Draws the item's entries, or the whole shader if it has none, in one rehearsal. The shader is
// looked up by name at this point, and if it isn't found the item is left unmarked.
void ShaderWarmupController::DrawItem(const WarmupItem& item) {
    const Shader* shader = Shader::Find(item.ShaderName);
    if (!shader)
        return;
    const Stopwatch watch;
    Rehearsal rehearsal(m_Targets->GetTarget(item.Target));
    int accepted = 0;
    for (const VariantEntry* entry : item.Entries) {
        // With its states, for drivers without pipeline states compile for those too.
        std::vector<RenderState> states;
        if (const ShaderPass* pass = shader->FindPass(entry->PassType))
            for (const RenderStateDef& def : m_Variants->StatesOf(*entry))
                states.push_back(def.AppliedTo(pass->state));
        accepted += rehearsal.Add(*shader, entry->PassType, entry->Keywords, item.Vdecl, states);
    }
    if (item.Entries.empty())
        rehearsal.Add(*shader, item.Vdecl);
    rehearsal.Run();
    // Marked only after Run, so a drawing that breaks off leaves the key free for another try.
    s_Warmed.insert(item.Key);
    Log::Info("Shader warmup: {0} [{1}] {2} {3}{4:F0} ms", item.ShaderName, item.LayoutId, item.Target,
              item.Entries.empty() ? "all " : Format("{} variants ", accepted), watch.Milliseconds());
}

// WarmUpBatch takes its batch out of the list, so the states of the one in progress aren't
// included.
int ShaderWarmupController::PsoStatesPending() const {
    int count = 0;
    for (const PsoBatch& batch : m_PsoBatches)
        count += batch.Collection->StateCount();
    return count;
}

// Cuts the text at line breaks only. A chunk of 2990 characters is logged before a line of 20 is
// added, as 3010 exceeds the limit. A single line over the limit stays whole.
void ShaderWarmupController::LogChunked(std::string_view text) {
    constexpr std::size_t k_MostCharacters = 3000;
    std::string chunk;
    for (const std::string_view line : Split(text, "\n")) {
        if (!chunk.empty() && chunk.size() + line.size() > k_MostCharacters)
            Log::Info(std::exchange(chunk, {}));
        chunk.append(line).append("\n");
    }
    Log::Info(chunk);
}

} // namespace game::Core
