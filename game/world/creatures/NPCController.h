// A creature that answers the horn, once, with a list of actions. The big horn has a list of its own, and cuts in.
#pragma once

#include "game/Game.h"

namespace engine {
class Animator;
class RigidBody;
class Tween;
} // namespace engine

namespace game {

class NPCHornReceiver;

enum class NPCKind { Other, Sheep, Boar };
DESCRIBE_ENUM(NPCKind, Other, Sheep, Boar)

enum class NPCActionType {
    Wait,
    LookAtPlayer,
    SetAnimTrigger,
    MoveTo = 4,
    RunTo,
    JumpTo,
    RestoreStartRotation,
    RandomWait,
    SetAnimInt
};
DESCRIBE_ENUM(NPCActionType, Wait, LookAtPlayer, SetAnimTrigger, MoveTo, RunTo, JumpTo, RestoreStartRotation,
              RandomWait, SetAnimInt)

class NPCController final : public Component {
    DESCRIBED(NPCController)

    struct NPCAction {
        DESCRIBED(NPCAction)

        NPCActionType Action = NPCActionType::Wait;
        std::vector<Vec3> Targets;           // along the world's axes, from where the creature first stood
        float MinDuration = 0, Duration = 0; // of a wait, or of turning; a wait of 0 ends the list
        std::string Name;                    // the animator's parameter
        int TargetInt = 0;
    };

    void StartHornActions(bool tryUsingBigHorn);
    bool ReactsOnlyToBigHorn() const { return ActionsForSmallHorn.empty(); }

    // Between a target and the world: through the creature's whole pose, or else as an offset.
    Vec3 TransformTarget(const Vec3& target, bool useFullTransform) const;
    Vec3 InverseTransformTarget(const Vec3& point, bool useFullTransform) const;
    void ModifyPathPositions(const std::function<Vec3(const Vec3&)>& modify);

    void Validate(Validation& validation) override;

    NPCKind Kind = NPCKind::Other;
    std::vector<NPCAction> ActionsForSmallHorn, ActionsForBigHorn;
    float MoveSpeed = 2, RunSpeed = 4;
    float JumpTime = 2, JumpHeight = 1.5f;
    std::string TriggerForJump;
    std::string ParamNameForSpeed; // 0 standing, 1 walking, 2 running
    // How far from its authored pose and size it may start.
    Vec3 StartWithinBox{0}, StartRotationMin{0}, StartRotationMax{0};
    Vec2 StartScaleMinMax{1};
    Ref<Animator> AnimatorToControl; // without one it never reacts
    Ref<RigidBody> RigidbodyToControl;
    bool PathsAreEdited = false;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override { StopRunningActions(); }

    void StopRunningActions();
    void OnActionComplete();
    void PerformAction(const NPCAction& action);
    void PerformTranslationAction(const NPCAction& action, float speed, int gait);
    Routine JumpToPoint(Vec3 source, Vec3 target);
    Tween& StartTween();
    Tween& StartTurning(const Quat& rotation, float seconds);
    Quat Facing(const Vec3& point) const;
    void SetParameter(const std::string& name, int value) const;

    bool m_SmallHornWasSet = false, m_BigHornWasSet = false;
    Ref<Tween> m_ActiveTween;
    RoutineHandle m_ActiveCoroutine;
    std::optional<Vec3> m_InitialPosition;
    Quat m_StartRotation{1, 0, 0, 0};
    const std::vector<NPCAction>* m_ExecutedActions = nullptr;
    int m_ExecutedActionIndex = -1;
    Ref<NPCHornReceiver> m_ParentHornReceiver;
};

} // namespace game
