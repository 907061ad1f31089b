/*
 * Turns trigger and collision callbacks alike into stay and exit reports for the detectors on the
 * touched object. It remembers which detectors it has reported to, so that OnDisable can send them
 * the exits that would otherwise be missing. After that, contacts are ignored until the volume is
 * active again.
 */
#include "game/truck/surface/SurfaceController.h"

#include "engine/core/Lists.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "game/truck/surface/SurfaceDetector.h"

namespace game {

DESCRIBE(SurfaceController) {
    BASE(Component);
    FIELD(DetectedSurface);
}

void SurfaceController::OnCreate() {
    m_ReportedDetectors.reserve(8);
}

void SurfaceController::OnDisable() {
    // Loops over a copy, so that whatever an exit sets off may change the list without breaking
    // the iteration.
    for (const Ref<SurfaceDetector>& detector : std::vector(m_ReportedDetectors))
        if (detector)
            detector->ReportExitFromSurface(*this);
    m_ReportedDetectors.clear();
}

void SurfaceController::OnCollisionEnter(const Collision& collision) {
    ReportStay(*collision.collider);
}

void SurfaceController::OnCollisionStay(const Collision& collision) {
    ReportStay(*collision.collider);
}

void SurfaceController::OnCollisionExit(const Collision& collision) {
    ReportExit(*collision.collider);
}

// Contacts also reach a disabled volume, which has let its detectors go and must not take them back.
template <class Action>
void SurfaceController::ForEachMatchingDetector(Collider& other, const Action& action) {
    if (!IsActiveAndEnabled())
        return;
    // One object may carry several detectors, and those set to another kind are passed over.
    other.GetObject().Notify("a surface report", [&](Component& component) {
        auto* detector = dynamic_cast<SurfaceDetector*>(&component);
        if (detector && detector->DetectedSurface == DetectedSurface)
            action(*detector);
    });
}

void SurfaceController::ReportStay(Collider& other) {
    ForEachMatchingDetector(other, [this](SurfaceDetector& detector) {
        // Stays repeat while the contact lasts; a single entry means a single exit from OnDisable.
        AddOnce(m_ReportedDetectors, &detector);
        detector.ReportStayingInSurface(*this);
    });
}

void SurfaceController::ReportExit(Collider& other) {
    ForEachMatchingDetector(other, [this](SurfaceDetector& detector) {
        // Forgotten here, so that a later OnDisable doesn't report the same exit again.
        std::erase(m_ReportedDetectors, Ref(&detector));
        detector.ReportExitFromSurface(*this);
    });
}

} // namespace game
