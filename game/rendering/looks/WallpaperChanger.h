// Keeps several looks of a place, each a list of the values that it gives to objects and components. The look "Default"
// holds the base value of everything that another one changes.
#pragma once

#include "engine/render/particles/Ranges.h"
#include "game/Game.h"

namespace engine {
class Drawable;
class Font;
class Material;
class Mesh;
class MeshCollider;
class ParticleSystem;
class Text;
} // namespace engine

namespace game {

class WallpaperChanger final : public Component {
    DESCRIBED(WallpaperChanger)

    static constexpr std::string_view k_Default = "Default";

    // A record that lacks its target, its material or its mesh does nothing.
    struct MaterialSwitch {
        DESCRIBED(MaterialSwitch)
        void Apply() const;
        bool operator==(const MaterialSwitch&) const = default;
        Ref<engine::Object> Object;
        int MaterialIndex = 0;
        Ref<Material> SwitchingMaterial;
    };
    struct MeshSwitch {
        DESCRIBED(MeshSwitch)
        void Apply() const;
        bool operator==(const MeshSwitch&) const = default;
        Ref<engine::Object> Object;
        Ref<Mesh> SwitchingMesh;
    };
    struct ColliderSwitch {
        DESCRIBED(ColliderSwitch)
        void Apply() const;
        bool operator==(const ColliderSwitch&) const = default;
        Ref<MeshCollider> Object;
        Ref<Mesh> SwitchingMesh;
    };
    struct ObjectWithTransform {
        DESCRIBED(ObjectWithTransform)
        void Apply() const;
        bool operator==(const ObjectWithTransform&) const = default;
        Ref<Object> Target;
        Vec3 LocalPosition{0};
        Quat LocalRotation{1, 0, 0, 0};
        Vec3 LocalScale{1};
        bool IsActiveSelf = true;
    };
    struct BehaviourState {
        DESCRIBED(BehaviourState)
        void Apply() const;
        bool operator==(const BehaviourState&) const = default;
        Ref<Component> Target;
        bool IsEnabled = true;
    };
    struct RendererState {
        DESCRIBED(RendererState)
        void Apply() const;
        bool operator==(const RendererState&) const = default;
        Ref<Drawable> Target;
        bool IsEnabled = true;
    };
    struct ParticlesState {
        DESCRIBED(ParticlesState)
        void Apply() const;
        bool operator==(const ParticlesState&) const = default;
        Ref<ParticleSystem> Target;
        ColorRange StartColor;
    };
    struct TextChange {
        DESCRIBED(TextChange)
        void Apply() const;
        bool operator==(const TextChange&) const = default;
        Ref<engine::Text> Target;
        std::string Text;
        float FontSize = 40;
        Ref<Font> FontMaterial;
    };
    struct WallpaperEntry {
        DESCRIBED(WallpaperEntry)
        void Apply() const;
        std::string Name;
        std::vector<MaterialSwitch> MaterialSwitches;
        std::vector<MeshSwitch> MeshSwitches;
        std::vector<ObjectWithTransform> ObjectsWithTransforms;
        std::vector<BehaviourState> BehaviourStates;
        std::vector<RendererState> RendererStates;
        std::vector<ColliderSwitch> ColliderSwitches;
        std::vector<ParticlesState> ParticlesStates;
        std::vector<TextChange> TextChanges;
    };

    // Shows MainWallpaper, whatever was shown before.
    void SwitchWallpaper();
    // Lays every look of that name over what is shown.
    void ApplyWallpaper(const std::string& wallpaperName);
    bool HasWallpaper(std::string_view wallpaperName) const;
    std::vector<std::string> GetWallpaperNames() const;

    // For authors, from the console: start, change the place by hand, save. What has changed goes into MainWallpaper,
    // and what it was before into "Default".
    void StartRecording();
    void SaveChanges();
    void CancelRecording() { m_Original = {}; }
    bool IsRecording() const { return !m_Original.ObjectsWithTransforms.empty(); }
    Color GetButtonColor() const { return IsRecording() ? Color{1, 0, 0, 1} : k_White; }
    // Drops the records that "Default" and the night's look share, unless another look has them too.
    void LimitDefault();
    // Drops the materials, meshes, poses, behaviours and texts that both have.
    void RemoveCommon(const std::string& wallpaper1, const std::string& wallpaper2);

    void Validate(Validation&) override { EnsureDefault(); }

    std::string MainWallpaper;
    bool IncludeRootObject = false; // in a recording
    std::vector<WallpaperEntry> Wallpapers;

private:
    void EnsureDefault();
    WallpaperEntry* FindWallpaper(std::string_view wallpaperName);
    WallpaperEntry Capture();

    WallpaperEntry m_Original; // all values below it when the recording began
};

} // namespace game
