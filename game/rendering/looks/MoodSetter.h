// Named moods: the colour behind everything, and the textures that some materials have in light and shadow.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Drawable;
class Material;
class Texture;
} // namespace engine

namespace game {

class MoodSetter final : public Component {
    DESCRIBED(MoodSetter)

    struct TextureSwitch {
        DESCRIBED(TextureSwitch)
        Ref<engine::Material> Material;
        Ref<Texture> LightTexture, ShadowTexture;
    };
    struct MoodEntry {
        DESCRIBED(MoodEntry)
        std::string Name;
        Color BackgroundColor;
        std::vector<TextureSwitch> TextureSwitches;
    };

    void SwitchMood(); // to every mood that has the selected name
    std::vector<std::string> GetMoodNames() const;

    Ref<Camera> TargetCamera;
    std::vector<Ref<Drawable>> SpriteColorChanges; // they take the background's colour
    std::vector<MoodEntry> Moods{{"Example Mood", k_Black}};
    std::string SelectedMood;

private:
    void Apply(const MoodEntry& mood) const;
};

} // namespace game
