// WallpaperChanger: recording looks, and tidying them.
#include "engine/canvas/Text.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/particles/ParticleSystem.h"
#include "game/rendering/helpers/GeneralHelpers.h"
#include "game/rendering/looks/WallpaperChanger.h"

namespace game {

namespace {

using Entry = WallpaperChanger::WallpaperEntry;

// The action is given the place of each kind's list in an entry.
template <class Action>
void ForEachKind(const Action& action) {
    // Each element is a pointer to a list member, used as entry.*kind. The lists have different
    // types, so the action must be generic; it runs once for each kind. A new kind of record has
    // to be added here to be recorded.
    std::apply([&](auto... kinds) { (action(kinds), ...); },
               std::tuple(&Entry::ObjectsWithTransforms, &Entry::BehaviourStates, &Entry::RendererStates,
                          &Entry::MeshSwitches, &Entry::ColliderSwitches, &Entry::MaterialSwitches,
                          &Entry::ParticlesStates, &Entry::TextChanges));
}

// What a record gives a value to.
template <class Record>
auto KeyOf(const Record& record) {
    // A material record is keyed by object and slot, so slots 0 and 1 of one object are two
    // separate things. The slot must be tested first, or such a record would fall through to the
    // last branch and be keyed by its object alone.
    if constexpr (requires { record.MaterialIndex; })
        return std::pair(record.Object, record.MaterialIndex);
    else if constexpr (requires { record.Target; })
        return record.Target;
    else
        return record.Object;
}

// Of several for the same thing the last counts, as it does when they are applied.
template <class Record>
Record* FindFor(std::vector<Record>& records, const Record& like) {
    // The search runs from the back: for two records of one target with the values 1 and 2, in
    // that order, it gives the second. The pointer is good until the list grows.
    const auto found = std::find_if(records.rbegin(), records.rend(),
                                    [&](const Record& record) { return KeyOf(record) == KeyOf(like); });
    return found == records.rend() ? nullptr : &*found;
}

// Compares whole records, values included, while FindFor looks at the target alone. Numbers must
// match exactly.
template <class Record>
bool Holds(const std::vector<Record>& records, const Record& record) {
    return std::ranges::find(records, record) != records.end();
}

// Those that stay are left once each.
template <class Record, class IsNeeded>
void DropCommon(std::vector<Record>& a, std::vector<Record>& b, const IsNeeded& isNeeded) {
    // With nothing needed, the lists x, y, y and x, z become y and z. If x is needed, it stays in
    // both.
    const auto without = [&](const std::vector<Record>& records, const std::vector<Record>& others) {
        std::vector<Record> kept;
        for (const Record& record : records)
            if ((isNeeded(record) || !Holds(others, record)) && !Holds(kept, record))
                kept.push_back(record);
        return kept;
    };
    // Both results are built before either list is replaced. Otherwise the second list would be
    // compared with the thinned first one and would keep what they share.
    std::tie(a, b) = std::pair(without(a, b), without(b, a));
}

// Makes one record for whether the component is enabled, and then records of its values if it is
// of a kind known below.
void CaptureComponent(Entry& entry, Ref<Component> component) {
    Object* object = &component->GetObject();
    if (const auto renderer = component.As<Drawable>())
        entry.RendererStates.push_back({renderer, renderer->IsEnabled()});
    else
        entry.BehaviourStates.push_back({component, component->IsEnabled()});

    if (const auto renderer = component.As<MeshRenderer>()) {
        entry.MeshSwitches.push_back({object, renderer->mesh});
        // An empty slot is recorded too and takes its number, which keeps the later indices right.
        for (int slot = 0; const Ref<Material>& material : renderer->materials)
            entry.MaterialSwitches.push_back({object, slot++, material});
    } else if (const auto collider = component.As<MeshCollider>();
               collider && collider == object->Get<MeshCollider>()) {
        // A further mesh collider on the same object gets no mesh record, because
        // ColliderSwitch::Apply could not reach it.
        entry.ColliderSwitches.push_back({collider, collider->GetMesh()});
    } else if (const auto particles = component.As<ParticleSystem>()) {
        entry.ParticlesStates.push_back({particles, particles->startColor});
    } else if (const auto text = component.As<Text>()) {
        entry.TextChanges.push_back({text, text->text, text->fontSize, text->font});
    }
}

} // namespace

// Adding an entry may move the others in memory, so call this before taking pointers from
// FindWallpaper.
void WallpaperChanger::EnsureDefault() {
    if (!HasWallpaper(k_Default))
        Wallpapers.push_back({std::string(k_Default)});
}

// Gives the first entry of that name, whereas ApplyWallpaper applies each one that matches.
Entry* WallpaperChanger::FindWallpaper(std::string_view wallpaperName) {
    const auto found = std::ranges::find(Wallpapers, wallpaperName, &Entry::Name);
    return found == Wallpapers.end() ? nullptr : &*found;
}

Entry WallpaperChanger::Capture() {
    Entry entry;
    const auto capture = [&](Object& object) {
        entry.ObjectsWithTransforms.push_back(
            {&object, object.LocalPosition(), object.LocalRotation(), object.LocalScale(), object.IsActiveSelf()});
        // The changer leaves itself out, so a recording holds no record that switches it on or
        // off.
        for (const Ref<Component>& component : object.GetAll<Component>())
            if (component.Get() != this)
                CaptureComponent(entry, component);
    };
    GeneralHelpers::IterateThroughHierarchy(GetObject(), capture, IncludeRootObject);
    return entry;
}

void WallpaperChanger::StartRecording() {
    EnsureDefault();
    // The look is laid down afresh, so that the comparison starts from its stored values and not
    // from whatever was shown.
    SwitchWallpaper();
    // IsRecording goes by the object records in this capture, so it stays false if the walk visits
    // no object.
    m_Original = Capture();
}

void WallpaperChanger::SaveChanges() {
    // MainWallpaper is read now, not when the recording began: changing it in between sends the
    // changes to the other look.
    Entry *main = FindWallpaper(MainWallpaper), *base = FindWallpaper(k_Default);
    if (!main || !base)
        return Log::Error("Cannot find wallpapers."); // the recording stays open, so that nothing is lost
    const Entry now = Capture();
    ForEachKind([&](auto kind) {
        for (const auto& record : now.*kind) {
            // What was added during the recording has no earlier value and is skipped; what was
            // removed does not turn up in the new capture.
            const auto* original = FindFor(m_Original.*kind, record);
            if (!original || *original == record)
                continue;
            // The record that counts is replaced in place, so repeated recordings do not pile up
            // records for one target.
            if (auto* held = FindFor(main->*kind, record))
                *held = record;
            else
                (main->*kind).push_back(record);
            // A base value that exists is left alone. If a font size goes from 40 to 50, the look
            // gets 50, and the base gets 40 only if it had no record for that text.
            if (!FindFor(base->*kind, record))
                (base->*kind).push_back(*original);
        }
    });
    CancelRecording();
}

void WallpaperChanger::LimitDefault() {
    Entry *base = nullptr, *night = nullptr;
    std::vector<const Entry*> others;
    for (Entry& entry : Wallpapers)
        if (entry.Name == k_Default)
            base = &entry;
        else if (entry.Name == "NightForest" || entry.Name == "ForestNight")
            night = &entry;
        else
            others.push_back(&entry);
    if (!base || !night)
        return Log::Error("Cannot find wallpapers.");
    // Only records of the same kind are compared. One that a third look holds with the same values
    // stays in both lists.
    ForEachKind([&](auto kind) {
        DropCommon(base->*kind, night->*kind, [&](const auto& record) {
            return std::ranges::any_of(others, [&](const Entry* other) { return Holds(other->*kind, record); });
        });
    });
}

void WallpaperChanger::RemoveCommon(const std::string& wallpaper1, const std::string& wallpaper2) {
    Entry *a = FindWallpaper(wallpaper1), *b = FindWallpaper(wallpaper2);
    if (!a || !b)
        return Log::Error("Cannot find wallpapers.");
    // Unlike LimitDefault, this pays no heed to the other looks: whatever the two share goes.
    const auto drop = [&](auto... kinds) {
        (DropCommon(a->*kinds, b->*kinds, [](const auto&) { return false; }), ...);
    };
    drop(&Entry::MaterialSwitches, &Entry::MeshSwitches, &Entry::ObjectsWithTransforms, &Entry::BehaviourStates,
         &Entry::TextChanges);
}

} // namespace game
