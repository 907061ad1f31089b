/*
 * Walks the drawables of the scene with their materials, to report on them or to change them. Dump
 * tallies types, shaders and keywords into one text for the log and, if wanted, a file. The
 * instancing pass counts the uses of each material and sets its flag by a threshold. The shader
 * filter switches renderers off and remembers them in _disabledByShaderFilter, from which the
 * restoring operation switches them on again.
 */
#include "game/devtools/authoring/SceneMaterialDumper.h"

#include "engine/platform/Folders.h"
#include "engine/render/Drawable.h"
#include "engine/render/Material.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/shaders/Shader.h"
#include "engine/scene/Assets.h"
#include "engine/scene/World.h"
#include "game/rendering/foliage/FluffInstanceSet.h"

#include <map>
#include <set>

namespace game {

DESCRIBE(SceneMaterialDumper) {
    BASE(Component);
    FIELD(includeInactive);
    FIELD(topKeywordsPerShader);
    FIELD(writeToFile);
    FIELD(instancingThreshold);
    FIELD(allowedShaderNames);
    OPERATION(Dump);
    OPERATION(ApplyGpuInstancingByThreshold);
    OPERATION(DisableRenderersWithShadersNotInWhitelist);
    OPERATION(RestoreRenderersDisabledByShaderFilter);
    OPERATION(LogStandardMaterials);
}

namespace {

constexpr size_t k_GlobalKeywords = 25, k_SampleMaterials = 5;

// Counts equal things in a plain list, in the order in which they first came. It needs only == of
// them, at the price of a linear search for each count.
template <class Thing = std::string>
class Tally {
public:
    void Count(const Thing& thing) {
        const auto known = std::ranges::find(m_Counts, thing, &Entry::first);
        // A new thing enters with 0 and is raised to 1 by the same increment as a known one.
        ++(known != m_Counts.end() ? *known : m_Counts.emplace_back(thing, 0)).second;
    }
    // The most frequent first; equals as they came.
    auto Top(size_t most = SIZE_MAX) const {
        // Sorts a copy, so that m_Counts keeps its order and counting can go on.
        std::vector<Entry> top = m_Counts;
        std::ranges::stable_sort(top, std::greater(), &Entry::second);
        top.resize(std::min(top.size(), most));
        return top;
    }

private:
    using Entry = std::pair<Thing, int>;
    std::vector<Entry> m_Counts;
};

struct ShaderStats {
    int queue = 0;
    std::vector<std::string> materials;
    // A set, so that a renderer with several materials of this shader counts once.
    std::set<const Drawable*> renderers;
    Tally<> keywords;
};

// Padded(42, 5) gives three spaces and 42. A number wider than the column comes whole: the min
// keeps the unsigned subtraction from wrapping.
std::string Padded(size_t number, size_t width) {
    const std::string text = std::to_string(number);
    return std::string(width - std::min(width, text.size()), ' ') + text;
}

std::string Rows(const Tally<>& tally, size_t most = SIZE_MAX) {
    std::string rows;
    for (const auto& [name, count] : tally.Top(most))
        rows += Format("  {}  {}\n", Padded(count, 5), name);
    return rows;
}

// One without any is drawn with the plain surface.
std::vector<Ref<Material>> MaterialsOf(const Drawable& renderer) {
    // These sets keep their materials in a list of their own.
    const auto* fluff = dynamic_cast<const FluffInstanceSet*>(&renderer);
    std::vector<Ref<Material>> materials = fluff ? fluff->Materials : renderer.materials;
    // Empty slots go first, so that a renderer with nothing but empty slots also gets the plain
    // surface. The result is thus never empty.
    std::erase(materials, nullptr);
    return materials.empty() ? std::vector{Assets::Load<Material>("Materials/Surface")} : materials;
}

std::string ShaderReport(const std::string& name, int draws, const ShaderStats& stats, size_t mostKeywords) {
    std::string report =
        Format("\n[{} draws | {} mats | {} renderers] {}\n    queue={}, path=OK\n", Padded(draws, 5),
               Padded(stats.materials.size(), 3), Padded(stats.renderers.size(), 3), name, stats.queue);
    std::vector<std::string> keywords;
    for (const auto& [keyword, count] : stats.keywords.Top(mostKeywords))
        keywords.push_back(Format("{0}({1})", keyword, count));
    if (!keywords.empty())
        report += Format("    keywords: {}\n", Join(keywords, ", "));
    // first() may not ask for more than there is, hence the min.
    const auto samples = std::span(stats.materials).first(std::min(stats.materials.size(), k_SampleMaterials));
    return report + Format("    sample mats: {}\n", Join(samples, ", "));
}

std::string TargetName(const Camera& camera) {
    if (!camera.target)
        return "screen";
    return camera.target->Name().empty() ? "texture" : camera.target->Name();
}

std::string CameraReport() {
    std::vector<Ref<Camera>> cameras = World::FindAll<Camera>(Search::IncludeInactive);
    // The greatest depth first; cameras of equal depth stay in the order found.
    std::ranges::stable_sort(cameras, std::greater(), [](const Ref<Camera>& camera) { return camera->depth; });
    std::string report = "\n--- Cameras ---\n";
    // The background matters only where colour is cleared: without clearing it says Depth, else
    // Color with a background and Sky without.
    for (const Ref<Camera>& it : cameras)
        report += Format("  '{0}' enabled={1} depth={2} depthTextureMode={3} target={4} clearFlags={5}\n", it->Name(),
                         it->IsActiveAndEnabled(), it->depth, it->keepsDepth ? "Depth" : "None", TargetName(*it),
                         !it->clearsColor ? "Depth"
                         : it->background ? "Color"
                                          : "Sky");
    return report;
}

} // namespace

std::vector<Ref<Drawable>> SceneMaterialDumper::Renderers() const {
    return World::FindAll<Drawable>(includeInactive ? Search::IncludeInactive : Search::ActiveOnly);
}

// An active object can still hold a disabled renderer, so these are dropped too unless
// includeInactive is set.
std::vector<Ref<Drawable>> SceneMaterialDumper::CountedRenderers() const {
    std::vector<Ref<Drawable>> renderers = Renderers();
    std::erase_if(renderers, [this](const Ref<Drawable>& it) { return !includeInactive && !it->IsEnabled(); });
    return renderers;
}

// Draws are counted per material slot: a renderer with three materials adds 3 to the slots and 1
// to the renderers.
void SceneMaterialDumper::Dump() const {
    int renderers = 0, slots = 0;
    Tally<> types, draws, keywords;
    std::set<Ref<Material>> materials;
    std::map<std::string, ShaderStats> shaders;
    for (const Ref<Drawable>& renderer : CountedRenderers()) {
        ++renderers;
        // A reference to the base, through which typeid gives the class of the actual object.
        const Drawable& drawable = *renderer;
        types.Count(ClassName(typeid(drawable)));
        for (const Ref<Material>& material : MaterialsOf(*renderer)) {
            const Shader& shader = material->GetShader();
            // Keyed by name, so shaders of the same name share one entry.
            ShaderStats& stats = shaders[shader.Name()];
            ++slots;
            draws.Count(shader.Name());
            stats.queue = shader.Queue();
            stats.renderers.insert(renderer.Get());
            // True only at the first sight of a material, so its name is listed once. Its keywords
            // are counted for each slot that uses it: a material in 3 slots adds 3 to each of
            // them.
            if (materials.insert(material).second)
                stats.materials.push_back(material->Name());
            for (const std::string& keyword : material->keywords) {
                keywords.Count(keyword);
                stats.keywords.Count(keyword);
            }
        }
    }

    std::string report =
        Format("=== Scene materials in active renderers ===\nActive renderers:        {}\n"
               "Total submesh-mat slots: {}\nUnique materials:        {}\nUnique shaders:          {}\n\n"
               "--- Renderer types ---\n{}\n--- Shaders (sorted by submesh count) ---\n",
               renderers, slots, materials.size(), shaders.size(), Rows(types));
    // The map is in order of names, so the order by draws comes from the tally. Each name in it
    // has an entry in shaders, as one loop fills both.
    for (const auto& [name, count] : draws.Top())
        report += ShaderReport(name, count, shaders[name], topKeywordsPerShader);
    report += "\n--- Global keyword usage (top 25) ---\n" + Rows(keywords, k_GlobalKeywords) + CameraReport();
    Log::Info(report);
    if (!writeToFile)
        return;
    const Path file = Folders::SavedData() / "scene_materials_dump.txt";
    WriteFile(file, report);
    Log::Info("[SceneMaterialDumper] Zapisano: {}", file);
}

// With a threshold of 100, a material in 100 slots gets instancing and one in 99 loses it.
// Materials that no counted renderer uses stay as they are.
void SceneMaterialDumper::ApplyGpuInstancingByThreshold() const {
    Tally<Ref<Material>> uses;
    for (const Ref<Drawable>& renderer : CountedRenderers())
        if (!renderer.As<FluffInstanceSet>()) // which draws nothing without it
            for (const Ref<Material>& material : MaterialsOf(*renderer))
                uses.Count(material);

    std::string lines;
    int on = 0, off = 0, unchanged = 0;
    for (const auto& [material, count] : uses.Top()) {
        const bool wanted = count >= instancingThreshold;
        // Sets the new value and compares the old one with it, so only real changes are listed.
        if (std::exchange(material->instancing, wanted) == wanted) {
            ++unchanged;
            continue;
        }
        ++(wanted ? on : off);
        lines += Format("  [{}]  {}  {}  (shader: {})\n", Padded(count, 5), wanted ? "ON " : "OFF", material->Name(),
                        material->GetShader().Name());
    }
    Log::Info("=== GPU instancing apply (threshold = {}) ===\n{}\nMaterials total:   {}\nInstancing ON:     {}\n"
              "Instancing OFF:    {}\nUnchanged:         {}",
              instancingThreshold, lines, on + off + unchanged, on, off, unchanged);
}

// One material with a shader that isn't allowed is enough to switch a renderer off. With an empty
// list of names this hits every enabled renderer found, since MaterialsOf gives each at least one
// material. Disabled ones are searched too, to be counted as such.
void SceneMaterialDumper::DisableRenderersWithShadersNotInWhitelist() {
    std::string lines;
    int disabled = 0, kept = 0, already = 0;
    for (const Ref<Drawable>& renderer : Renderers()) {
        const std::vector<Ref<Material>> materials = MaterialsOf(*renderer);
        const auto stranger = std::ranges::find_if(materials, [&](const Ref<Material>& material) {
            return std::ranges::count(allowedShaderNames, material->GetShader().Name()) == 0;
        });
        if (!renderer->IsEnabled() || stranger == materials.end()) {
            ++(renderer->IsEnabled() ? kept : already);
            continue;
        }
        ++disabled;
        renderer->SetEnabled(false);
        // Only what was switched off here is remembered, so restoring leaves alone what was off
        // before. A second run finds these disabled and doesn't add them again.
        _disabledByShaderFilter.push_back(renderer);
        lines += Format("  OFF  {}  (shader: {})\n", renderer->Name(), (*stranger)->GetShader().Name());
    }
    Log::Info("=== Disable renderers with shader not in whitelist ({} allowed) ===\n{}\nDisabled now:        {}\n"
              "Kept enabled:        {}\nAlready disabled:    {}\nTracked for restore: {}",
              allowedShaderNames.size(), lines, disabled, kept, already, _disabledByShaderFilter.size());
}

void SceneMaterialDumper::RestoreRenderersDisabledByShaderFilter() {
    // A Ref to a destroyed renderer reads as null. These are removed and counted first, so that
    // the size is the number that can be restored.
    const size_t gone = std::erase(_disabledByShaderFilter, nullptr), restored = _disabledByShaderFilter.size();
    // The exchange leaves the list empty for the next run of the filter.
    for (const Ref<Drawable>& renderer : std::exchange(_disabledByShaderFilter, {}))
        renderer->SetEnabled(true);
    Log::Info("[SceneMaterialDumper] Restored {0} renderers (missing/destroyed: {1}).", restored, gone);
}

// Also switches off each renderer that it logs. These don't enter _disabledByShaderFilter, so
// RestoreRenderersDisabledByShaderFilter doesn't bring them back.
void SceneMaterialDumper::LogStandardMaterials() const {
    const auto isDefault = [](const Ref<Material>& material) { return Contains(material->Name(), "DefaultMaterial"); };
    for (const Ref<Drawable>& renderer : World::FindAll<Drawable>())
        if (renderer->IsEnabled() && std::ranges::any_of(MaterialsOf(*renderer), isDefault)) {
            Log::Warning("Default material on: {}", renderer->Name());
            renderer->SetEnabled(false);
        }
}

} // namespace game
