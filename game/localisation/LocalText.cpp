#include "game/localisation/LocalText.h"

#include "engine/canvas/Text.h"
#include "engine/core/PerRun.h"
#include "game/localisation/TranslatedText.h"
#include "game/localisation/TranslationManager.h"

namespace game {

namespace {

struct Shown {
    Ref<Text> label;
    std::string written;
    LocalText text;
};
PerRun<std::vector<Shown>> s_Shown;

} // namespace

LocalText LocalText::Of(std::string_view textId, std::vector<std::string> arguments) {
    const Ref<TranslationManager> manager = TranslationManager::Instance();
    const auto lines = Split(textId, "\n");
    if (manager && lines.size() > 1 &&
        std::ranges::all_of(lines, [&](auto line) { return manager->TranslationExists(line); })) {
        LocalText all = Of(lines.front());
        for (const std::string_view line : lines | std::views::drop(1))
            all.text += "\n" + Of(line).text;
        all.key = textId;
        return all;
    }
    const bool looksLikeKey = Contains(textId, "_") && !Contains(textId, " "); // then its absence is worth a warning
    if (!manager || !(looksLikeKey || manager->TranslationExists(textId)))
        return {std::string(textId)};
    LocalText made{manager->Translate(textId, {}, TranslationManager::RtlTextOrder::Logical),
                   manager->CurrentLanguageIsRightToLeft() && !manager->FallsBackToEnglish(textId), std::string(textId),
                   std::move(arguments)};
    for (size_t index = 0; index < made.arguments.size(); ++index)
        made.text = ReplaceAll(made.text, Format("{{{}}}", index), Of(made.arguments[index]).text);
    return made;
}

void LocalText::ShowIn(Text& label) const {
    label.text = TranslatedText::ProcessTextTags(text);
    label.rightToLeft = rightToLeft;
    std::erase_if(s_Shown, [&](const Shown& shown) { return !shown.label || shown.label == &label; });
    if (!key.empty())
        s_Shown.push_back({&label, label.text, *this});
}

void LocalText::FollowLanguage() {
    for (const Shown& shown : std::vector(s_Shown))
        if (shown.label && shown.label->text == shown.written)
            shown.text.Anew().ShowIn(*shown.label);
}

} // namespace game
