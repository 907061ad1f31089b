// Remembers which casters stand still, so that their shadows are drawn only once in a while: into a map of their own,
// which each frame copies into the sun's before it adds those of what moves. Where the processor draws, that spares
// most of a shadow map's triangles.
#pragma once

#include "engine/maths/Bounds.h"
#include "engine/render/RenderTexture.h"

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
    // Ends the frame.
    void Finish();

    // Whether the frame reads the kept map, and whether it is drawn anew before that.
    bool IsUsed() const { return m_State != State::Unused; }
    bool IsRenewed() const { return m_State == State::Renewed; }
    const RenderTexture& Map() const { return m_Map; }

    // The box of a map that holds the other one, with so much room on each side. Its texels stand still in the world.
    static Bounds Fitted(const Bounds& box, int mapSize, float room = 0);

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
    RenderTexture m_Map{{.color = TargetFormat::None, .depth = k_ShadowFormat}};
    Mat4 m_WorldToSun{0};
    Bounds m_Box;
    State m_State = State::Unused;
    bool m_IsStale = true;
    int m_Frame = 0, m_RenewedIn = -1, m_UnusedUntil = 0;
    int m_KeptCount = 0, m_SeenKept = 0,
        m_Settled = 0; // casters in the map, those met again, those that could be in it
};

} // namespace engine
