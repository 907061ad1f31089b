/*
 * Scales the range of every tracked lamp by one shared ratio, which the quality level or the
 * console sets. SetRatio updates the known lamps and the shader global, then scans for new ones,
 * as each scene load does too. One object that survives scene changes runs OnLateFrame, which
 * notices ranges written elsewhere.
 */
#include "game/performance/cuts/LightCullRange.h"

#include "engine/console/Console.h"
#include "engine/render/Quality.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/lighting/Light.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "game/foundation/GeneralMediator.h"

namespace game {

DESCRIBE(LightCullRange) {
    BASE(Component);
    OPERATION(Ratio);
    OPERATION(TrackedLights);
}

STARTUP_HOOK(BeforeFirstScene, LightCullRange::Initialize);

CONSOLE_COMMAND("LightCullRange", "RATIO",
                "Sets the light culling range as a fraction of the drawn range: 1 = off, e.g. 0.7") {
    LightCullRange::SetRatio(line.Number(0));
    Log::Info("LightCullRange: ratio {0}, tracked lights {1}", LightCullRange::Ratio(),
              LightCullRange::TrackedLights());
}

void LightCullRange::Initialize() {
    // Unsubscribing first leaves one subscription even if this runs again.
    Scenes::Loaded.Unsubscribe(OnSceneLoaded);
    Scenes::Loaded.Subscribe(OnSceneLoaded);
    GeneralMediator::QualityLevelChanged.Unsubscribe(OnQualityLevelChanged);
    GeneralMediator::QualityLevelChanged.Subscribe(OnQualityLevelChanged);
    OnQualityLevelChanged(Quality::Level());
}

void LightCullRange::SetRatio(float ratio) {
    s_Ratio = Clamp(ratio, MinRatio, 1);
    ShaderGlobals::Properties().Set("_LightRangeShrink", 1 - s_Ratio);
    // Each range is worked out from the authored one, so ratios don't pile up: 10 becomes 7 at
    // 0.7, then 5 at 0.5. At 1 this restores the lamps, which must happen before the list is
    // cleared below.
    for (Tracked& tracked : s_Lights)
        if (tracked.light)
            tracked.Apply();

    if (s_Ratio == 1) {
        s_Lights.clear();
    } else if (!s_Instance) {
        const Ref<Object> object = Object::Create("LightCullRange");
        object->KeepAcrossScenes();
        s_Instance = object->Add<LightCullRange>();
    }
    if (s_Instance)
        s_Instance->SetEnabled(s_Ratio < 1);
    Scan();
}

void LightCullRange::Register(std::span<const Ref<Light>> lights) {
    for (const Ref<Light>& light : lights)
        Register(light);
}

void LightCullRange::Register(Ref<Light> light) {
    // A lamp tracked twice would have its shortened range taken for the authored one: 10 to 7,
    // then to 4.9.
    if (s_Ratio < 1 && light && light->kind != LightKind::Sun &&
        std::ranges::count(s_Lights, light, &Tracked::light) == 0)
        s_Lights.emplace_back(Tracked{light, light->range}).Apply();
}

void LightCullRange::Scan() {
    if (s_Ratio < 1)
        Register(World::FindAll<Light>(Search::IncludeInactive));
}

void LightCullRange::OnDestroy() {
    if (s_Instance != this)
        return;
    s_Instance = nullptr;
    ShaderGlobals::Properties().Set("_LightRangeShrink", 0.0f);
}

void LightCullRange::Tracked::Apply() {
    light->range = appliedRange = authoredRange * s_Ratio;
}

// A range that somebody else has written is the new authored one.
void LightCullRange::OnLateFrame() {
    // Lamps that are gone must leave first, as the loop below reads each one. If a script sets a
    // range to 20 at ratio 0.7, 20 becomes the authored range and 14 the applied one.
    std::erase_if(s_Lights, [](const Tracked& tracked) { return !tracked.light; });
    for (Tracked& tracked : s_Lights)
        if (tracked.light->range != tracked.appliedRange) {
            tracked.authoredRange = tracked.light->range;
            tracked.Apply();
        }
}

} // namespace game
