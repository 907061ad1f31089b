/*
 * Takes the shadows from a list of casters and switches on simple replacements, or undoes both.
 * Refresh turns the preview mode and the quality level into one flag for Apply, which works on two
 * parallel lists, m_Casters and m_Modes. CollectCasters fills them with the renderers that Affects
 * accepts under the volume's rule, either in Bake or at the first cut. That must happen while
 * nothing is cut, since the recorded modes are what Apply later restores.
 */
#include "game/performance/cuts/ShadowCutVolume.h"

#include "engine/animation/Animator.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/render/lighting/Light.h"
#include "engine/scene/PositionConstraint.h"
#include "game/foundation/GeneralMediator.h"
#include "game/world/scenery/DestructableEnviro.h"

namespace game {

DESCRIBE(ShadowCutVolume) {
    BASE(Component);
    FIELD(Size);
    FIELD(Rule);
    FIELD(CoverageTolerance);
    FIELD(MaxQualityLevel);
    FIELD(SearchRoot);
    FIELD(KeepRoots);
    FIELD(Replacements);
    FIELD(m_Casters);
    FIELD(m_Modes);
    FIELD(m_Baked);
    OPERATION(SetPreview);
    OPERATION(Bake);
    OPERATION(Applied);
    OPERATION(CasterCount);
}

namespace {

Vec3 SunDirection() {
    const Ref<Light> sun = Light::Sun();
    return sun ? sun->GetObject().Forward() : Vec3(0);
}

// What may move or break keeps its own shadow.
bool IsPartOfSheet(const MeshRenderer& renderer) {
    const Object& object = renderer.GetObject();
    if (object.FindInParents<RigidBody>(Search::IncludeInactive) ||
        object.FindInParents<Animator>(Search::IncludeInactive) ||
        object.FindInParents<PositionConstraint>(Search::IncludeInactive))
        return false;
    const Ref<DestructableEnviro> breakable = object.FindInParents<DestructableEnviro>(Search::IncludeInactive);
    // Refuses just the shadow-only renderers under a HealthyRoot; a visible mesh of the same
    // breakable object passes.
    return !renderer.onlyShadows || !breakable || !breakable->HealthyRoot || !object.IsInside(*breakable->HealthyRoot);
}

// The slab test, in the cube's own space. Touching counts.
bool MeetsUnitCube(const Vec3& from, const Vec3& direction) {
    // Starting at 0 leaves out cubes that lie behind the point.
    float nearest = 0, farthest = k_Infinity;
    for (int axis = 0; axis < 3; ++axis) {
        // A ray parallel to this pair of faces can't be divided by its direction: it runs between
        // them all the way or misses the cube.
        if (std::abs(direction[axis]) < 1e-6f) {
            if (std::abs(from[axis]) > 0.5f)
                return false;
            continue;
        }
        // From -2 in direction 1 the ray is inside this slab from 1.5 to 2.5. A negative direction
        // swaps the two, hence the min and max below.
        const float low = (-0.5f - from[axis]) / direction[axis], high = (0.5f - from[axis]) / direction[axis];
        nearest = std::max(nearest, std::min(low, high));
        farthest = std::min(farthest, std::max(low, high));
    }
    return nearest <= farthest;
}

} // namespace

void ShadowCutVolume::SetPreview(ShadowPreviewMode mode) {
    // Set while the volume is off, the mode is kept until OnEnable refreshes.
    m_Preview = mode;
    if (IsActiveAndEnabled())
        Refresh();
}

void ShadowCutVolume::Refresh() {
    Apply(m_Preview == ShadowPreviewMode::ByQuality ? Quality::Level() <= MaxQualityLevel
                                                    : m_Preview == ShadowPreviewMode::ForceCut);
}

void ShadowCutVolume::Apply(bool cut) {
    // Without baked lists the first cut collects the casters, once, before any of them is changed.
    if (cut && !m_Baked && !std::exchange(m_Collected, true))
        CollectCasters();
    // Casters are touched only when the state changes. The shorter length keeps the index valid if
    // the stored lists differ in size.
    if (std::exchange(m_Applied, cut) != cut)
        for (std::size_t i = 0; i < std::min(m_Casters.size(), m_Modes.size()); ++i) {
            if (!m_Casters[i])
                continue;
            // A renderer that only casts shadows is switched off whole; the others stay visible
            // and lose just their shadow.
            if (m_Modes[i] == ShadowCasting::ShadowsOnly)
                m_Casters[i]->SetEnabled(!cut);
            else
                m_Casters[i]->SetShadowCasting(cut ? ShadowCasting::Off : m_Modes[i]);
        }
    // Done on every call, so that replacements left enabled in the scene go off even if nothing
    // was ever cut.
    for (const Ref<MeshRenderer>& replacement : Replacements)
        if (replacement)
            replacement->SetEnabled(cut);
}

// Casters that are cut at the moment would be missed, and never get their shadows back.
int ShadowCutVolume::Bake() {
    const bool wasApplied = m_Applied;
    Apply(false);
    CollectCasters();
    m_Baked = true;
    Apply(wasApplied);
    return CasterCount();
}

void ShadowCutVolume::OnEnable() {
    GeneralMediator::QualityLevelChanged.Subscribe(this, &ShadowCutVolume::OnQualityLevelChanged);
    Refresh();
}

void ShadowCutVolume::OnDisable() {
    GeneralMediator::QualityLevelChanged.Unsubscribe(this, &ShadowCutVolume::OnQualityLevelChanged);
    Apply(false);
}

void ShadowCutVolume::CollectCasters() {
    m_Casters.clear();
    m_Modes.clear();
    const Vec3 sunDirection = SunDirection();
    for (const Ref<MeshRenderer>& renderer :
         (SearchRoot ? *SearchRoot : GetObject().Root()).FindAllInChildren<MeshRenderer>())
        if (Affects(*renderer, sunDirection)) {
            m_Casters.push_back(renderer);
            m_Modes.push_back(renderer->GetShadowCasting());
        }
}

bool ShadowCutVolume::Affects(MeshRenderer& renderer, const Vec3& sunDirection) const {
    if (!renderer.IsEnabled() || !renderer.castShadows || std::ranges::count(Replacements, Ref(&renderer)) > 0)
        return false;
    const Bounds bounds = renderer.WorldBounds();
    // Only the centre of the bounds counts, measured along the volume's own axes: with a Size of
    // 100 it may lie up to 50 away on each. A mesh that merely reaches into the box is left alone.
    if (!Bounds::Around({}, Size).Contains(GetObject().DirectionToLocal(bounds.Center() - GetObject().Position())))
        return false;
    if (std::ranges::any_of(KeepRoots, [&](Ref<Object> root) { return root && renderer.GetObject().IsInside(*root); }))
        return false;
    if (Rule == ShadowCutRule::ReplacedBySheet)
        return IsPartOfSheet(renderer);
    // InsideVolume takes visible meshes at once; its shadow-only ones, and all meshes under
    // CoveredByReplacements, must pass the ray test.
    return (Rule == ShadowCutRule::InsideVolume && !renderer.onlyShadows) || IsCovered(bounds, sunDirection);
}

// Whether the rays towards the sun from the corners, the edges' middles, the faces' and the centre all meet a
// replacement.
bool ShadowCutVolume::IsCovered(const Bounds& bounds, const Vec3& sunDirection) const {
    // Without a sun there is no ray to follow, and nothing counts as covered.
    if (sunDirection == Vec3(0))
        return false;
    std::vector<Mat4> toCubes;
    for (const Ref<MeshRenderer>& replacement : Replacements)
        if (replacement && replacement->GetObject().IsActive())
            toCubes.push_back(glm::inverse(replacement->GetObject().WorldMatrix()));
    // The tolerance shrinks the box on each side, but not below its centre: a size of 4, 4 and 0.6
    // with 0.5 leaves halves of 1.5, 1.5 and 0.
    const Vec3 half = glm::max(bounds.Size() / 2.0f - CoverageTolerance, 0.0f);
    for (int point = 0; point < 27; ++point) {
        // The index is read as three base-3 digits, each less 1: point 5 is 0, 1, 2 and gives the
        // offsets -1, 0, 1.
        const Vec4 from(bounds.Center() + half * Vec3(point / 9 - 1, point / 3 % 3 - 1, point % 3 - 1), 1);
        // Different points may be covered by different replacements, but a single uncovered one is
        // enough to fail.
        if (std::ranges::none_of(toCubes, [&](const Mat4& toCube) {
                return MeetsUnitCube(toCube * from, toCube * Vec4(-sunDirection, 0));
            }))
            return false;
    }
    return true;
}

} // namespace game
