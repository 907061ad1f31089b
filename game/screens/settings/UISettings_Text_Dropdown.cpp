/*
 * Once a list is made, evens out the type size of its self-sizing texts and then fits its height
 * to the content, up to a limit.
 */
#include "game/screens/settings/UISettings_Text_Dropdown.h"

#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Text.h"
#include "engine/canvas/widgets/ScrollView.h"

namespace game {

DESCRIBE(UISettings_Text_Dropdown) {
    BASE(Dropdown);
    FIELD(m_MaxSize);
    FIELD(m_MinUniformItemFontSize);
}

void UISettings_Text_Dropdown::OnListMade(Object& list) {
    const Ref<Rectangle> content = list.Get<ScrollView>()->content;
    std::vector<Ref<Text>> texts = content->GetObject().FindAllInChildren<Text>(Search::IncludeInactive);
    std::erase_if(texts, [](const Ref<Text>& text) { return !text->autoSize; });
    float smallest = k_Infinity;
    for (const Ref<Text>& text : texts)
        smallest = std::min(smallest, text->ReachedSize());
    // If the texts reached 40, 34 and 22, the cap becomes 28, not 22: only the longest stays
    // smaller. A text's own lower maximum is never raised.
    for (const Ref<Text>& text : texts)
        text->maxFontSize = std::min(text->maxFontSize, std::max(smallest, m_MinUniformItemFontSize));
    list.Get<Rectangle>()->SetHeight(std::min(content->Size().y, m_MaxSize));
}

} // namespace game
