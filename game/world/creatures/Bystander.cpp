/*
 * Moves a creature out of the truck's way, by two paths. Startle starts BeStartled: a cry, then
 * for those with a Leap a jump aside, and back once the truck is gone. Those without go on to
 * MakeRoom, which OnFrame also starts when a horn is heard; it waits, tests the way again and sets
 * the herd or the creature itself moving. m_IsStartled and m_IsMakingRoom keep either path from
 * being started twice at once.
 */
#include "game/world/creatures/Bystander.h"

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/render/camera/Camera.h"
#include "engine/sound/SoundSource.h"
#include "game/truck/PlayerCar.h"
#include "game/world/creatures/Earshot.h"
#include "game/world/creatures/NPCController.h"
#include "game/world/creatures/NPCHornReceiver.h"

namespace game {

DESCRIBE(Bystander) {
    BASE(Component);
    FIELD(Leap);
    FIELD(LeapHeight);
    FIELD(LeapSeconds);
    FIELD(Patience);
    FIELD(Cries);
    FIELD(Voice);
    FIELD(Word);
    STATE(m_IsStartled);
}

namespace {

constexpr float k_Far = 8, k_WordSeconds = 1.3f;      // m, s
constexpr float k_Lane = 1.9f, k_Ahead = 7;           // m from the truck's middle
constexpr float k_Aside = 3.6f, k_HornSeconds = 1.5f; // m, s

std::vector<Ref<NPCController>> HerdOf(const NPCController& creature) {
    const Ref<NPCHornReceiver> herd = creature.GetObject().FindInParents<NPCHornReceiver>();
    return (herd ? herd->GetObject() : creature.GetObject()).FindAllInChildren<NPCController>();
}

} // namespace

void Bystander::Startle(Object& truck, float secondsLeft) {
    if (std::exchange(m_IsStartled, true))
        return;
    StartRoutine(BeStartled(&truck, secondsLeft));
}

// Those that don't leap: a herd first answers the horn as one.
void Bystander::OnFrame() {
    if (Leap > 0 || m_IsMakingRoom || HornHeardAt(GetObject()) == HeardHorn::None)
        return;
    if (Object& truck = PlayerCar::ActiveInstance()->GetObject(); IsInTheWayOf(truck))
        StartRoutine(MakeRoom(&truck, k_HornSeconds));
}

Routine Bystander::BeStartled(Ref<Object> truck, float secondsLeft) {
    const Vec3 home = GetObject().Position();
    const auto isNear = [&] { return truck && Distance(truck->Position(), home) < k_Far; };
    CryOut();
    const Vec3 right = truck->Right() * Vec3(1, 0, 1);
    // Picks the side it already stands on. One 1 m left of the truck's middle lands 1 + 1.8 = 2.8
    // m away with the default Leap, outside k_Lane.
    const Vec3 aside = Dot(right, home - truck->Position()) < 0 ? -right : right;
    // A leaper with more time than the jump takes stays solid through it; after landing it isn't
    // solid until it is back home.
    SetSolid(Leap == 0 || secondsLeft > LeapSeconds); // the truck brakes for whoever is
    co_await JumpTo(home + Normalized(aside) * Leap);
    SetSolid(Leap == 0);
    co_await Seconds{k_WordSeconds};
    if (Word)
        Word->SetActive(false);
    if (Leap > 0) {
        // The distance is measured from home, where it will land, not from where it stands now.
        while (isNear())
            co_await Seconds{0.5f};
        co_await JumpTo(home);
        SetSolid(true);
    } else if (!m_IsMakingRoom) {
        // Not awaited, so m_IsStartled clears at once and it can cry out again while its Patience
        // runs.
        StartRoutine(MakeRoom(truck, Patience));
    }
    m_IsStartled = false;
}

Routine Bystander::MakeRoom(Ref<Object> truck, float afterSeconds) {
    m_IsMakingRoom = true;
    co_await Seconds{afterSeconds};
    m_IsMakingRoom = false;
    const Ref<NPCController> legs = Get<NPCController>();
    if (!truck || !legs || !IsInTheWayOf(*truck))
        co_return;
    // The herd's answer to the horn comes first; running aside is left for a creature that has
    // answered already or heeds only the big horn.
    if (!legs->HasAnsweredHorn() && !legs->ReactsOnlyToBigHorn()) {
        for (const Ref<NPCController>& other : HerdOf(*legs))
            if (!other->HasAnsweredHorn())
                other->StartHornActions(false);
        co_return;
    }
    const Vec3 place = truck->PointToLocal(GetObject().Position());
    // Keeps its place along the truck and moves only sideways: an x of -0.5 becomes -3.6, past the
    // 1.9 of k_Lane.
    const Vec3 aside = truck->PointToWorld({std::copysign(k_Aside, place.x), 0, place.z});
    const auto ground = PhysicsQuery::Line(aside + 3.0f * k_Up, aside - 5.0f * k_Up, {LayerMask::Of(Layer::Ground)});
    legs->RunTo(ground ? ground->point : aside);
}

bool Bystander::IsInTheWayOf(const Object& truck) const {
    const Vec3 place = truck.PointToLocal(GetObject().Position());
    return std::abs(place.x) < k_Lane && std::abs(place.z) < k_Ahead;
}

Routine Bystander::JumpTo(Vec3 target) {
    const Vec3 from = GetObject().Position();
    for (float time = 0; time < LeapSeconds; time += Clock::FrameTime()) {
        // The hop is half a sine wave, highest at share 0.5. The loop ends before share 1, so the
        // target is set exactly afterwards.
        const float share = time / LeapSeconds;
        GetObject().SetPosition(Lerp(from, target, share) + k_Up * LeapHeight * std::sin(share * k_Pi));
        co_await NextFrame{};
    }
    GetObject().SetPosition(target);
}

void Bystander::CryOut() {
    if (Voice && !Cries.Clips.empty())
        Voice->PlayOnce(PickRandom(Cries.Clips), Cries.Volume);
    if (!Word)
        return;
    // Dropping y keeps the word upright while it turns along the camera's view.
    if (const Ref<Camera> camera = Camera::Main())
        Word->SetRotation(LookRotation((Word->Position() - camera->GetObject().Position()) * Vec3(1, 0, 1)));
    Word->SetActive(true);
}

void Bystander::SetSolid(bool isSolid) const {
    for (const Ref<Collider>& collider : GetObject().GetAll<Collider>())
        collider->SetEnabled(isSolid);
}

} // namespace game
