#include "game/cargo/packing/PackingPreview.h"

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/truck/PlayerSetup.h"

namespace game {

namespace {

constexpr float k_JoltTime = 0.9f; // seconds
constexpr int k_Jolts = 4, k_Bumps = 3;
constexpr float k_BumpTime = 0.35f, k_BumpHeight = 0.03f;
constexpr float k_ShakeTime = k_Jolts * k_JoltTime + k_Bumps * k_BumpTime;
constexpr float k_RestTime = 0.5f; // seconds in which the load comes to lie after that

// Where the load is thrown, from 0 to 1: braking, pulling away, and a bend to either side.
Vec3 ThrowAt(float time) {
    constexpr Vec3 k_Ways[k_Jolts] = {k_Forward, -k_Forward, k_Right, -k_Right};
    const float jolt = time / k_JoltTime;
    return jolt < k_Jolts ? k_Ways[int(jolt)] * std::sin(k_Pi * (jolt - std::floor(jolt))) : Vec3(0);
}

float RiseAt(float time) {
    const float bump = (time - k_Jolts * k_JoltTime) / k_BumpTime;
    return bump > 0 && bump < k_Bumps ? k_BumpHeight * Square(std::sin(k_Pi * bump)) : 0;
}

} // namespace

bool PackingPreview::IsOver() const {
    return IsRunning() && m_Time > k_ShakeTime + k_RestTime;
}

void PackingPreview::Start(CargoController::Items items) {
    const PackingViewManager& packing = *PackingViewManager::ActiveInstance();
    const Ref<Object> root = Object::Create("PackingPhysicsSimulation");
    root->SetActive(false); // the copies wake when they are complete
    m_PhysicsScene = root->Add<PhysicsScene>();
    m_Time = 0;

    DuplicateStaticColliders(*packing.Root3D);
    PlayerSetup& truck = *packing.PlayerSetup;
    truck.SetPackingTrunkFull();
    truck.SetPackingBodyFull();
    DuplicateObject(packing.CarRigidbody->GetObject());
    m_Bodies.front()->SetKinematic(true); // it has no wheels here
    m_TruckPose = {packing.CarRigidbody->GetObject().Position(), packing.CarRigidbody->GetObject().Rotation()};
    truck.SetPackingTrunkDither();
    truck.SetPackingBodyDither();
    for (const PackageItemContent& item : items)
        if (item.InstantiatedObject)
            DuplicateObject(*item.InstantiatedObject);
    root->SetActive(true);
}

// Only what is seen or felt is left on it: a copy has no sounds, wheels or cargo record.
Ref<Object> PackingPreview::CopyInert(const Object& original) const {
    const Ref<Object> copy = original.Copy(original.Position(), original.Rotation(), &m_PhysicsScene->GetObject());
    copy->SetLocalScale(original.Scale());
    for (const Ref<Component>& part : copy->FindAllInChildren<Component>(Search::IncludeInactive))
        if (!part.As<Collider>() && !part.As<RigidBody>() && !part.As<MeshRenderer>())
            part->DestroyNow();
    return copy;
}

void PackingPreview::DuplicateStaticColliders(const Object& stage) const {
    const Object* last = nullptr; // an object may have several
    for (const Ref<Collider>& collider : stage.FindAllInChildren<Collider>()) {
        if (!collider->IsEnabled() || collider->IsTrigger() || collider->Body() || last == &collider->GetObject())
            continue;
        last = &collider->GetObject();
        const Ref<Object> copy = CopyInert(*last);
        for (const Ref<Object>& child : std::vector(copy->Children()))
            child->DestroyNow();
        for (const Ref<MeshRenderer>& renderer : copy->GetAll<MeshRenderer>())
            renderer->DestroyNow();
    }
}

void PackingPreview::DuplicateObject(Object& original) {
    if (const Ref<RigidBody> body = CopyInert(original)->FindInChildren<RigidBody>(Search::IncludeInactive)) {
        body->SetKinematic(false);
        body->SetInterpolates(false);
        m_Bodies.push_back(body);
        m_Ups.push_back(glm::inverse(body->GetObject().Rotation()) * k_Up);
    }
    original.SetActive(false);
    m_Hidden.push_back(&original);
}

void PackingPreview::Step() {
    const float seconds = std::min(Clock::UnscaledFrameTime(), MaxPhysicsSimulationStep);
    if (!m_PhysicsScene || seconds <= 0)
        return;
    m_Time += seconds;
    Shake();
    m_PhysicsScene->Simulate(seconds);
}

// The truck only nods and leans, as it does on a road. What it would do to its load there is done to that directly.
void PackingPreview::Shake() {
    constexpr float k_Throw = 5; // m/s²
    constexpr float k_Lean = 3;  // degrees
    constexpr float k_Steepest = 0.85f;
    const Vec3 way = ThrowAt(m_Time);
    m_Bodies.front()->MoveTo(m_TruckPose.Position + k_Up * RiseAt(m_Time));
    m_Bodies.front()->TurnTo(FromEuler(Vec3(way.z, 0, -way.x) * k_Lean) * m_TruckPose.Rotation);
    for (size_t i = 1; i < m_Bodies.size(); ++i)
        if ((m_Bodies[i]->Rotation() * m_Ups[i]).y > k_Steepest) // what has toppled isn't thrown upright again
            m_Bodies[i]->AddForce(way * k_Throw, ForceKind::Acceleration);
}

void PackingPreview::Stop() {
    if (const Ref<PhysicsScene> scene = std::exchange(m_PhysicsScene, nullptr))
        scene->GetObject().Destroy();
    m_Bodies.clear();
    m_Ups.clear();
    for (const Ref<Object>& original : std::exchange(m_Hidden, {}))
        if (original)
            original->SetActive(true);
}

} // namespace game
