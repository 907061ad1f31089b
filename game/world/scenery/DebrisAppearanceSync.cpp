/*
 * Copies texts and meshes from the whole object onto its debris. Links either point straight at
 * their debris or, after PrepareForSharedDebris, hold a path of child indices that Apply follows
 * through the shared copy. GetChildIndexPath writes those paths and FindInSharedDebris reads them,
 * so both must count children the same way, and the template must keep the child order of the
 * debris it replaces.
 */
#include "game/world/scenery/DebrisAppearanceSync.h"

#include "engine/canvas/Font.h"
#include "engine/canvas/Text.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "game/localisation/TranslatedText.h"

namespace game {

DESCRIBE(DebrisAppearanceSync::TextLink) {
    FIELD(Source);
    FIELD(Debris);
    FIELD(DebrisPath);
}

DESCRIBE(DebrisAppearanceSync::DebrisMesh) {
    FIELD(Debris);
    FIELD(DebrisPath);
    FIELD(Mesh);
}

DESCRIBE(DebrisAppearanceSync) {
    BASE(Component);
    FIELD(Texts);
    FIELD(DebrisMeshes);
    FIELD(m_UsesSharedDebris);
}

namespace {

template <class T>
Ref<T> FindInSharedDebris(Ref<Object> object, const std::vector<int>& path) {
    // {2, 0} means the third child, then its first child. An index out of range makes the object
    // null, and it stays null for the rest of the path.
    for (const int index : path)
        object = object && index >= 0 && index < std::ssize(object->Children()) ? object->Children()[index] : nullptr;
    // An empty path marks a target that was not below the root, so it must not end up at the root
    // itself.
    return object && !path.empty() ? object->Get<T>() : nullptr;
}

} // namespace

void DebrisAppearanceSync::Apply(const Object& debrisRoot) const {
    const auto& children = debrisRoot.Children();
    const Ref<Object> shared = m_UsesSharedDebris && !children.empty() ? children.back() : nullptr;
    for (const TextLink& link : Texts)
        if (const Ref<Text> target = link.Debris ? link.Debris : FindInSharedDebris<Text>(shared, link.DebrisPath);
            target && link.Source)
            ApplyText(*link.Source, *target);
    // Debris that is still linked directly has its own mesh already; only shared copies need one.
    for (const DebrisMesh& link : DebrisMeshes)
        if (const Ref<MeshRenderer> target = FindInSharedDebris<MeshRenderer>(shared, link.DebrisPath);
            target && !link.Debris && link.Mesh)
            target->mesh = link.Mesh;
}

void DebrisAppearanceSync::ApplyText(const Text& source, Text& debris) {
    debris.GetObject().SetActive(source.GetObject().IsActiveSelf());
    if (const Ref<TranslatedText> translated = debris.Get<TranslatedText>()) {
        if (const Ref<TranslatedText> keys = source.Get<TranslatedText>()) {
            translated->TextForMouse = keys->TextForMouse;
            translated->TextForGamepad = keys->TextForGamepad;
            translated->TextForTouch = keys->TextForTouch;
        } else {
            // Without keys to take over, a translation left running could replace the text copied
            // below.
            translated->SetEnabled(false);
        }
    }
    if (source.font)
        debris.font = source.font;
    debris.fontSize = source.fontSize;
    debris.text = source.text;
}

// Call it while the links still point at the debris: a link without any gets an empty path and
// will find nothing. The mesh is noted here because Apply has no other source for it later.
void DebrisAppearanceSync::PrepareForSharedDebris(const Object& debrisRoot) {
    for (TextLink& link : Texts)
        link.DebrisPath = GetChildIndexPath(debrisRoot, link.Debris);
    for (DebrisMesh& link : DebrisMeshes) {
        link.DebrisPath = GetChildIndexPath(debrisRoot, link.Debris);
        if (link.Debris)
            link.Mesh = link.Debris->mesh;
    }
    m_UsesSharedDebris = true;
}

std::vector<int> DebrisAppearanceSync::GetChildIndexPath(const Object& root, Ref<Component> target) {
    std::vector<int> path;
    if (target && target->GetObject().IsInside(root))
        for (const Object* step = &target->GetObject(); step != &root; step = step->Parent().Get())
            path.insert(path.begin(), step->SiblingIndex());
    return path;
}

} // namespace game
