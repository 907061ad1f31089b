/*
 * Ties a place in the scene to the story's state for it, from registration to the moment its offer
 * is taken. The story hands over a state, from which the handler is built; without one the point
 * offers nothing. Story changes arrive in UpdateSceneObjects and the truck's movements in the
 * trigger methods, and both lead to OnUIChanged, which refreshes the prompt. The offer goes to the
 * handler, either through PerformPOIAction or, after a teleport aimed at this point, from OnFrame.
 * The teleport target lives in static fields, so that it isn't lost with the old scene's objects.
 */
#include "game/session/points/OnScenePOI.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Validation.h"
#include "engine/scene/World.h"
#include "game/foundation/CollisionDetector.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/dialogue/UIDialogueController.h"
#include "game/session/GameProgressController.h"
#include "game/session/points/POIStateHandler.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/prompts/PromptConditions.h"
#include "game/ui/prompts/UIGameplayInteractions.h"

namespace game {

DESCRIBE(OnScenePOI) {
    BASE(Component);
    FIELD(OnPOIActivated);
    FIELD(m_POI);
    FIELD(m_CustomNotificationPoint);
    FIELD(m_SpawnPoint);
    FIELD(m_SpawnPointBack);
    FIELD(m_DroppedCargoZone);
    FIELD(m_LinkedWorldObject);
    FIELD(m_ZiderWaitingSpot);
    FIELD(m_FastTravelAnimator);
    STATE(m_DebugText);
    STATE(m_PoiState);
    STATE(s_TeleportTargetPOI);
    STATE(IsFastTravelInProgress);
    OPERATION(Handler);
    OPERATION(PerformPOIAction);
    OPERATION(DebugOpenExtras);
    OPERATION(SetTeleportTargetPOI);
}

namespace {

// What the offer's step says, or without a step its dialog.
bool OfferSays(const POIState& state, bool MissionStep::* ofStep, DialogConfig::DialogExtras ofDialog) {
    // A step decides alone: if its flag is false, the dialog's extras are not consulted.
    if (const auto step = state.MissionStep())
        return step->MissionStep().*ofStep;
    return state.Dialog() && state.Dialog()->Dialog->Has(ofDialog);
}

// Checkpoints and scrapyards have no prompt: they serve whoever comes by.
bool ServesInPassing(const POIState& state) {
    return !state.MissionStep() &&
           (state.HasExtras(POIExtras::SaveCheckpoint) || state.HasExtras(POIExtras::Scrapyard));
}

// Tells whether the way on lies in front of the given pose, that is, at a positive z in its local
// space. A target 10 m behind has z = -10 and doesn't count, nor does one to which the scene knows
// no way.
bool GoesOnAheadOf(const Object& pose, const SceneConfig& here) {
    const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic();
    const auto isAhead = [&](Ref<SceneConfig> scene, const std::string& point) {
        const std::optional<Vec3> place = here.WayTo(scene, point);
        return place && pose.PointToLocal(*place).z > 0;
    };
    // During a timed run its target alone decides, and the story's steps are ignored.
    if (const std::string& goal = logic->FastTravelRunTarget(); !goal.empty())
        return isAhead(ContentManager::FindSceneConfigWithPoi(goal), goal);
    const std::vector<const MissionStep*> steps = logic->GetStepsAhead();
    // The check for an empty list is needed because all_of is true for one, which would turn the
    // truck round with nowhere to go.
    return !steps.empty() &&
           std::ranges::all_of(steps, [&](const MissionStep* step) { return isAhead(step->SceneConfig, step->POI); });
}

std::string DebugTextOf(const POIState& state) {
    if (state.MissionStep())
        return "Mission + " + state.MissionStep()->Mission->MissionId;
    if (state.Dialog())
        return "Dialog + " + state.Dialog()->Dialog->DialogId;
    using enum POIExtras;
    // The order of this list is the priority: a point with both a garage and a checkpoint is named
    // after the garage.
    for (const POIExtras extras : {FastTravel, Garage, Exchange, Scrapyard, SaveCheckpoint})
        if (state.HasExtras(extras))
            return ToText(extras);
    return state.LoreDialog() ? "Lore + " + state.LoreDialog()->LoreDialog->DialogId : "Inactive POI";
}

} // namespace

// The constructor and destructor are defined here because the header only declares
// POIStateHandler, and the unique_ptr needs the complete type to delete it.
OnScenePOI::OnScenePOI() = default;
OnScenePOI::~OnScenePOI() = default;

// Searches the scene's points anew at each call, and returns null if none has the id.
Ref<OnScenePOI> OnScenePOI::Find(std::string_view id) {
    const auto points = World::FindAll<OnScenePOI>();
    const auto point = std::ranges::find_if(points, [&](Ref<OnScenePOI> it) { return it->ID() == id; });
    return point == points.end() ? nullptr : *point;
}

// A point without an id of its own takes its parent's name. Without a parent either, the id stays
// empty.
const std::string& OnScenePOI::ID() const {
    return m_POI.POI.empty() && GetObject().Parent() ? GetObject().Parent()->Name() : m_POI.POI;
}

Ref<Object> OnScenePOI::SpawnPoint() const {
    const bool offersStep = m_PoiState && m_PoiState->MissionStep();
    // The cheap conditions come first, so the way ahead is worked out only for a point that has a
    // second spawn point and offers no step. Such a point needs a scene configuration, as it is
    // dereferenced here.
    const bool goesBack = m_SpawnPointBack && !offersStep && GoesOnAheadOf(*m_SpawnPointBack, *POI().TargetSceneConfig);
    return goesBack ? m_SpawnPointBack : m_SpawnPoint;
}

POIReference OnScenePOI::POI() const {
    return {m_POI.TargetSceneConfig ? m_POI.TargetSceneConfig : ContentManager::FindSceneConfigWithPoi(ID()), ID()};
}

std::string OnScenePOI::SceneName() const {
    return ContentManager::GetSceneName(POI().TargetSceneConfig);
}

Ref<POIStateHandler> OnScenePOI::Handler() const {
    // The caller gets a reference only; the point keeps ownership of the handler.
    return m_PoiStateHandler.get();
}

bool OnScenePOI::HasExtras(POIExtras extras) const {
    return m_PoiState && m_PoiState->HasExtras(extras);
}

// The point registers in two start-up layers: with the save under its id, and with the story for
// what it offers.
void OnScenePOI::OnCreate() {
    const auto registerWithSave = [this] { GameProgressController::RegisterPOI(this); };
    Core::GameInitializer::Register(Core::InitLayer::POIPreregistration, {this, registerWithSave});
    Core::GameInitializer::Register(Core::InitLayer::MapPoints, {this, &OnScenePOI::RegisterWithStory});
}

void OnScenePOI::RegisterWithStory() {
    // The callback reports later changes. The direct call at the end of this method applies the
    // initial state.
    m_PoiState = ContentManager::ProgressionLogic()->RegisterScenePOI(ID(), {this, &OnScenePOI::UpdateSceneObjects});
    if (m_PoiState)
        m_PoiStateHandler = std::make_unique<POIStateHandler>(m_PoiState, this);
    UpdateSceneObjects();
}

void OnScenePOI::Validate(Validation& validation) {
    // If no scene is set on the point, the configuration is loaded by the name of the scene under
    // validation.
    const Ref<SceneConfig> config =
        m_POI.TargetSceneConfig ? m_POI.TargetSceneConfig : Assets::Load<SceneConfig>(validation.sceneName);
    if (!config || !config->FindPOI(ID()))
        validation.Error("the scene's configuration has no point \"{}\"", ID());
    if (!m_SpawnPoint)
        validation.Error("the point \"{}\" has no spawn point", ID());
}

void OnScenePOI::UpdateSceneObjects() {
    if (!m_PoiState)
        return;
    if (m_LinkedWorldObject)
        m_LinkedWorldObject->SetActive(m_PoiState->HasAnyMeaning());
    const bool isZiderWaiting =
        OfferSays(*m_PoiState, &MissionStep::ZiderIsWaiting, DialogConfig::DialogExtras::ZiderIsWaiting);
    if (m_ZiderWaitingSpot)
        m_ZiderWaitingSpot->SetActive(isZiderWaiting);
    else if (isZiderWaiting)
        Log::Warning("POI '{}' expects waiting Zider but has no Zider waiting spot assigned.", ID());
    OnUIChanged();
    m_DebugText = DebugTextOf(*m_PoiState);
}

void OnScenePOI::OnUIChanged() {
    // The order of these conditions matters: IsIconHidden dereferences the state, so it may be
    // asked only once the state is known to exist.
    const bool hasPrompt = m_PoiState && m_PoiState->HasAnyMeaning() && !IsIconHidden();
    Ref<UIGameplayInteractions>& prompt = m_UIInteractionsPopupInstance;
    // The prompt is first created when it has something to show on screen. From then on it is
    // kept, and an offer that ends hides it through the update below.
    if (!prompt && hasPrompt && m_IsUIVisible)
        prompt = UIGameplayInteractions::Create(NotificationTarget());
    if (prompt)
        prompt->UpdateVisualsData(hasPrompt && m_IsUIVisible, m_PlayerIsInsideTrigger, m_SpeedIsLowEnough,
                                  hasPrompt && m_PoiState->IsImportant(), hasPrompt ? Handler() : nullptr);
}

bool OnScenePOI::IsIconHidden() const {
    return OfferSays(*m_PoiState, &MissionStep::HideIcon, DialogConfig::DialogExtras::HideIcon) ||
           ServesInPassing(*m_PoiState);
}

bool OnScenePOI::ShouldActivateAutomatically() const {
    return OfferSays(*m_PoiState, &MissionStep::AutoActivatePOI, DialogConfig::DialogExtras::ActivateAutomatically) ||
           ServesInPassing(*m_PoiState);
}

void OnScenePOI::OnFrame() {
    const bool isOnScreen = PromptConditions::IsOnScreen(GetObject().Position());
    // Visibility is polled each frame, but the prompt is touched only when it changes.
    if (std::exchange(m_IsUIVisible, isOnScreen) != isOnScreen)
        OnUIChanged();
    if (m_PoiStateHandler)
        m_PoiStateHandler->RecoverLostChain();
    // The exchange yields the old value, so it is false in the first frame and a teleport's offer
    // is taken in the second at the earliest. It stands first so that the flag is set whatever the
    // other conditions say. While the road isn't free the target stays set, and the next frame
    // tries again.
    if (std::exchange(m_FullUpdateDone, true) && m_PoiStateHandler && s_TeleportTargetPOI == ID() &&
        Turn::IsRoadFree()) {
        // Cleared before the offer is taken, so that one teleport takes it once.
        s_TeleportTargetPOI.clear();
        m_PoiStateHandler->OnPlayerTriesToExecute(true, false, false);
    }
}

// Also serves the truck's entry, since OnTriggerEnter forwards here. A point without a handler
// ignores the truck.
void OnScenePOI::OnTriggerStay(Collider& other) {
    if (!m_PoiStateHandler || !CollisionDetector::IsMainCollider(other))
        return;
    const bool isSlow = PromptConditions::IsTruckSlowEnough();
    if (!m_PlayerIsInsideTrigger || m_SpeedIsLowEnough != isSlow) {
        m_PlayerIsInsideTrigger = true;
        m_SpeedIsLowEnough = isSlow;
        OnUIChanged();
    }
    // This is asked again for as long as the truck stays, so an automatic offer can start later
    // than the entry. A running chain or a suppressed activation holds it back.
    if (m_FullUpdateDone && ShouldActivateAutomatically() && !m_PoiStateHandler->AutoActivationSuppressed &&
        !m_PoiStateHandler->IsChainActive())
        PerformPOIAction();
}

void OnScenePOI::OnTriggerExit(Collider& other) {
    // An exit counts only after a recorded stay. OnTriggerStay records one only with a handler
    // present, which is why the handler is used unchecked below.
    if (!m_PlayerIsInsideTrigger || !CollisionDetector::IsMainCollider(other))
        return;
    m_PlayerIsInsideTrigger = false;
    m_PoiStateHandler->OnPlayerLeftTrigger();
    OnUIChanged();
}

void OnScenePOI::PerformPOIAction() {
    if (m_PoiStateHandler)
        m_PoiStateHandler->OnPlayerTriesToExecute(false, false, false);
}

bool OnScenePOI::DebugOpenExtras(POIExtras extras) {
    return m_PoiStateHandler && m_PoiStateHandler->DebugOpenExtras(extras);
}

void OnScenePOI::ShowDialog(const DialogConfig& dialog, Delegate<void()> onDialogEnded) {
    ShowDialog(dialog.DialogTextId(), {}, std::move(onDialogEnded));
}

void OnScenePOI::ShowDialog(const std::string& dialogId, const std::vector<DialogStage>& dialogStages,
                            Delegate<void()> onDialogEnded) {
    // A point has one dialogue at a time: a new one destroys the one before it.
    if (m_DialogueController)
        m_DialogueController->Destroy();
    m_DialogueController = GetObject().Add<UIDialogueController>();
    // The listener and the texts are set before the start, so that the dialogue has them from its
    // beginning.
    m_DialogueController->OnDialogEnd.Subscribe(std::move(onDialogEnded));
    m_DialogueController->DialogTextId = dialogId;
    m_DialogueController->DialogStages = dialogStages;
    m_DialogueController->StartDialog();
}

void OnScenePOI::SetTeleportTargetPOI(std::string poiName) {
    s_PendingTeleportTargetPOI = std::move(poiName);
    // A new name drops the old binding, so it can't take effect for a scene chosen for an earlier
    // target.
    s_PendingTeleportTargetScene.clear();
}

void OnScenePOI::BindPendingTeleportTargetToScene(std::string sceneName) {
    s_PendingTeleportTargetScene = std::move(sceneName);
}

// Decides for the scene being loaded whether the pending target applies. If point P was bound to
// scene S, loading S makes P the target, while loading another scene leaves no target.
void OnScenePOI::PromotePendingTeleportTarget(const std::string& sceneName) {
    s_TeleportTargetPOI.clear();
    if (sceneName == s_PendingTeleportTargetScene)
        s_TeleportTargetPOI = s_PendingTeleportTargetPOI;
    // The pending name is dropped in both cases, so it can't come into force at a later load.
    SetTeleportTargetPOI("");
}

} // namespace game
