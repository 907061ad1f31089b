/*
 * Swaps the renderer's materials for copies with a later queue while any camera is primed, and
 * back again afterwards. OnEnable and each PrimingChanged lead to Apply, which uses two shared
 * maps: one from original to copy, one back.
 */
#include "game/performance/cuts/DepthPrimedRenderQueue.h"

#include "engine/render/Drawable.h"
#include "engine/render/Material.h"
#include "game/performance/cuts/CameraDepthPrimer.h"

namespace game {

DESCRIBE(DepthPrimedRenderQueue) {
    BASE(Component);
}

namespace {

// This map owns the copies; the other only points at them, so both must be emptied together.
PerRun<std::unordered_map<Ref<Material>, std::unique_ptr<Material>>, DepthPrimedRenderQueue> s_CopyByOriginal;
PerRun<std::unordered_map<Ref<Material>, Ref<Material>>, DepthPrimedRenderQueue> s_OriginalByCopy;

} // namespace

Ref<Material> DepthPrimedRenderQueue::GetCopy(Ref<Material> source) {
    std::unique_ptr<Material>& copy = s_CopyByOriginal[source];
    if (!copy) {
        copy = source->Copy();
        copy->SetName(source->Name() + " (DepthPrimed)");
        copy->queue = PrimedQueue;
        s_OriginalByCopy[copy.get()] = source;
    }
    return copy.get();
}

void DepthPrimedRenderQueue::Apply(bool primed) {
    if (!m_Renderer)
        return;
    for (Ref<Material>& material : m_Renderer->materials) {
        // Going back to the original first lets Apply(true) run twice without copying a copy, and
        // makes Apply(false) a plain restore.
        if (const auto original = s_OriginalByCopy.find(material); original != s_OriginalByCopy.end())
            material = original->second;
        if (material && primed)
            material = GetCopy(material);
    }
}

void DepthPrimedRenderQueue::OnEnable() {
    m_Renderer = Get<Drawable>();
    CameraDepthPrimer::PrimingChanged.Subscribe(this, &DepthPrimedRenderQueue::OnPrimingChanged);
    // Priming may have begun before this was enabled.
    OnPrimingChanged();
}

void DepthPrimedRenderQueue::OnDisable() {
    CameraDepthPrimer::PrimingChanged.Unsubscribe(this, &DepthPrimedRenderQueue::OnPrimingChanged);
    Apply(false);
}

void DepthPrimedRenderQueue::OnPrimingChanged() {
    Apply(CameraDepthPrimer::AnyPrimed());
}

} // namespace game
