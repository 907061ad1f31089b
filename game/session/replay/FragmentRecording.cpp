/*
 * Writes the frames of one scene visit: input frames when asked, and physics frames with the state
 * of the truck and of the keyed packages. Packages already there get their keys while the header
 * is built, later ones when the tracker reports them, and states and events refer to them by key.
 * Spawns and despawns wait in a queue until a physics frame or Close takes them. A single frame
 * object is filled again for each write.
 */
#include "game/session/replay/FragmentRecording.h"

#include "engine/physics/RigidBody.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Prefs.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/cargo/PackageTracker.h"
#include "game/session/GameProgressController.h"
#include "game/truck/PlayerCar.h"

namespace game::Autoplay {

namespace {

int16_t HitPoints(const PackageIdentifier& package) {
    // Without the clamp the cast would wrap: 40000 would turn into -25536, where it now becomes
    // 32767.
    return int16_t(std::clamp<int>(package.CurrentHP(), INT16_MIN, INT16_MAX));
}

PackageFrameState StateOf(const PackageIdentifier& package, uint16_t key) {
    const Object& object = package.GetObject();
    PackageFrameState state{key, object.Position(), object.Rotation()};
    state.Hp = HitPoints(package);
    state.Flags = package.InsideTrunk() ? PackageFrameState::InsideTrunk : 0;
    if (const Ref<RigidBody> body = package.Rigidbody()) {
        state.Velocity = body->Velocity();
        state.AngularVelocity = body->AngularVelocity();
        // Tells a package at rest from one without a body, whose velocities are left at their
        // defaults.
        state.Flags |= PackageFrameState::RigidbodyAlive;
    }
    return state;
}

} // namespace

FragmentRecording::FragmentRecording(const Path& path) : m_Writer(path, BuildHeader()) {
    // The header has given out its keys by now, so the packages listed there aren't announced as
    // spawned too.
    PackageTracker::Registered.Subscribe(this, &FragmentRecording::OnPackageRegistered);
    PackageTracker::Unregistered.Subscribe(this, &FragmentRecording::OnPackageUnregistered);
}

FragmentHeader FragmentRecording::BuildHeader() {
    FragmentHeader header{{FragmentHeader::CurrentFormatVersion, std::string(Platform::Version()), Platform::BuildId(),
                           Clock::StepLength()}};
    for (const std::string& key : GameProgressController::SaveKeys())
        header.prefs.push_back({key, Prefs::GetString(key)});
    for (const Package& package : PackageTracker::ActivePackages())
        if (package)
            header.packagesDict.push_back({GiveKey(package), package->ID(), package->Source(), package->CounterId()});
    return header;
}

void FragmentRecording::WriteInputFrame() {
    // Pending events aren't taken here; Close moves them into the frame itself before it calls
    // this.
    m_Frame.Input = m_Input.TakeFrame();
    Write(FrameKind::Input);
}

void FragmentRecording::WritePhysicsFrame() {
    const Ref<PlayerCar> car = PlayerCar::ActiveInstance();
    // Without a truck the events stay queued for a later physics frame or for Close.
    if (!car || !car->CarRigidbody)
        return;
    const RigidBody& body = *car->CarRigidbody;
    m_Frame.CarPosition = body.Position();
    m_Frame.CarRotation = body.Rotation();
    m_Frame.CarVelocity = body.Velocity();
    m_Frame.CarAngularVelocity = body.AngularVelocity();
    m_Frame.Packages.clear();
    for (const auto& [package, key] : m_PackageKeys)
        if (package)
            m_Frame.Packages.push_back(StateOf(*package, key));
    // Unless too many wait, a spawn lands in the same frame as the first state of its package, and
    // playback handles events before poses.
    TakePendingEvents();
    Write(FrameKind::Physics);
}

void FragmentRecording::Close(SceneEndReason reason) {
    m_PendingEvents.push_back({{.Type = FragmentEventType::SceneEnded, .EndReason = reason}});
    // The sentinel was queued last, so it ends up in the last frame however many are needed. Input
    // frames serve here because they need no truck.
    while (!m_PendingEvents.empty()) {
        TakePendingEvents();
        WriteInputFrame();
    }
    m_Writer.Close();
}

uint16_t FragmentRecording::GiveKey(Package package) {
    // A key isn't handed back on despawn: after keys 0 to 5, the next package gets 6 even if 3 has
    // gone.
    return m_PackageKeys.emplace_back(package, m_NextPackageKey++).second;
}

void FragmentRecording::OnPackageRegistered(Package package) {
    if (std::ranges::count(m_PackageKeys, package, &std::pair<Package, uint16_t>::first) > 0)
        return;
    const Object& object = package->GetObject();
    m_PendingEvents.push_back({{FragmentEventType::PackageSpawned, GiveKey(package), package->ID(), package->Source(),
                                package->CounterId(), object.Position(), object.Rotation(), HitPoints(*package)},
                               package});
}

void FragmentRecording::OnPackageUnregistered(Package package) {
    const auto keyed = std::ranges::find(m_PackageKeys, package, &std::pair<Package, uint16_t>::first);
    if (keyed == m_PackageKeys.end())
        return;
    // Holds no package reference, so TakePendingEvents doesn't try to refresh its identity.
    m_PendingEvents.push_back({{FragmentEventType::PackageDespawned, keyed->second}});
    m_PackageKeys.erase(keyed);
}

void FragmentRecording::TakePendingEvents() {
    const size_t count = std::min(m_PendingEvents.size(), ReplayFrame::k_MostEvents);
    if (count < m_PendingEvents.size())
        Log::Warning("[REC] Too many events in a single frame ({0}), splitting.", m_PendingEvents.size());
    for (auto& [event, package] : std::span(m_PendingEvents).first(count)) {
        if (package) {
            // Read again at the time of writing, as both may have been set after registration;
            // pose and hit points stay those of the registration.
            event.Source = package->Source();
            event.CounterId = package->CounterId();
        }
        m_Frame.Events.push_back(std::move(event));
    }
    // What didn't fit stays in front, in its order, for the next frame.
    m_PendingEvents.erase(m_PendingEvents.begin(), m_PendingEvents.begin() + count);
}

void FragmentRecording::Write(FrameKind kind) {
    m_Frame.Kind = kind;
    m_Frame.Time = Clock::RealTime() - m_StartRealtime;
    m_Writer.WriteFrame(m_Frame);
    ++m_Frame.Index;
    // Only the events are dropped, or the next frame would repeat them.
    m_Frame.Events.clear();
}

} // namespace game::Autoplay
