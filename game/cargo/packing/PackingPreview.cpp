/*
 * Builds a second, simulated set of the stage under one root object. Start copies the fixed
 * colliders, the truck and the packages on the grid, and hides the originals of the last two; Step
 * advances the copies; Stop destroys them and shows the originals again. It needs an active
 * PackingViewManager.
 */
#include "game/cargo/packing/PackingPreview.h"

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/render/MeshRenderer.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/dirt/DirtCoat.h"

namespace game {

void PackingPreview::Start(CargoController::Items items) {
    const PackingViewManager& packing = *PackingViewManager::ActiveInstance();
    const Ref<Object> root = Object::Create("PackingPhysicsSimulation");
    root->SetActive(false); // the copies wake when they are complete
    m_PhysicsScene = root->Add<PhysicsScene>();

    DuplicateStaticColliders(*packing.Root3D);
    PlayerSetup& truck = *packing.PlayerSetup;
    // The truck is copied between the two switches, so that the copy is made in its full look and
    // the original goes back to the dithered one.
    truck.SetPackingTrunkFull();
    truck.SetPackingBodyFull();
    DuplicateObject(packing.CarRigidbody->GetObject());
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
        if (!part.As<Collider>() && !part.As<RigidBody>() && !part.As<MeshRenderer>() && !part.As<DirtCoat>())
            part->DestroyNow();
    return copy;
}

void PackingPreview::DuplicateStaticColliders(const Object& stage) const {
    const Object* last = nullptr; // an object may have several
    for (const Ref<Collider>& collider : stage.FindAllInChildren<Collider>()) {
        // Colliders that belong to a body are left out, since DuplicateObject copies the truck and
        // packages whole. Comparing with the last object alone relies on the colliders of one
        // object following one another.
        if (!collider->IsEnabled() || collider->IsTrigger() || collider->Body() || last == &collider->GetObject())
            continue;
        last = &collider->GetObject();
        const Ref<Object> copy = CopyInert(*last);
        // A child with a collider of its own gets its own copy, and would otherwise be there
        // twice.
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
    }
    original.SetActive(false);
    m_Hidden.push_back(&original);
}

void PackingPreview::Step() const {
    // A frame of 0.1 seconds advances the test by 1/30 only: it slows down rather than taking one
    // big step.
    if (m_PhysicsScene)
        m_PhysicsScene->Simulate(std::min(Clock::UnscaledFrameTime(), MaxPhysicsSimulationStep));
}

void PackingPreview::Stop() {
    // Emptying the member ends IsRunning, and makes a second Stop do nothing.
    if (const Ref<PhysicsScene> scene = std::exchange(m_PhysicsScene, nullptr))
        scene->GetObject().Destroy();
    for (const Ref<Object>& original : std::exchange(m_Hidden, {}))
        if (original)
            original->SetActive(true);
}

} // namespace game
