/*
 * Eases the height of an arch from frame to frame and presses a hollow into it at the truck.
 * OnFrame picks the height to aim for, the camber or 0 under another load, and Shape sends the
 * arch to the deformer's renderers. Shape also puts the deformer's box under the truck and its
 * handle below the box; the deformer turns these poses into matrices later in the frame. RiseAt
 * must keep the same curve as the shader's Rise, or the hollow won't meet the floor.
 */
#include "game/rendering/deformer/SaggingDeck.h"

#include "engine/physics/BoxCollider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Validation.h"
#include "game/rendering/deformer/DynamicDeformer.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(SaggingDeck) {
    BASE(Component);
    FIELD(Deformer);
    FIELD(Length);
    FIELD(Camber);
    FIELD(LongestFade);
}

namespace {

constexpr float k_InSight = 120;                       // metres from the truck
constexpr float k_Approach = 4;                        // metres before the deck at which a load counts
constexpr float k_TruckReach = 3;                      // metres around the truck, in which its own hollow will do
constexpr float k_SettleSpeed = 3, k_RiseSpeed = 0.6f; // m/s
constexpr LayerMask k_Loads = LayerMask::Of(Layer::Packages, Layer::DroppedPackage, Layer::Enemy);

} // namespace

// With a length of 40 and a rise of 0.3, 10 m from the middle gives 0.3 * (1 - 0.0625), about
// 0.28; at 20 m and beyond it is 0.
float SaggingDeck::RiseAt(float z) const {
    return m_Rise * std::max(1 - Square(Square(2 * z / Length)), 0.0f);
}

void SaggingDeck::OnFirstFrame() {
    m_Rise = Camber;
}

void SaggingDeck::OnFrame() {
    const Ref<PlayerCar> car = PlayerCar::ActiveInstance();
    if (!car)
        return;
    const Vec3 truck = car->GetObject().Position();
    if (Distance(truck, GetObject().Position()) > k_InSight)
        return;
    const bool settles = BearsMoreThan(truck);
    // Settling is the faster way: a camber of 0.3 m is gone in 0.1 s and takes 0.5 s to come back.
    m_Rise = MoveTowards(m_Rise, settles ? 0 : Camber, (settles ? k_SettleSpeed : k_RiseSpeed) * Clock::FrameTime());
    Shape(GetObject().PointToLocal(truck));
}

void SaggingDeck::OnDisable() {
    m_Rise = 0;
    Shape({});
}

bool SaggingDeck::IsOnDeck(const Vec3& place) const {
    const Vec3 away = glm::abs(GetObject().PointToLocal(place)), box = Deformer->SourceCollider->Size();
    return away.x < box.x / 2 && away.y < box.y && away.z < Length / 2 + k_Approach;
}

// The sphere only gathers candidates, and IsOnDeck narrows them to the deck's own shape. Height
// doesn't count in the distance from the truck.
bool SaggingDeck::BearsMoreThan(const Vec3& truck) const {
    const auto isBodyOn = [&](const Ref<Collider>& it) {
        const Vec3 place = it->WorldBounds().Center();
        return IsOnDeck(place) && std::hypot(place.x - truck.x, place.z - truck.z) > k_TruckReach;
    };
    std::array<Ref<Collider>, 96> buffer;
    return std::ranges::any_of(
        PhysicsQuery::OverlapSphere(GetObject().Position(), Length / 2 + k_Approach, buffer, {k_Loads}), isBodyOn);
}

void SaggingDeck::Shape(const Vec3& truck) const {
    if (!Deformer || !Deformer->SourceCollider || !Deformer->DeformerTarget)
        return;
    const Vec3 middle = GetObject().Position();
    for (const Ref<MeshRenderer>& renderer : Deformer->AffectedRenderers)
        if (renderer)
            renderer->Properties().Set("_Arch", Vec4(middle.y, middle.z, 2 / Length, m_Rise));

    const Vec3 box = Deformer->SourceCollider->Size() / 2.0f;
    // At either limit the near edge of the box is at the end of the deck, where the rise is 0.
    const float z = Clamp(truck.z, -Length / 2 - box.z, Length / 2 + box.z);
    // It lets go of a truck that falls off or flies, and its ends stay on the banks.
    const float load = 1 - Clamp01(std::max(std::abs(truck.x) - box.x, std::abs(truck.y) - box.y) / 2);
    const float behind = load * RiseAt(z - box.z), ahead = load * RiseAt(z + box.z);
    // The fade should end with the deck: for a length of 40 and half a box of 3, z = 10 gives 7, z
    // = 0 is cut from 17 to 8 by the default limit, and z = 18 is raised from -1 to 3.
    Deformer->DeformationDistance = Clamp(Length / 2 - std::abs(z) - box.z, box.z, LongestFade);
    Deformer->SourceCollider->GetObject().SetLocalPosition({0, 0, z});
    // The mean lowers the middle and the tilt shares out the rest: 0.30 behind and 0.24 ahead
    // lower the box by 0.27, and its ends by about 0.30 and 0.24.
    Deformer->DeformerTarget->SetLocalPose(
        {0, -(behind + ahead) / 2, 0}, AngleAxis(std::atan2(ahead - behind, 2 * box.z) * k_RadiansToDegrees, k_Right));
}

void SaggingDeck::Validate(Validation& validation) {
    if (!Deformer || !Deformer->SourceCollider || !Deformer->DeformerTarget || !(Length > 0))
        validation.Error("it needs a length, and a deformer with a box and a handle");
}

} // namespace game
