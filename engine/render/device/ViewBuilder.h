// Gathers the draws of one view: culls what drawables offer, for the eye and for the shadow maps, and sorts it.
#pragma once

#include "engine/render/device/StillShadows.h"
#include "engine/render/device/ViewLighting.h"

namespace engine {

class Drawable;
class DrawMaker;
class Material;
enum class ShadowCasting;
struct ScatterData;

class ViewBuilder {
public:
    struct SortedDraw {
        int queue = 0, order = 0;
        float distance = 0;
        std::uint32_t number = 0; // keeps equals in the order that they came in
        Draw draw;
    };
    // Kept from view to view for their memory.
    struct Lists {
        struct Instance {
            std::uint32_t group = 0; // those of one group make one draw
            float distance = 0;
            const ScatterInstance* instance = nullptr;
        };
        // What plain drawables with the same mesh share, and one of them.
        struct Kind {
            const Mesh *mesh, *seen;
            StillShadows::Role role;
            std::uint32_t uses;
            LampMask lamps;
            bool operator==(const Kind&) const = default;
        };
        struct Alike {
            std::size_t kind;
            float distance;
            Vec3 center;
            ScatterInstance instance;
        };
        std::vector<SortedDraw> seen; // in the order of drawing
        std::vector<Draw> sunCasters, lampCasters;
        std::vector<Draw> stillCasters; // for the kept map
        std::vector<Instance> instances;
        std::vector<Kind> kinds;
        std::vector<Alike> alike;
    };

    // Fills the lists from all enabled drawables. The view's own properties stand between materials and globals.
    static void Gather(Picture& picture, const Viewpoint& viewpoint, const ViewLighting& lighting,
                       PropertyBlock& ofView, Lists& lists, StillShadows* still = nullptr);

    const Viewpoint& From() const { return m_Viewpoint; }
    // Whether something of the drawable within these world bounds could be seen, or its shadow.
    bool Needs(const Drawable& drawable, const Bounds& bounds) const;

    // All leave out what isn't needed. The first two draw with each of the drawable's materials.
    void Add(const Drawable& drawable, const Mat4& toWorld, const Bounds& bounds, const Mesh& mesh);
    void Add(const Drawable& drawable, const Mat4& toWorld, const ScatterData& scatter,
             std::span<const Ref<Mesh>> meshes);
    // Instances in the world, within those bounds: one draw, in their order.
    void Add(const Material& material, const PropertyBlock& properties, const Mesh& mesh,
             std::span<const ScatterInstance> instances, const Bounds& bounds, ShadowCasting casting);
    // With one pass of a shader, so many times over; it casts no shadow.
    void Add(const ShaderPass& pass, const PropertyBlock& properties, const Mat4& toWorld, const Bounds& bounds,
             const Mesh& mesh, int copies = 1, std::optional<int> queue = {}, Ref<Sighting> sighting = {});

private:
    enum Use : std::uint32_t { Seen = 1, CastsInSun = 2, CastsInLamp = 4 };
    static constexpr float k_FarShadow = 100; // metres that a shadow falls at most

    // What is drawn with each material of a drawable.
    struct Piece {
        const Mesh* mesh;
        const Mesh* seen; // the mesh, or a coarser version of it; shadows are kept, and so are always whole
        ListRange instances;
        std::uint32_t uses;
        LampMask lamps;
        Vec3 center;
    };

    ViewBuilder(Picture& picture, const Viewpoint& viewpoint, const ViewLighting& lighting, PropertyBlock& ofView,
                Lists& lists, StillShadows* still);

    void AddAlike();
    void TakeRole(const Drawable& drawable, const void* content, std::uint32_t version, const Mat4& toWorld);

    void NoteMovingShadow(std::uint32_t uses, const Bounds& bounds);
    int LevelOf(const Mesh& mesh, float scale, float squaredDistance) const;
    bool IsInView(const Bounds& drawn) const;
    std::uint32_t UsesOf(ShadowCasting casting, const Bounds& bounds, float shadowLength) const;
    void Cull(const Drawable& drawable, const Mat4& toWorld, std::span<const ScatterInstance> instances,
              const Mesh& mesh, std::uint32_t meshNumber, LampMask lampsOnCell);
    void AddPiece(const Drawable& drawable, const Mat4& toWorld, Piece piece);
    void AddPiece(const Material* material, const DrawMaker& maker, const Mat4& toWorld, const Piece& piece);
    const Shader& ChooseShader(const Material* material, const DrawMaker& maker, const Vec3& center);
    bool Continues(const Draw& last, const Draw& next, const ListRange& instances) const;
    void AddSeen(Draw draw, const ListRange& instances, int queue, int order, const Vec3& center);

    Picture& m_Picture;
    const Viewpoint& m_Viewpoint;
    const ViewLighting& m_Lighting;
    PropertyBlock& m_OfView;
    Lists& m_Lists;
    StillShadows* m_Still;                                  // none if all shadows are drawn in each frame
    StillShadows::Role m_Role = StillShadows::Role::Moving; // of what is being added
    Frustum m_Eye, m_Sun, m_Lamp;
};

} // namespace engine
