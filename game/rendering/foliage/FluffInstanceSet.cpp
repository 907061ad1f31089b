/*
 * Culls, sorts and submits groups of instances for one camera at a time. Allocate sets up a state
 * for each group, room for the sorted instances and a list of the groups each toggle touches.
 * AddTo runs CullSortJob over the groups in parallel, then goes through the states in order and
 * submits what is visible. SetToggle only marks groups as dirty, so the sorting waits until a
 * camera sees them. The states are shared by all cameras, so two that look opposite ways along x
 * make a group sort again.
 */
#include "game/rendering/foliage/FluffInstanceSet.h"

#include "engine/core/Jobs.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/device/ViewBuilder.h"
#include "game/performance/cuts/CameraDepthPrimer.h"
#include "game/rendering/foliage/BakedFluff.h"

namespace game {

DESCRIBE(FluffInstanceSet) {
    BASE(Drawable);
    FIELD(Baked);
    FIELD(Materials);
    FIELD(BlendMaterials);
    FIELD(Toggles);
    STATE(LastSubmittedGroups);
    STATE(LastSubmittedInstances);
    STATE(LastSortedGroups);
    OPERATION(SetToggle);
}

namespace {

constexpr int k_GroupsInABatch = 8;

Bounds BoundsOf(const FluffGroup& group) {
    return {group.Center - group.Extents, group.Center + group.Extents};
}

// Keeps the number within 0 to 31, so 33 counts as layer 1.
Layer LayerOf(const FluffGroup& group) {
    return Layer(group.Layer & 31);
}

template <class T>
T* Entry(const std::vector<Ref<T>>& list, int index) {
    return index >= 0 && index < std::ssize(list) ? list[index].Get() : nullptr;
}

} // namespace

void FluffInstanceSet::OnEnable() {
    Drawable::OnEnable();
    Allocate();
}

void FluffInstanceSet::OnDisable() {
    Drawable::OnDisable();
    Release();
}

void FluffInstanceSet::Allocate() {
    Release();
    if (!Baked || Baked->Groups.empty() || Baked->Instances.empty())
        return;
    const BakedFluff& data = *Baked;
    m_State.resize(data.Groups.size());
    m_Sorted.resize(data.Instances.size());
    m_ToggleGroups.resize(Toggles.size());
    // Must be filled before the loop below, because ToggleOf takes a toggle beyond the end of this
    // list for none.
    for (const Ref<Object>& toggle : Toggles)
        m_ToggleActive.push_back(toggle && toggle->IsActive());

    for (int index = 0; const FluffGroup& group : data.Groups) {
        m_Bounds.Include(BoundsOf(group));
        m_LayerMask = m_LayerMask.With(LayerOf(group));
        // Groups come in rising order, so a look at the last entry is enough to list each group
        // once for a toggle.
        for (int instance = group.Start; instance < group.Start + group.Count; ++instance)
            if (const int toggle = ToggleOf(data, instance); toggle >= 0)
                if (std::vector<int>& groups = m_ToggleGroups[toggle]; groups.empty() || groups.back() != index)
                    groups.push_back(index);
        ++index;
    }
}

void FluffInstanceSet::Release() {
    // Assigning a new vector gives the memory back, which clear() would not.
    m_State = std::vector<GroupState>();
    m_Sorted = std::vector<ScatterInstance>();
    m_ToggleActive.clear();
    m_ToggleGroups.clear();
    m_LayerMask = {};
    m_Bounds = {};
}

// Instances beyond the end of the file's toggle list, or with a toggle that the set lacks, belong
// to none and are shown whatever the toggles say.
int FluffInstanceSet::ToggleOf(const BakedFluff& data, int instance) const {
    const int toggle = instance < std::ssize(data.ToggleIndex) ? data.ToggleIndex[instance] : -1;
    return toggle < std::ssize(m_ToggleActive) ? toggle : -1;
}

// Before Allocate the list is empty and the call does nothing; Allocate reads the toggles' objects
// itself.
void FluffInstanceSet::SetToggle(int index, bool active) {
    if (index < 0 || index >= std::ssize(m_ToggleActive) || std::exchange(m_ToggleActive[index], active) == active)
        return;
    for (const int group : m_ToggleGroups[index])
        m_State[group].Flags |= FlagDirty;
}

void FluffInstanceSet::AddTo(ViewBuilder& view) {
    const Viewpoint& from = view.From();
    if (!Baked || !from.camera || ExcludedCameras.contains(from.camera) || !(from.drawnLayers.bits & m_LayerMask.bits))
        return;
    // Solid blades go from near to far, blended ones the other way.
    const bool isPrimed = CameraDepthPrimer::IsPrimed(const_cast<Camera*>(from.camera.Get()));
    // Looking towards +x gives 1, so x rises and near blades come first; a primed camera gets -1
    // there, and the far ones come first.
    const float keySign = (isPrimed ? -1 : 1) * Sign((from.rotation * k_Forward).x);
    const Frustum planes = Frustum(from.WorldToClip()).Widened(FrustumMargin);
    const BakedFluff& data = *Baked;
    Jobs::ParallelFor(int(m_State.size()), k_GroupsInABatch,
                      CullSortJob{*this, data, planes, from.drawnLayers, keySign});

    // Reset only after the early return, so a camera that skips this set leaves the former numbers
    // standing.
    LastSubmittedGroups = LastSubmittedInstances = LastSortedGroups = 0;
    for (std::size_t index = 0; index < m_State.size(); ++index) {
        const GroupState& state = m_State[index];
        if (!(state.Flags & FlagVisible))
            continue;
        LastSortedGroups += (state.Flags & FlagSortedNow) != 0;
        if (state.ActiveCount > 0 && Submit(view, data.Groups[index], state.ActiveCount, isPrimed)) {
            ++LastSubmittedGroups;
            LastSubmittedInstances += state.ActiveCount;
        }
    }
}

void FluffInstanceSet::CullSortJob::operator()(int index) const {
    const FluffGroup& group = Data.Groups[index];
    GroupState& state = Set.m_State[index];
    state.Flags &= ~(FlagVisible | FlagSortedNow);
    if (!CameraMask.Has(LayerOf(group)) || !Planes.Touches(BoundsOf(group)))
        return;
    // The flags must equal FlagSorted exactly: a new group has none and a dirty one has more, so
    // both are sorted. The new state also drops the dirty mark.
    if (state.Flags == FlagSorted && state.LastKeySign == KeySign)
        state.Flags |= FlagVisible;
    else
        state = {KeySign, Set.SortGroup(Data, group.Start, group.Count, KeySign),
                 FlagVisible | FlagSorted | FlagSortedNow};
}

// Copies from the baked instances every time, so those hidden before can return. With a start of
// 100, a count of 4 and one hidden, 100 to 102 are filled and it returns 3. It must stay within
// the group's range, since other groups are sorted at the same time.
int FluffInstanceSet::SortGroup(const BakedFluff& data, int start, int count, float keySign) {
    int end = start;
    for (int instance = start; instance < start + count; ++instance)
        if (const int toggle = ToggleOf(data, instance); toggle < 0 || m_ToggleActive[toggle])
            m_Sorted[end++] = data.Instances[instance];
    std::ranges::sort(m_Sorted.begin() + start, m_Sorted.begin() + end, {},
                      [=](const ScatterInstance& it) { return it.position.x * keySign; });
    return end - start;
}

bool FluffInstanceSet::Submit(ViewBuilder& view, const FluffGroup& group, int count, bool isPrimed) {
    const Mesh* mesh = Entry(Baked->Meshes, group.MeshIndex);
    const Material* material = Entry(Materials, group.MaterialIndex);
    if (!mesh || !material)
        return false;
    if (!material->instancing) {
        if (!std::exchange(m_WarnedInstancing, true))
            Log::Warning("FluffInstanceSet: material '{}' has instancing disabled, group skipped.", material->Name());
        return false;
    }
    // A group without a blended material keeps its solid one, though its instances are sorted from
    // far to near.
    if (const Material* blended = isPrimed ? Entry(BlendMaterials, group.MaterialIndex) : nullptr)
        material = blended;
    Properties().Set("_Shadowless", group.ReceiveShadows ? 0.0f : 1.0f);
    view.Add(*material, Properties(), *mesh, std::span(m_Sorted).subspan(group.Start, count), BoundsOf(group),
             ShadowCasting(group.CastShadows));
    return true;
}

} // namespace game
