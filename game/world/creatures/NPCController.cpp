/*
 * Plays a list of actions one after another when a horn is heard. OnFrame picks the list and
 * StartHornActions rewinds it; PerformAction then starts a tween or a jump routine, whose end
 * calls OnActionComplete, which moves on to the next action. The running list, its index and the
 * active tween or routine are shared state, so whatever is running has to be stopped before
 * another list begins. Targets are offsets from the position drawn in OnCreate.
 */
#include "game/world/creatures/NPCController.h"

#include "engine/animation/Animator.h"
#include "engine/animation/PathTween.h"
#include "engine/animation/Tween.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Validation.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/world/Chance.h"
#include "game/world/creatures/Earshot.h"
#include "game/world/creatures/NPCHornReceiver.h"

namespace game {

DESCRIBE(NPCController::NPCAction) {
    FIELD(Action);
    FIELD(Targets);
    FIELD(MinDuration);
    FIELD(Duration);
    FIELD(Name);
    FIELD(TargetInt);
}

DESCRIBE(NPCController) {
    BASE(Component);
    FIELD(Kind);
    FIELD(ActionsForSmallHorn);
    FIELD(ActionsForBigHorn);
    FIELD(MoveSpeed);
    FIELD(RunSpeed);
    FIELD(JumpTime);
    FIELD(JumpHeight);
    FIELD(TriggerForJump);
    FIELD(ParamNameForSpeed);
    FIELD(StartWithinBox);
    FIELD(StartRotationMin);
    FIELD(StartRotationMax);
    FIELD(StartScaleMinMax);
    FIELD(AnimatorToControl);
    FIELD(RigidbodyToControl);
    FIELD(PathsAreEdited);
    STATE(m_SmallHornWasSet);
    STATE(m_BigHornWasSet);
    OPERATION(StartHornActions);
    OPERATION(ReactsOnlyToBigHorn);
}

namespace {

constexpr int k_Standing = 0, k_Walking = 1, k_Running = 2;
constexpr float k_ShortestWait = 0.0001f, k_RestoreSeconds = 0.2f;
// With a JumpTime of 2 the turn takes 0.4 s.
constexpr float k_JumpTurnShare = 0.2f; // of the jump, in which it turns to its way

bool Travels(NPCActionType action) {
    return action == NPCActionType::MoveTo || action == NPCActionType::RunTo || action == NPCActionType::JumpTo;
}

} // namespace

void NPCController::OnCreate() {
    Object& self = GetObject();
    m_StartRotation = FromEuler(self.Euler() + PhysicsChance::PointIn({StartRotationMin, StartRotationMax}));
    // This drawn point, not the authored one, is the origin of the targets, so whole paths shift
    // along with the start.
    m_InitialPosition = PhysicsChance::PointIn(Bounds::Around(self.Position(), StartWithinBox));
    self.SetPose(*m_InitialPosition, m_StartRotation);
    // One factor for all axes, so the proportions stay.
    self.SetLocalScale(self.LocalScale() * PhysicsChance::Between(StartScaleMinMax));
    m_ParentHornReceiver = self.FindInParents<NPCHornReceiver>();
}

void NPCController::OnFrame() {
    if (!AnimatorToControl || m_BigHornWasSet)
        return;
    // A creature in a herd goes by the herd's flags, not by its own distance, so all of them react
    // to the same horn.
    const NPCHornReceiver* herd = m_ParentHornReceiver.Get();
    const HeardHorn heard = !herd                      ? HornHeardAt(GetObject())
                            : herd->BigHornActivated   ? HeardHorn::Big
                            : herd->SmallHornActivated ? HeardHorn::Small
                                                       : HeardHorn::None;
    // The small horn's flag isn't asked here, which lets the big horn interrupt a small reaction.
    // Without big actions, the big horn falls through to the small list, and that runs once.
    if (heard == HeardHorn::Big && !ActionsForBigHorn.empty())
        StartHornActions(true);
    else if (heard != HeardHorn::None && !m_SmallHornWasSet && !ActionsForSmallHorn.empty())
        StartHornActions(false);
}

void NPCController::StartHornActions(bool tryUsingBigHorn) {
    const bool isBig = tryUsingBigHorn && !ActionsForBigHorn.empty();
    // Otherwise the old action could still complete and advance the index of the new list.
    StopRunningActions();
    if (AnimatorToControl)
        AnimatorToControl->SetEnabled(true); // it may be sleeping
    // An interrupted walk or run never reaches the step that sets this back.
    SetParameter(ParamNameForSpeed, k_Standing);
    m_ExecutedActions = isBig ? &ActionsForBigHorn : &ActionsForSmallHorn;
    // OnActionComplete counts up before it reads, so -1 makes it begin with action 0.
    m_ExecutedActionIndex = -1;
    (isBig ? m_BigHornWasSet : m_SmallHornWasSet) = true;
    if (const Ref<AchievementManager> achievements = AchievementManager::ActiveInstance();
        achievements && isBig && Kind == NPCKind::Boar)
        achievements->ReportBoarScared();
    OnActionComplete();
}

void NPCController::StopRunningActions() {
    // The member is emptied before the kill, so it no longer refers to the tween while that is
    // being ended.
    if (const Ref<Tween> tween = std::exchange(m_ActiveTween, nullptr))
        tween->Kill();
    std::exchange(m_ActiveCoroutine, {}).Stop();
}

// Also called directly by actions that take no time, so several of them can run within one call.
// Past the last action nothing starts, and the creature stays as it is.
void NPCController::OnActionComplete() {
    m_ActiveTween = nullptr;
    m_ActiveCoroutine = {};
    if (++m_ExecutedActionIndex < std::ssize(*m_ExecutedActions))
        PerformAction((*m_ExecutedActions)[m_ExecutedActionIndex]);
}

// An action that starts nothing and doesn't complete ends the list.
void NPCController::PerformAction(const NPCAction& action) {
    // The code below reads the first target without asking.
    if (Travels(action.Action) && action.Targets.empty())
        return;
    switch (action.Action) {
    case NPCActionType::Wait:
        if (action.Duration > k_ShortestWait)
            StartTween().Wait(action.Duration);
        break;
    case NPCActionType::RandomWait:
        if (action.Duration > k_ShortestWait)
            StartTween().Wait(PhysicsChance::Between({action.MinDuration, action.Duration}));
        break;
    case NPCActionType::LookAtPlayer:
        // The rotation is worked out once, here: the creature turns to where the player was at the
        // start and doesn't follow. Without a camera or something it follows, the list ends.
        if (const Ref<CameraZoom> camera = CameraZoom::ActiveInstance(); camera && camera->Follow)
            StartTurning(Facing(camera->Follow->Position()), action.Duration);
        break;
    case NPCActionType::SetAnimTrigger:
    case NPCActionType::SetAnimInt:
        // Triggers are integers too, set to 1. Nothing here sets them back; a later SetAnimInt
        // with the same name can.
        SetParameter(action.Name, action.Action == NPCActionType::SetAnimInt ? action.TargetInt : 1);
        OnActionComplete();
        break;
    case NPCActionType::MoveTo:
        PerformTranslationAction(action, MoveSpeed, k_Walking);
        break;
    case NPCActionType::RunTo:
        PerformTranslationAction(action, RunSpeed, k_Running);
        break;
    case NPCActionType::JumpTo:
        SetParameter(TriggerForJump, 1);
        // A jump goes to the first target alone, from wherever the creature stands now.
        m_ActiveCoroutine =
            StartRoutine(JumpToPoint(GetObject().Position(), TransformTarget(action.Targets[0], false)));
        break;
    case NPCActionType::RestoreStartRotation:
        StartTurning(m_StartRotation, k_RestoreSeconds);
        break;
    }
}

// Turns towards the first point, then walks the whole path at an even speed. From its start via
// offsets (3, 0, 0) and (3, 0, 4) the length is 3 + 4 = 7, which takes 3.5 s at a speed of 2.
void NPCController::PerformTranslationAction(const NPCAction& action, float speed, int gait) {
    std::vector<Vec3> path;
    float length = 0;
    for (const Vec3& target : action.Targets) {
        const Vec3 point = TransformTarget(target, false);
        length += Distance(path.empty() ? GetObject().Position() : path.back(), point);
        path.push_back(point);
    }
    StartTurning(Facing(path.front()), action.Duration)
        .Call([this, gait] { SetParameter(ParamNameForSpeed, gait); })
        .Drive(PathTween(GetObject(), path), length / speed, Ease::Linear)
        .Call([this] { SetParameter(ParamNameForSpeed, k_Standing); });
}

// Both points are taken by value: the routine lives on over many frames, when references to the
// caller's temporaries would dangle.
Routine NPCController::JumpToPoint(Vec3 source, Vec3 target) {
    const float start = Clock::GameTime();
    const Vec3 forward = GetObject().Forward(), way = Normalized(target - source);
    for (float progress = 0; progress < 1;) {
        // A JumpTime of 0 would divide by zero; it lands at once instead.
        progress = JumpTime > 0 ? Clamp01((Clock::GameTime() - start) / JumpTime) : 1;
        // The sine adds nothing at either end and the full JumpHeight halfway.
        GetObject().SetPosition(Lerp(source, target, progress) + k_Up * (std::sin(progress * k_Pi) * JumpHeight));
        // Facing subtracts the position again, so just the blended direction counts.
        GetObject().SetRotation(Facing(GetObject().Position() + Lerp(forward, way, progress / k_JumpTurnShare)));
        // Even a jump without duration waits here once, so it doesn't complete inside the
        // StartRoutine call, before the handle is stored.
        co_await NextFrame{};
    }
    // In floats the sine of pi isn't quite 0, so the landing is set exactly.
    GetObject().SetPosition(target);
    OnActionComplete();
}

// Ties the end of the tween to the next action and keeps hold of it for StopRunningActions.
// Callers append their steps to the result.
Tween& NPCController::StartTween() {
    m_ActiveTween = Tween::Start(*this).OnComplete([this] { OnActionComplete(); });
    return *m_ActiveTween;
}

Tween& NPCController::StartTurning(const Quat& rotation, float seconds) {
    return StartTween().To<Quat>([this] { return GetObject().Rotation(); },
                                 [this](Quat now) { GetObject().SetRotation(now); }, rotation, seconds);
}

// The height difference counts too, so a higher point tilts the creature up. On the point itself
// there is no direction, and the rotation stays.
Quat NPCController::Facing(const Vec3& point) const {
    const Vec3 way = Normalized(point - GetObject().Position());
    return way == Vec3(0) ? GetObject().Rotation() : LookRotation(way);
}

void NPCController::SetParameter(const std::string& name, int value) const {
    if (AnimatorToControl && !name.empty())
        AnimatorToControl->SetInteger(name, value);
}

// The offset form ignores rotation and scale, so the random start rotation doesn't bend a path.
// Before OnCreate has drawn a position, the current one serves as origin.
Vec3 NPCController::TransformTarget(const Vec3& target, bool useFullTransform) const {
    return useFullTransform ? GetObject().PointToWorld(target)
                            : target + m_InitialPosition.value_or(GetObject().Position());
}

Vec3 NPCController::InverseTransformTarget(const Vec3& point, bool useFullTransform) const {
    return useFullTransform ? GetObject().PointToLocal(point)
                            : point - m_InitialPosition.value_or(GetObject().Position());
}

void NPCController::ModifyPathPositions(const std::function<Vec3(const Vec3&)>& modify) {
    for (auto* actions : {&ActionsForSmallHorn, &ActionsForBigHorn})
        for (NPCAction& action : *actions)
            if (Travels(action.Action) || action.Action == NPCActionType::SetAnimInt)
                std::ranges::transform(action.Targets, action.Targets.begin(), modify);
}

void NPCController::Validate(Validation& validation) {
    for (const auto* actions : {&ActionsForSmallHorn, &ActionsForBigHorn})
        if (std::ranges::any_of(*actions, [](const NPCAction& it) { return Travels(it.Action) && it.Targets.empty(); }))
            validation.Error("{} moves or jumps without Targets", Label());
    // Both speeds divide a path's length to give its duration.
    if (MoveSpeed <= 0 || RunSpeed <= 0)
        validation.Error("{} needs speeds above 0", Label());
}

} // namespace game
