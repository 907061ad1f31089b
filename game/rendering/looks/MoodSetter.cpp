/*
 * Applies a named mood to materials, a camera and sprites. SwitchMood compares SelectedMood with
 * the name of each entry and hands the matches to Apply, while GetMoodNames lists what can be
 * selected. A name that matches no entry changes nothing.
 */
#include "game/rendering/looks/MoodSetter.h"

#include "engine/render/Drawable.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/render/camera/Camera.h"

namespace game {

DESCRIBE(MoodSetter::TextureSwitch) {
    FIELD(Material);
    FIELD(LightTexture);
    FIELD(ShadowTexture);
}

DESCRIBE(MoodSetter::MoodEntry) {
    FIELD(Name);
    FIELD(BackgroundColor);
    FIELD(TextureSwitches);
}

DESCRIBE(MoodSetter) {
    BASE(Component);
    FIELD(TargetCamera);
    FIELD(SpriteColorChanges);
    FIELD(Moods);
    FIELD(SelectedMood);
    OPERATION(SwitchMood);
    OPERATION(GetMoodNames);
}

void MoodSetter::SwitchMood() {
    // The loop does not stop at a match: of two moods with the same name both are applied, and the
    // background of the later one stays.
    for (const MoodEntry& mood : Moods)
        if (mood.Name == SelectedMood)
            Apply(mood);
}

std::vector<std::string> MoodSetter::GetMoodNames() const {
    std::vector<std::string> names;
    for (const MoodEntry& mood : Moods)
        names.push_back(mood.Name);
    return names;
}

void MoodSetter::Apply(const MoodEntry& mood) const {
    for (const auto& [material, light, shadow] : mood.TextureSwitches) {
        if (!material)
            continue;
        // The textures are set on the material itself, so whatever else draws with it changes too.
        material->properties.Set("_MainTex", light);
        material->properties.Set("_ShadowTex", shadow);
    }
    if (TargetCamera)
        TargetCamera->background = mood.BackgroundColor;
    for (const Ref<Drawable>& sprite : SpriteColorChanges)
        if (sprite)
            sprite->Properties().Set("_Color", mood.BackgroundColor);
}

} // namespace game
