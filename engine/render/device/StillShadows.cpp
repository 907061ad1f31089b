#include "engine/render/device/StillShadows.h"

#include "engine/render/Drawable.h"

namespace engine {
namespace {

constexpr float k_Grain = 16;        // metres; the map's extent changes in such steps
constexpr float k_Room = 3;          // metres that the view can go on in each direction before the map must follow
constexpr float k_FramesAhead = 40;  // for which the map makes room, at the view's pace
constexpr int k_FramesToSettle = 30; // after which a caster counts as still
constexpr int k_MostSettled = 8;     // so many may settle before they are worth a new map
constexpr int k_LeastFrames = 5;     // that a map must serve to be worth it...
constexpr int k_MostShortLived = 2;  // ...or after so many in a row that don't...
constexpr int k_FramesWithout = 20;  // ...there is none for so long

} // namespace

Bounds StillShadows::Fitted(const Bounds& box, int mapSize, float room, const Vec3& way) {
    const Vec2 size = Vec2(box.Size()) * 1.02f, extent = glm::ceil((size + 2 * room) / k_Grain) * k_Grain;
    const Vec2 texel = extent / float(mapSize), spare = (extent - size) / 2.0f;
    const Vec2 middle = Vec2(box.Center()) + glm::clamp(Vec2(way), -spare, spare);
    const Vec2 low = glm::floor((middle - extent / 2.0f) / texel) * texel;
    return {Vec3(low, box.min.z - room + std::min(way.z, 0.0f)),
            Vec3(low + extent, box.max.z + room + std::max(way.z, 0.0f))};
}

const Bounds& StillShadows::Settle(const Mat4& worldToSun, int mapSize, const Bounds& needed) {
    ++m_Frame;
    m_SeenKept = m_Settled = 0;
    const Vec3 middle = needed.Center(), way = middle - std::exchange(m_LastMiddle, middle);
    constexpr Vec3 k_Furthest(k_Grain);
    const Bounds fresh = Fitted(needed, mapSize, k_Room, glm::clamp(way * k_FramesAhead, -k_Furthest, k_Furthest));
    const Vec3 surplus = m_Box.Size() - fresh.Size();
    const bool serves = worldToSun == m_WorldToSun && mapSize == m_KeptMap.Width() && m_Box.Contains(needed) &&
                        std::max(surplus.x, surplus.y) <= k_Grain;
    if (serves && !m_IsStale && m_State != State::Unused) {
        m_State = State::Read;
        return m_Box;
    }
    m_ShortLived = m_Frame - m_RenewedIn < k_LeastFrames ? m_ShortLived + 1 : 0;
    if (m_Frame >= m_UnusedUntil && m_ShortLived >= k_MostShortLived)
        m_UnusedUntil = m_Frame + k_FramesWithout;
    m_State = m_Frame < m_UnusedUntil ? State::Unused : State::Renewed;
    m_WorldToSun = worldToSun;
    m_Box = fresh;
    m_KeptMap.Resize(mapSize, mapSize);
    m_SunMap.Resize(mapSize, mapSize);
    m_KeptCount = 0;
    return m_Box;
}

StillShadows::Role StillShadows::RoleOf(const Drawable& drawable, const void* content, std::uint32_t version,
                                        const Mat4& toWorld) {
    if (!drawable.Properties().IsEmpty()) // its shader may move it by these, as that of a sagging deck does
        return Role::Moving;
    Caster& caster = m_Casters[{&drawable, content}];
    const bool rests = caster.seenIn == m_Frame - 1 && caster.version == version && caster.toWorld == toWorld;
    caster.restingFrames = rests ? caster.restingFrames + 1 : 0;
    caster.seenIn = m_Frame;
    caster.version = version;
    caster.toWorld = toWorld;

    const bool isSettled = caster.restingFrames >= k_FramesToSettle;
    if (m_State == State::Renewed && isSettled) {
        caster.keptSince = m_Frame;
        ++m_KeptCount;
        return Role::Renewed;
    }
    if (m_State == State::Read && rests && caster.keptSince == m_RenewedIn) {
        ++m_SeenKept;
        return Role::Kept;
    }
    m_Settled += isSettled;
    return Role::Moving;
}

// What has moved or gone leaves its shadow for this one frame.
PixelRect StillShadows::Finish() {
    const int size = m_KeptMap.Width();
    const Bounds moved = std::exchange(m_Moved, std::exchange(m_Moving, {}));
    m_IsStale = m_State == State::Read && (m_SeenKept != m_KeptCount || m_Settled > k_MostSettled);
    if (m_State == State::Renewed) {
        m_RenewedIn = m_Frame;
        std::erase_if(m_Casters, [this](const auto& entry) { return entry.second.seenIn != m_Frame; });
        return {0, 0, size, size};
    }
    if (m_State == State::Unused || moved.IsEmpty())
        return {};
    constexpr float k_Margin = 1; // texels that the rasteriser may round to
    const auto place = [&](const Vec3& corner, float margin) {
        return glm::ivec2(glm::clamp((0.5f + 0.5f * Vec2(corner)) * float(size) + margin, 0.0f, float(size)));
    };
    const glm::ivec2 low = place(moved.min, -k_Margin), high = place(moved.max, k_Margin + 1);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

} // namespace engine
