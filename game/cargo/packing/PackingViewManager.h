// Runs packing sessions. Whoever hands packages to the player puts them on the waiting list, sets the callbacks and
// opens a session, which either packs by itself or shows the packing screen while game time stands still.
#pragma once

#include "engine/maths/Color.h"
#include "game/cargo/RegisteredPackage.h"
#include "game/cargo/packing/StageRotation.h"
#include "game/ui/Turn.h"

namespace engine {
class RigidBody;
} // namespace engine

namespace game {

class CargoController;
class PlayerSetup;

class PackingViewManager final : public Component {
    DESCRIBED(PackingViewManager)
    static constexpr std::string_view OverrideSource = "TOOL";

    static Ref<PackingViewManager> ActiveInstance() { return s_ActiveInstance; }
    // Of the player's bed; without a truck, of the one that a new truck has.
    static Vec3i CargoSpace(); // cells; y is the nominal height
    static int CargoMaxHeight();

    // The waiting list.
    void RegisterPackagesToPackingView(const std::vector<std::string>& packagesName, const std::string& missionId,
                                       bool clearRegisteredPackages);
    static void RegisterDroppedPackage(const IPackageDataId& packageId);
    // A counter id of -1 stands for any.
    bool ContainsRegisteredPackage(const std::string& packageId, const std::string& source, int sourceCounterId) const;

    // What a cancelled session goes back to. A session takes one itself unless one is held.
    void SnapshotCargoForPackingSession();
    void ClearCargoSnapshotForSession() { m_CargoSnapshotForSession.reset(); }

    // With automatic packing the screen opens only if that finds no way.
    void ShowPackingView(bool useAutopacking);
    void HidePackingView() { ClosePackingView(false); }
    void CancelPackingView() { ClosePackingView(true); }
    bool TryAutopackCurrentCargo(); // outside a session
    bool IsSessionRunning() const { return m_PackingViewEnabled || m_Turn.IsChanging(); }
    bool TakesActions() const { return m_Turn.MayAct(); }
    bool IsMissionCargoSession() const { return !MissionCargoSessionId.empty(); }

    // Turning the stage by touch.
    void BeginTouchRotation() { m_Rotation.BeginTouch(); }
    void SetTouchRotation(const Vec2& offsetDegrees) { m_Rotation.SetTouch(offsetDegrees); }
    static Vec2 TakeTouchRotationForRecording();

    static void ApplyUnscaledAnimators(Object& root);

    void OnCreate() override;

    // The stage, and on it the copy of the truck.
    Ref<Object> Root3D;
    Ref<game::PlayerSetup> PlayerSetup;
    Ref<game::CargoController> CargoController;
    Ref<RigidBody> CarRigidbody;
    Ref<Camera> PackingCamera;
    Color PackageOutlineColor{1, 235 / 255.0f, 4 / 255.0f, 1};
    float PackageOutlineWidth = 2;

    std::vector<RegisteredPackage> RegisteredPackages; // waiting to be packed

    // Set by the opener for one session, and forgotten when that ends.
    Event<> OnPackingClosing, OnPackingCancelled;
    std::string MissionCargoSessionId;
    Ref<Object> DroppedCargoZone; // where packages that are left behind are put

private:
    void Initialize();
    void OnFrame() override;

    void OpenScreen();
    void ShowStage();
    void ClosePackingView(bool cancelled);
    bool TryAutopack();
    Event<> FinishSession(bool cancelled); // gives the callback, which is for after all closing work

    StageRotation m_Rotation;

    static inline Ref<PackingViewManager> s_ActiveInstance;
    Turn m_Turn{Turn::Kind::Screen};
    bool m_PackingViewEnabled = false;
    std::optional<std::string> m_CargoSnapshotForSession;
};

} // namespace game
