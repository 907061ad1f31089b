#include "game/world/creatures/Bystander.h"

#include "engine/physics/Collider.h"
#include "engine/render/camera/Camera.h"
#include "engine/sound/SoundSource.h"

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
    FIELD(OnPatienceLost);
    STATE(m_IsStartled);
}

namespace {
constexpr float k_Far = 8, k_WordSeconds = 1.3f; // m, s
} // namespace

void Bystander::Startle(Object& truck) {
    if (std::exchange(m_IsStartled, true))
        return;
    StartRoutine(BeStartled(&truck));
}

Routine Bystander::BeStartled(Ref<Object> truck) {
    const Vec3 home = GetObject().Position();
    const auto isNear = [&] { return truck && Distance(truck->Position(), home) < k_Far; };
    CryOut();
    const Vec3 right = truck->Right() * Vec3(1, 0, 1);
    const Vec3 aside = Dot(right, home - truck->Position()) < 0 ? -right : right;
    SetSolid(Leap == 0);
    co_await JumpTo(home + Normalized(aside) * Leap);
    co_await Seconds{k_WordSeconds};
    if (Word)
        Word->SetActive(false);
    if (Leap > 0) {
        while (isNear())
            co_await Seconds{0.5f};
        co_await JumpTo(home);
        SetSolid(true);
    } else {
        co_await Seconds{Patience};
        if (isNear())
            OnPatienceLost.Raise();
    }
    m_IsStartled = false;
}

Routine Bystander::JumpTo(Vec3 target) {
    const Vec3 from = GetObject().Position();
    for (float time = 0; time < LeapSeconds; time += Clock::FrameTime()) {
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
    if (const Ref<Camera> camera = Camera::Main())
        Word->SetRotation(LookRotation((Word->Position() - camera->GetObject().Position()) * Vec3(1, 0, 1)));
    Word->SetActive(true);
}

void Bystander::SetSolid(bool isSolid) const {
    for (const Ref<Collider>& collider : GetObject().GetAll<Collider>())
        collider->SetEnabled(isSolid);
}

} // namespace game
