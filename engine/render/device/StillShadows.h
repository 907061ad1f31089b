// Remembers which casters stand still, so that their shadows are drawn only once in a while: into a map of their own.
// The sun's map is a copy of it, to which each frame adds the shadows of what moves, and from which the next frame
// wipes them again. Where the processor draws, that spares most of a shadow map's triangles.
#pragma once

#include "engine/render/RenderTexture.h"
#include "engine/render/device/Picture.h"

#include <unordered_map>

namespace engine {

class Drawable;

class StillShadows {
public:
    // What becomes of a caster's shadow in this frame: it is drawn as ever, lies in the kept map already, or is drawn
    // into that.
    enum class Role { Moving, Kept, Renewed };

    // Begins a frame whose view needs this box of the sun's view space. Returns the one that the map is to cover, which
    // stays the same for as long as it can.
    const Bounds& Settle(const Mat4& worldToSun, int mapSize, const Bounds& needed);
    // Of a caster that shows this content there.
    Role RoleOf(const Drawable& drawable, const void* content, std::uint32_t version, const Mat4& toWorld);
    // Tells where a moving caster's shadow is drawn, in the map's clip space.
    void AddMoving(const Bounds& inClip) { m_Moving.Include(inClip); }
    // Ends the frame. Returns the part of the sun's map to be copied from the kept one before this frame's shadows are
    // added.
    PixelRect Finish();

    // Whether the frame reads the kept map, and whether it is drawn anew before that.
    bool IsUsed() const { return m_State != State::Unused; }
    bool IsRenewed() const { return m_State == State::Renewed; }
    const RenderTexture& KeptMap() const { return m_KeptMap; }
    const RenderTexture& SunMap() const { return m_SunMap; }

    // The box of a map that holds the other one, with so much room on each side, or more where the view goes. Its
    // texels stand still in the world.
    static Bounds Fitted(const Bounds& box, int mapSize, float room = 0, const Vec3& way = {});

private:
    struct Caster {
        std::uint32_t version = 0;
        Mat4 toWorld{1};
        int restingFrames = 0;
        int seenIn = -1, keptSince = -1; // frames; in the latter it was drawn into the kept map
    };
    struct Key {
        const Drawable* drawable;
        const void* content;
        bool operator==(const Key&) const = default;
    };
    struct Hash {
        std::size_t operator()(const Key& key) const {
            return std::hash<const void*>()(key.drawable) * 31 + std::hash<const void*>()(key.content);
        }
    };

    enum class State { Unused, Read, Renewed };

    std::unordered_map<Key, Caster, Hash> m_Casters;
    RenderTexture m_KeptMap{{.color = TargetFormat::None, .depth = k_ShadowFormat}};
    RenderTexture m_SunMap{{.color = TargetFormat::None, .depth = k_ShadowFormat, .comparesDepth = true}};
    Mat4 m_WorldToSun{0};
    Bounds m_Box;
    Bounds m_Moving, m_Moved; // in clip space, in this frame and in the one before
    Vec3 m_LastMiddle{};
    State m_State = State::Unused;
    bool m_IsStale = true;
    int m_Frame = 0, m_RenewedIn = -1, m_UnusedUntil = 0, m_ShortLived = 0;
    int m_KeptCount = 0, m_SeenKept = 0,
        m_Settled = 0; // casters in the map, those met again, those that could be in it
};

} // namespace engine
