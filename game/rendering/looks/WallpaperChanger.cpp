/*
 * Puts a named look on the scene by writing stored values into objects and components.
 * SwitchWallpaper lays down the base look and then the chosen one; ApplyWallpaper finds the
 * entries by name, and each entry runs through its lists of records, which write their own values.
 * Nothing is remembered about the look shown before, so going back relies on the base look holding
 * a value for whatever other looks change.
 */
#include "game/rendering/looks/WallpaperChanger.h"

#include "engine/canvas/Text.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/particles/ParticleSystem.h"

namespace game {

DESCRIBE(WallpaperChanger::MaterialSwitch) {
    FIELD(Object);
    FIELD(MaterialIndex);
    FIELD(SwitchingMaterial);
}

DESCRIBE(WallpaperChanger::MeshSwitch) {
    FIELD(Object);
    FIELD(SwitchingMesh);
}

DESCRIBE(WallpaperChanger::ColliderSwitch) {
    FIELD(Object);
    FIELD(SwitchingMesh);
}

DESCRIBE(WallpaperChanger::ObjectWithTransform) {
    FIELD(Target);
    FIELD(LocalPosition);
    FIELD(LocalRotation);
    FIELD(LocalScale);
    FIELD(IsActiveSelf);
}

DESCRIBE(WallpaperChanger::BehaviourState) {
    FIELD(Target);
    FIELD(IsEnabled);
}

DESCRIBE(WallpaperChanger::RendererState) {
    FIELD(Target);
    FIELD(IsEnabled);
}

DESCRIBE(WallpaperChanger::ParticlesState) {
    FIELD(Target);
    FIELD(StartColor);
}

DESCRIBE(WallpaperChanger::TextChange) {
    FIELD(Target);
    FIELD(Text);
    FIELD(FontSize);
    FIELD(FontMaterial);
}

DESCRIBE(WallpaperChanger::WallpaperEntry) {
    FIELD(Name);
    FIELD(MaterialSwitches);
    FIELD(MeshSwitches);
    FIELD(ObjectsWithTransforms);
    FIELD(BehaviourStates);
    FIELD(RendererStates);
    FIELD(ColliderSwitches);
    FIELD(ParticlesStates);
    FIELD(TextChanges);
}

DESCRIBE(WallpaperChanger) {
    BASE(Component);
    FIELD(MainWallpaper);
    FIELD(IncludeRootObject);
    FIELD(Wallpapers);
    OPERATION(SwitchWallpaper);
    OPERATION(ApplyWallpaper);
    OPERATION(GetWallpaperNames);
    OPERATION(StartRecording);
    OPERATION(SaveChanges);
    OPERATION(CancelRecording);
    OPERATION(GetButtonColor);
    OPERATION(LimitDefault);
    OPERATION(RemoveCommon);
}

void WallpaperChanger::SwitchWallpaper() {
    // The base goes first because a look lists just its own changes. If one look recolours a lamp
    // and the next does not mention it, the base record is what resets the lamp. When the base
    // itself is chosen, one pass is enough.
    if (MainWallpaper != k_Default)
        ApplyWallpaper(std::string(k_Default));
    // A name that no entry has adds nothing here, and the base look stays.
    ApplyWallpaper(MainWallpaper);
}

void WallpaperChanger::ApplyWallpaper(const std::string& wallpaperName) {
    for (const WallpaperEntry& entry : Wallpapers)
        if (entry.Name == wallpaperName)
            entry.Apply();
}

bool WallpaperChanger::HasWallpaper(std::string_view wallpaperName) const {
    return std::ranges::find(Wallpapers, wallpaperName, &WallpaperEntry::Name) != Wallpapers.end();
}

std::vector<std::string> WallpaperChanger::GetWallpaperNames() const {
    std::vector<std::string> names;
    for (const WallpaperEntry& entry : Wallpapers)
        names.push_back(entry.Name);
    return names;
}

void WallpaperChanger::WallpaperEntry::Apply() const {
    // Records are applied in list order, so a later record for the same target overwrites an
    // earlier one.
    const auto apply = [](const auto& records) {
        for (const auto& record : records)
            record.Apply();
    };
    apply(MaterialSwitches);
    apply(MeshSwitches);
    apply(ColliderSwitches);
    apply(ObjectsWithTransforms);
    apply(BehaviourStates);
    apply(RendererStates);
    apply(ParticlesStates);
    apply(TextChanges);
}

void WallpaperChanger::MaterialSwitch::Apply() const {
    // Any kind of Drawable will do here, whereas MeshSwitch needs a MeshRenderer.
    const Ref<Drawable> renderer = Object && SwitchingMaterial ? Object->Get<Drawable>() : nullptr;
    // The cast turns a negative index into a huge one, so a single comparison rejects both ends:
    // with three materials, 0 to 2 pass, while 3 and -1 do nothing.
    if (renderer && size_t(MaterialIndex) < renderer->materials.size())
        renderer->materials[MaterialIndex] = SwitchingMaterial;
}

void WallpaperChanger::MeshSwitch::Apply() const {
    if (const Ref<MeshRenderer> renderer = Object && SwitchingMesh ? Object->Get<MeshRenderer>() : nullptr)
        renderer->mesh = SwitchingMesh;
}

void WallpaperChanger::ColliderSwitch::Apply() const {
    // The mesh goes to the collider that the lookup returns. CaptureComponent records a collider
    // only if the same lookup gives it back, so the two must stay in step.
    if (Object && SwitchingMesh)
        Object->Get<MeshCollider>()->SetMesh(SwitchingMesh);
}

void WallpaperChanger::ObjectWithTransform::Apply() const {
    if (!Target)
        return;
    // The pose is relative to the parent, so a record stays right when the parent is moved.
    Target->SetLocalPose(LocalPosition, LocalRotation);
    Target->SetLocalScale(LocalScale);
    Target->SetActive(IsActiveSelf);
}

void WallpaperChanger::BehaviourState::Apply() const {
    if (Target)
        Target->SetEnabled(IsEnabled);
}

void WallpaperChanger::RendererState::Apply() const {
    if (Target)
        Target->SetEnabled(IsEnabled);
}

void WallpaperChanger::ParticlesState::Apply() const {
    if (Target)
        Target->startColor = StartColor;
}

void WallpaperChanger::TextChange::Apply() const {
    if (!Target)
        return;
    Target->text = Text;
    Target->fontSize = FontSize;
    // Without a font the text keeps the one it has, but the string and the size are written
    // regardless: an empty string clears the text.
    if (FontMaterial)
        Target->font = FontMaterial;
}

} // namespace game
