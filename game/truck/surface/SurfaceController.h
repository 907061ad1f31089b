// Marks the collider of its object, a trigger or solid ground, as one kind of surface, and tells the detectors of that
// kind that touch it.
#pragma once

#include "game/Game.h"
#include "game/truck/surface/SurfaceType.h"

namespace game {

class SurfaceDetector;

class SurfaceController final : public Component {
    DESCRIBED(SurfaceController)

    void OnCreate() override;
    void OnDisable() override;
    void OnTriggerEnter(Collider& other) override { ReportStay(other); }
    void OnTriggerStay(Collider& other) override { ReportStay(other); }
    void OnTriggerExit(Collider& other) override { ReportExit(other); }
    void OnCollisionEnter(const Collision& collision) override;
    void OnCollisionStay(const Collision& collision) override;
    void OnCollisionExit(const Collision& collision) override;

    SurfaceType DetectedSurface = SurfaceType::Roadside;

private:
    template <class Action>
    void ForEachMatchingDetector(Collider& other, const Action& action);
    void ReportStay(Collider& other);
    void ReportExit(Collider& other);

    std::vector<Ref<SurfaceDetector>> m_ReportedDetectors;
};

} // namespace game
