// The console's commands for what is on the screen: scenes, language, the display, and how they are drawn.
#include "engine/console/Console.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/render/camera/Camera.h"
#include "engine/scene/World.h"
#include "game/devtools/overlays/UIFPSCounter.h"
#include "game/foundation/settings/TranslationUtilities.h"
#include "game/localisation/TranslationManager.h"
#include "game/screens/hud/UIGameplayPanelView.h"
#include "game/screens/showcase/DemoAndDebug.h"
#include "game/session/QuorinSceneManager.h"
#include "game/ui/UIManager.h"

namespace game {

namespace {

// Sets the view's flag and that of the interactions together; without a view it returns before
// either, so they stay in step. An empty areSkillsHidden leaves the skill buttons as they were.
void SetHud(std::string_view command, bool isHidden, std::optional<bool> areSkillsHidden, std::string_view result) {
    const auto view = UIManager::GetMenuView<UIGameplayPanelView>(UIViewType::Gameplay);
    if (!view)
        return Log::Warning("[CHEAT] {}: gameplay view not available.", command);
    view->SetHudHidden(isHidden);
    UIGameplayInteractionsBase::DebugForceHidden = isHidden;
    if (areSkillsHidden)
        view->SetSkillsHidden(*areSkillsHidden);
    Log::Info("[CHEAT] {}: {}", command, result);
}

// Also called after a change, so that the log shows what the settings hold by then.
void MeshLodThreshold() {
    const QualitySettings& quality = Quality::Settings();
    Log::Info("[CHEAT] MeshLod.Threshold: {0} (quality level {1} '{2}').", quality.meshLodThreshold, Quality::Level(),
              quality.name);
}

// A map size of 0 means off and is tested first, so fineShading only tells soft from hard while
// there are shadows. The cascades are always given as 1.
void ShadowsInfo() {
    const QualitySettings& quality = Quality::Settings();
    Log::Info("[CHEAT] Shadows: {0}, distance {1}, cascades {2} (quality level {3} '{4}').",
              quality.shadowMapSize == 0 ? "Off"
              : quality.fineShading      ? "Soft"
                                         : "Hard",
              quality.shadowDistance, 1, Quality::Level(), quality.name);
}

} // namespace

// Counts renderers, not distinct meshes: a mesh of 500 vertices on two visible renderers adds 1000
// vertices and 2 meshes.
CONSOLE_COMMAND("RenderInfo", "", "Shows the rendering information") {
    size_t vertices = 0, meshes = 0, objects = 0;
    for (const Ref<MeshRenderer>& renderer : World::FindAll<MeshRenderer>())
        if (renderer->mesh && renderer->IsEnabled() && renderer->IsVisible()) {
            vertices += renderer->mesh->Data().vertices.size();
            ++meshes;
        }
    // Whole thousands, rounded down: 2999 vertices show as 2K.
    Log::Info("Total vertices: {0}K meshes: {1}", vertices / 1000, meshes);
    if (const Ref<Camera> camera = Camera::Main())
        Log::Info("CAMERA pos: {0} mask: {1}", camera->GetObject().Position(), int(camera->cullingMask.bits));
    // The roots alone would leave out their children, so each tree is walked; an active object
    // adds 1, an inactive one 0.
    for (const Ref<Object>& root : World::Roots())
        root->VisitTree([&](const Object& object) { objects += object.IsActive(); });
    Log::Info("Active game objects: {}", objects);
}

CONSOLE_COMMAND("LoadLevel", "INDEX", "Loads level: 0 - main menu") {
    DemoAndDebug::LoadLevel(line.Integer(0));
}

CONSOLE_COMMAND("LoadLevelName", "NAME", "Loads level by name") {
    // A name that CanLoad refuses ends the command, and the present scene stays.
    if (!Scenes::CanLoad(line.Text(0)))
        return;
    // Has to come before the load, since it is the next one that gets timed.
    DemoAndDebug::LogNextLoadTime();
    QuorinSceneManager::LoadSceneByName(line.Text(0));
}

CONSOLE_COMMAND("SetLanguage", "CODE", "Sets the language in the UI to: EN, JA, ZH, ZHTC") {
    if (!TranslationManager::Instance())
        return Log::Warning("[CHEAT] SetLanguage: TranslationManager not available.");
    TranslationManager::Instance()->SetLanguage(TranslationUtilities::GetLanguageFromLanguageId(line.Text(0)));
}

CONSOLE_COMMAND("HUD.Hide", "",
                "Hides the whole gameplay HUD (including world-space popups); restore with HUD.Normal") {
    // Passes no wish for the skills, so buttons hidden by HUD.NoSkills stay marked as hidden until
    // HUD.Normal.
    SetHud("HUD.Hide", true, std::nullopt, "gameplay HUD hidden. Use HUD.Normal to restore.");
}

CONSOLE_COMMAND("HUD.NoSkills", "", "Shows the gameplay HUD but hides the skill buttons; restore with HUD.Normal") {
    // The false brings back a HUD that HUD.Hide has hidden; only the buttons stay away.
    SetHud("HUD.NoSkills", false, true, "skill buttons hidden. Use HUD.Normal to restore.");
}

CONSOLE_COMMAND("HUD.Normal", "", "Shows the whole gameplay HUD normally") {
    SetHud("HUD.Normal", false, false, "gameplay HUD restored.");
}

CONSOLE_COMMAND("ShowFPS", "VISIBLE",
                "Forces the FPS counter visibility on/off regardless of build defines. Arg: 1/0 (or true/false)") {
    UIFPSCounter::ForceVisibility(line.Truth(0));
    Log::Info("[CHEAT] ShowFPS: FPS counter forced {}.", line.Truth(0) ? "visible" : "hidden");
}

CONSOLE_COMMAND("MeshLod.Threshold", "", "Prints the Mesh LOD threshold of the current quality level") {
    MeshLodThreshold();
}

// Shares its name with the command above, which takes no argument and only prints.
CONSOLE_COMMAND(
    "MeshLod.Threshold", "THRESHOLD",
    "Sets the Mesh LOD threshold until the quality level changes, e.g. 'MeshLod.Threshold 6' (1 = the engine's "
    "default, higher = coarser LODs sooner)") {
    const float threshold = line.Number(0);
    // Written as a negation so that NaN is refused too; a test for threshold <= 0 would let it
    // through.
    if (!(threshold > 0))
        return Log::Warning("[CHEAT] MeshLod.Threshold: the value must be greater than 0.");
    Quality::Settings().meshLodThreshold = threshold;
    MeshLodThreshold();
}

CONSOLE_COMMAND("Shadows", "", "Prints the realtime shadow settings of the current quality level") {
    ShadowsInfo();
}

// Switching off sets the map size to 0, and switching on fetches the size from the level's own
// settings, so nothing has to be remembered in between. On a level whose own size is 0 the shadows
// stay off, and ShadowsInfo says so.
CONSOLE_COMMAND("Shadows", "ENABLED",
                "Turns realtime shadows on/off until the quality level changes. Arg: 1/0 (or true/false)") {
    // Not by their distance, which every scene sets anew.
    Quality::Settings().shadowMapSize = line.Truth(0) ? Quality::SettingsOf(Quality::Level()).shadowMapSize : 0;
    ShadowsInfo();
}

} // namespace game
