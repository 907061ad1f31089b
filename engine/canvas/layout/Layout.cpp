#include "engine/canvas/layout/Layout.h"

#include <ranges>

namespace engine {

DESCRIBE(Layout) {
    BASE(Component);
    OPERATION(ActionCount);
}

namespace {

// Sizes travel up and down between layouts that lie inside each other, one level in a pass at worst.
constexpr int k_MostPasses = 12;

int s_ActionCount = 0;

} // namespace

void Layout::Rebuild(Object& tree) {
    const std::vector<Ref<Layout>> layouts = tree.FindAllInChildren<Layout>(Search::IncludeInactive);
    bool hasActed = true;
    for (int pass = 0; hasActed && pass < k_MostPasses; ++pass) {
        hasActed = false;
        for (const Ref<Layout>& layout : std::views::reverse(layouts))
            hasActed |= layout->IsEnabled() && layout->RefreshCounted(pass == 0);
    }
}

int Layout::ActionCount() {
    return s_ActionCount;
}

void Layout::RefreshAll() {
    bool hasActed = true;
    for (int pass = 0; hasActed && pass < k_MostPasses; ++pass) {
        hasActed = false;
        for (Layout* layout : std::views::reverse(AllEnabled())) // children mostly come later than their parents
            hasActed |= layout->RefreshCounted(false);
    }
}

bool Layout::RefreshCounted(bool isForced) {
    bool hasActed = false;
    Guarded("Refresh", [&] { hasActed = Refresh(isForced); });
    s_ActionCount += hasActed;
    return hasActed;
}

} // namespace engine
