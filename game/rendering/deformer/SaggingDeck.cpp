#include "game/rendering/deformer/SaggingDeck.h"

#include "engine/physics/BoxCollider.h"
#include "engine/scene/Validation.h"
#include "game/rendering/deformer/DynamicDeformer.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(SaggingDeck) {
    BASE(Component);
    FIELD(Deformer);
    FIELD(Camber);
    FIELD(LongestFade);
}

void SaggingDeck::OnFrame() {
    const Ref<PlayerCar> car = PlayerCar::ActiveInstance();
    if (!car || !Deformer->DeformerTarget)
        return;
    const Vec3 truck = GetObject().PointToLocal(car->GetObject().Position());
    const Vec3 box = Deformer->SourceCollider->Size() / 2.0f;
    const float first = Camber.keys.front().time, last = Camber.keys.back().time;
    const float z = Clamp(truck.z, first - box.z, last + box.z);

    // It lets go of a truck that falls off or flies, and its ends stay on the banks.
    const float load = 1 - Clamp01(std::max(std::abs(truck.x) - box.x, std::abs(truck.y) - box.y) / 2);
    const float behind = load * Camber.Evaluate(z - box.z), ahead = load * Camber.Evaluate(z + box.z);
    Deformer->DeformationDistance = Clamp(std::min(z - first, last - z) - box.z, box.z, LongestFade);
    Deformer->SourceCollider->GetObject().SetLocalPosition({0, 0, z});
    Deformer->DeformerTarget->SetLocalPose(
        {0, -(behind + ahead) / 2, 0}, AngleAxis(std::atan2(ahead - behind, 2 * box.z) * k_RadiansToDegrees, k_Right));
}

void SaggingDeck::Validate(Validation& validation) {
    if (!Deformer || !Deformer->SourceCollider || Camber.keys.empty())
        validation.Error("it needs a camber, and a deformer with a box");
}

} // namespace game
