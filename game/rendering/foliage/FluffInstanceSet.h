// Draws a land's grass and crops: one instanced draw for each group that a camera sees. The instances of a group are
// sorted along x, which is nearly along the view, and stay so until the camera turns round or a toggle changes.
#pragma once

#include "engine/content/ScatterData.h"
#include "engine/render/Drawable.h"
#include "game/Game.h"

#include <set>

namespace engine {
class Frustum;
struct FluffGroup;
} // namespace engine

namespace game {

class BakedFluff;

class FluffInstanceSet final : public Drawable {
    DESCRIBED(FluffInstanceSet)

    static constexpr float FrustumMargin = 5; // metres

    // Cameras that never draw fluff.
    static inline PerRun<std::set<Ref<const Camera>>, FluffInstanceSet> ExcludedCameras;
    static void ResetExcludedCameras() { RunStatic::ResetAllOf<FluffInstanceSet>(); }
    // Of the last camera that drew a set.
    static inline PerRun<int> LastSubmittedGroups = 0, LastSubmittedInstances = 0, LastSortedGroups = 0;

    // Shows or hides the instances of one of the toggles.
    void SetToggle(int index, bool active);

    // Empty unless it is enabled.
    Bounds WorldBounds() const override { return m_Bounds; }
    // The camera's pass. Like all culling it is done only for a picture that is really drawn.
    void AddTo(ViewBuilder& view) override;

    void OnEnable() override;
    void OnDisable() override;

    Ref<BakedFluff> Baked;
    std::vector<Ref<Material>> Materials;      // as the groups number them
    std::vector<Ref<Material>> BlendMaterials; // in their place, for a camera whose depth is primed
    std::vector<Ref<Object>> Toggles;          // read when it is enabled; later a FluffToggle on each tells

private:
    enum Flag { FlagVisible = 1, FlagSorted = 2, FlagDirty = 4, FlagSortedNow = 8 };
    struct GroupState {
        float LastKeySign = 0;
        int ActiveCount = 0; // that the toggles left at the last sort
        int Flags = 0;
    };
    // Runs for many groups at once, and writes only the state and the range of its own.
    struct CullSortJob {
        void operator()(int group) const;

        FluffInstanceSet& Set;
        const BakedFluff& Data;
        const Frustum& Planes;
        LayerMask CameraMask;
        float KeySign;
    };

    void Allocate();
    void Release();
    int ToggleOf(const BakedFluff& data, int instance) const; // -1 for none
    int SortGroup(const BakedFluff& data, int start, int count, float keySign);
    bool Submit(ViewBuilder& view, const FluffGroup& group, int count, bool isPrimed);

    std::vector<GroupState> m_State;       // by group; empty unless it is allocated
    std::vector<ScatterInstance> m_Sorted; // what is shown of a group stands at the front of its range
    std::vector<std::uint8_t> m_ToggleActive;
    std::vector<std::vector<int>> m_ToggleGroups; // by toggle: the groups that hold instances of it
    LayerMask m_LayerMask;
    Bounds m_Bounds;
    bool m_WarnedInstancing = false;
};

} // namespace game
