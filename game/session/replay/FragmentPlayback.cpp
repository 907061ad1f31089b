/*
 * Feeds one recorded fragment back into the game from a single stream in which input and physics
 * frames are mixed. The per-frame call takes input that is due by the clock; the physics step
 * takes one recorded step, with the driving input before it, and overwrites the motion of truck
 * and packages. Each applied step also sets the replay clock anew. Playback ends on a SceneEnded
 * event, at the end of the stream or after a long stall, and from then on takes no more frames.
 */
#include "game/session/replay/FragmentPlayback.h"

#include "engine/input/Input.h"
#include "engine/physics/RigidBody.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/cargo/PackageTracker.h"
#include "game/input/InputController.h"
#include "game/session/replay/input/ReplayInputInjector.h"
#include "game/truck/PlayerCar.h"

namespace game::Autoplay {

namespace {

void Stomp(Object& object, Ref<RigidBody> body, const Vec3& position, const Quat& rotation, const Vec3& velocity,
           const Vec3& angularVelocity) {
    object.SetPose(position, glm::normalize(rotation));
    if (body) {
        body->SetVelocity(velocity);
        body->SetAngularVelocity(angularVelocity);
    }
}

void StompCar(const ReplayFrame& frame, bool hold) {
    const Ref<PlayerCar> car = PlayerCar::ActiveInstance();
    if (car && car->CarRigidbody)
        Stomp(car->CarRigidbody->GetObject(), car->CarRigidbody, frame.CarPosition, frame.CarRotation,
              hold ? Vec3(0) : frame.CarVelocity, hold ? Vec3(0) : frame.CarAngularVelocity);
}

// These two screens place packages themselves.
bool PackagePositioningSuspended() {
    return InputController::InputActions() &&
           (InputController::PackingInput().Enabled() || InputController::GarageInput().Enabled());
}

} // namespace

FragmentPlayback::FragmentPlayback(FrameStream& frames)
    : m_Frames(frames), m_Packages(frames.Reader().Header().packagesDict) {
    // Replay time starts at the stamp of the first frame, so a recording that begins at 2 s
    // doesn't wait 2 s.
    if (const ReplayFrame* first = frames.Peek())
        m_ResyncTime = first->Time;
}

void FragmentPlayback::ApplyDueInputFrames() {
    // With the last step recorded at 10.0 s and applied 0.3 s ago, input stamped up to 10.3 s is
    // due.
    while (IsInputNext() && m_Frames.Peek()->Time <= ReplayTime())
        ApplyInputFrame();
    if (!m_EndReason && !m_Frames.Peek()) {
        Log::Warning("[PLAY] Fragment {} ended without SceneEnded sentinel.", m_Frames.Reader().FilePath().filename());
        // A cut-off recording counts as a change of scene, so a cascade still goes on to the next
        // fragment.
        m_EndReason = SceneEndReason::OpenScene;
    }
    EndIfStalled();
}

// Where the game has frozen and the recording hasn't, no step will come, and no control is heard that could end it.
void FragmentPlayback::EndIfStalled() {
    if (m_EndReason || IsInputNext())
        return;
    // Unscaled, because scaled time may stand still in just the case that is looked for. Only a
    // physics step sets the sum back to zero.
    m_StalledSeconds += Clock::UnscaledFrameTime();
    if (m_StalledSeconds < k_LongestStall)
        return;
    Log::Warning("[PLAY] Fragment {} drives on, but the game stands still.", m_Frames.Reader().FilePath().filename());
    m_EndReason = SceneEndReason::OpenScene;
}

void FragmentPlayback::ApplyPhysicsStep() {
    m_StalledSeconds = 0;
    if (IsInputNext()) {
        const std::optional<float> next = m_Frames.NextPhysicsTime();
        // Input at 5.00 s with a step at 5.02 s is applied now, together with that step. With the
        // next step at 8.00 s, or none, it is a pause: the input is left to ApplyDueInputFrames,
        // and the truck is held without velocity at its last recorded pose.
        if (!next || *next - m_Frames.Peek()->Time > PauseRunThresholdSeconds) {
            if (m_LastPhysics)
                StompCar(*m_LastPhysics, true);
            return;
        }
        while (IsInputNext())
            ApplyInputFrame();
    }
    if (!m_EndReason && m_Frames.Peek())
        ApplyPhysicsFrame(m_Frames.Dequeue());
}

bool FragmentPlayback::IsInputNext() {
    return !m_EndReason && m_Frames.Peek() && m_Frames.Peek()->Kind == FrameKind::Input;
}

void FragmentPlayback::ApplyInputFrame() {
    const ReplayFrame frame = m_Frames.Dequeue();
    // Moves the recorded stamp onto the input clock: a frame that was due 0.02 s ago is stamped
    // 0.02 s before now.
    ReplayInputInjector::Apply(frame.Input, Input::Time() + (frame.Time - ReplayTime()));
    ProcessEvents(frame);
}

void FragmentPlayback::ApplyPhysicsFrame(ReplayFrame frame) {
    // Events come first, so that a package spawned in this frame has its role before its pose is
    // looked up.
    ProcessEvents(frame);
    if (m_EndReason)
        return;
    m_ResyncTime = frame.Time;
    m_ResyncRealtime = Clock::RealTime();
    StompCar(frame, false);
    // A living package without a role may have been given its identity only after it was
    // registered, so it is tried again.
    if (m_Packages.MappedCount() < PackageTracker::ActiveCount())
        m_Packages.RemapActivePackages();
    if (!PackagePositioningSuspended())
        StompPackages(frame);
    m_LastPhysics = std::move(frame);
}

void FragmentPlayback::StompPackages(const ReplayFrame& frame) const {
    for (const PackageFrameState& it : frame.Packages)
        if (const Ref<PackageIdentifier> package = m_Packages.Find(it.KeyIndex))
            Stomp(package->GetObject(), package->Rigidbody(), it.Position, it.Rotation, it.Velocity,
                  it.AngularVelocity);
}

void FragmentPlayback::ProcessEvents(const ReplayFrame& frame) {
    for (const ReplayEvent& event : frame.Events) {
        if (event.Type == FragmentEventType::PackageSpawned)
            m_Packages.RecordSpawnIdentity({event.KeyIndex, event.PackageId, event.Source, event.CounterId});
        if (event.Type == FragmentEventType::PackageDespawned)
            m_Packages.ForgetPackage(event.KeyIndex);
        if (event.Type == FragmentEventType::SceneEnded) {
            m_EndReason = event.EndReason;
            return;
        }
    }
}

} // namespace game::Autoplay
