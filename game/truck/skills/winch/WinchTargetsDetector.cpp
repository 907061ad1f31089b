/*
 * Physics callbacks keep a list of the targets inside the sphere, each frame works out which of
 * them are in sight, and GetTarget selects from the latest result. Until Init has handed over the
 * pivot, the frame does nothing. The found, ready and selected states live on the targets
 * themselves, so whatever leaves the list must also lose its found state.
 */
#include "game/truck/skills/winch/WinchTargetsDetector.h"

#include "engine/physics/PhysicsQuery.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/parts/SkillSetting.h"
#include "game/truck/skills/winch/WinchTarget.h"

namespace game {

DESCRIBE(WinchTargetsDetector) {
    BASE(Component);
}

namespace {

Ref<WinchTarget> TargetOf(const Collider& collider) {
    const Ref<Object> parent = collider.GetObject().Parent();
    return parent ? parent->Get<WinchTarget>() : nullptr;
}

} // namespace

void WinchTargetsDetector::Init(const WinchSetup& setup, Ref<Object> winchPivot) {
    Get<SphereCollider>()->SetRadius(setup.Detector_VisibleRange);
    m_WinchPivot = winchPivot;
    m_VisibleAngle = setup.Detector_VisibleAngle;
    m_MinDistance = setup.Detector_MinDistance;
    // Merged into one mask, so that a single line query covers all obstacle layers.
    for (const LayerMask& mask : setup.Detector_ObstaclesLayerMask)
        m_ObstaclesLayerMaskCombined.bits |= mask.bits;
    m_IsInitialized = true;
}

void WinchTargetsDetector::OnTriggerEnter(Collider& other) {
    const Ref<WinchTarget> target = TargetOf(other);
    // The stay callback comes here again for targets already listed, so a known one must stop here
    // or it would be listed twice. The enabled check keeps contacts from refilling the list that
    // OnDisable emptied.
    if (!target || !IsEnabled() || std::ranges::count(m_Targets, target, &InRange::target) > 0)
        return;
    m_Targets.push_back({target, &other});
    target->SetFind(true);
}

void WinchTargetsDetector::OnTriggerExit(Collider& other) {
    if (const Ref<WinchTarget> target = TargetOf(other)) {
        // Compares targets, not colliders: if one of a target's two colliders leaves, the target
        // goes, and the other collider brings it back through the stay callback.
        std::erase_if(m_Targets, [&](const InRange& entry) { return entry.target == target; });
        target->SetFind(false);
    }
}

void WinchTargetsDetector::OnDisable() {
    for (const InRange& entry : m_Targets)
        if (entry.target)
            entry.target->SetFind(false);
    m_Targets.clear();
    m_ReadyTargets.clear();
    // Needs no SetSelect(false), as losing the found state has taken the selection too.
    m_LastTarget = nullptr;
}

void WinchTargetsDetector::OnFrame() {
    const Ref<PlayerCar> car = PlayerCar::ActiveInstance();
    if (!m_IsInitialized || !car)
        return;
    // Has to come before the loop, which uses the targets without a null check.
    DropVanishedTargets();
    // Rebuilt in the order of m_Targets, which is why GetTarget can simply take the front.
    m_ReadyTargets.clear();
    for (const InRange& entry : m_Targets) {
        const bool isReady = IsInSight(car->CarRigidbody->GetObject(), entry.target->GetObject().Position());
        entry.target->SetReady(isReady);
        if (isReady)
            m_ReadyTargets.push_back(entry.target);
    }
}

// A collider that is switched off raises no exit.
void WinchTargetsDetector::DropVanishedTargets() {
    std::erase_if(m_Targets, [](const InRange& entry) {
        if (entry.target && entry.collider && entry.collider->IsActiveAndEnabled())
            return false;
        if (entry.target)
            entry.target->SetFind(false);
        return true;
    });
}

bool WinchTargetsDetector::IsInSight(const Object& truck, const Vec3& target) const {
    const Vec3 pivot = m_WinchPivot->Position();
    // The angle is measured from the truck, but distance and line from the winch pivot. The line
    // query comes last, so it is spared for targets that already fail on the numbers.
    return Angle(truck.Forward(), target - truck.Position()) < m_VisibleAngle &&
           Distance(pivot, target) >= m_MinDistance &&
           !PhysicsQuery::Line(pivot, target, {.layers = m_ObstaclesLayerMaskCombined});
}

Ref<WinchTarget> WinchTargetsDetector::GetTarget() {
    const Ref<WinchTarget> target = m_ReadyTargets.empty() ? nullptr : m_ReadyTargets.front();
    // Stores the new choice and yields the old one, so targets hear of a selection only when it
    // changes. With none ready, the old one is deselected and null returned.
    if (const Ref<WinchTarget> last = std::exchange(m_LastTarget, target); last != target) {
        if (last)
            last->SetSelect(false);
        if (target)
            target->SetSelect(true);
    }
    return target;
}

} // namespace game
