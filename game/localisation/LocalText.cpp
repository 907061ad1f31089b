/*
 * Turns an id into a text with its direction, and remembers the labels that show it. Of takes
 * several lines and carried arguments apart and calls itself until single keys or ready-made words
 * remain. ShowIn writes to a label and records it in s_Shown, from which FollowLanguage makes the
 * texts anew; whoever changes the language must have set the new one before.
 */
#include "game/localisation/LocalText.h"

#include "engine/canvas/Text.h"
#include "engine/core/PerRun.h"
#include "game/localisation/RightToLeftText.h"
#include "game/localisation/TranslatedText.h"
#include "game/localisation/TranslationManager.h"

namespace game {

namespace {

constexpr std::string_view k_Argument = "\x1f"; // stands before each that an id carries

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
    const auto isKey = [&](std::string_view line) {
        return manager->TranslationExists(line.substr(0, line.find(k_Argument)));
    };
    // The manager is tested before isKey runs, which dereferences it.
    if (manager && lines.size() > 1 && std::ranges::all_of(lines, isKey)) {
        LocalText all = Of(lines.front());
        for (const std::string_view line : lines | std::views::drop(1))
            all.text += "\n" + Of(line).text;
        // The whole id is kept, so Anew gets every line again.
        all.key = textId;
        return all;
    }
    if (const auto parts = Split(textId, k_Argument); parts.size() > 1)
        return Of(parts.front(), {parts.begin() + 1, parts.end()});
    const bool looksLikeKey = Contains(textId, "_") && !Contains(textId, " "); // then its absence is worth a warning
    // The key stays empty here, so ShowIn does not record the label.
    if (!manager || !(looksLikeKey || manager->TranslationExists(textId)))
        return {std::string(textId)};
    LocalText made{manager->Translate(textId, {}, TranslationManager::RtlTextOrder::Logical),
                   manager->CurrentLanguageIsRightToLeft() && !manager->FallsBackToEnglish(textId), std::string(textId),
                   std::move(arguments)};
    for (size_t index = 0; index < made.arguments.size(); ++index) {
        const LocalText argument = Of(made.arguments[index]);
        // A translated argument has been turned by its own call of Of; a ready-made one still runs
        // as written.
        const bool mustTurn = made.rightToLeft && argument.key.empty();
        made.text = ReplaceAll(made.text, Format("{{{}}}", index),
                               mustTurn ? RightToLeftText::ToLogicalOrder(argument.text) : argument.text);
    }
    return made;
}

std::string LocalText::Filled(std::string_view textId, std::vector<std::string> arguments) {
    return Format("{}{}{}", textId, k_Argument, Join(arguments, k_Argument));
}

void LocalText::ShowIn(Text& label) const {
    label.text = TranslatedText::ProcessTextTags(text);
    label.rightToLeft = rightToLeft;
    // A label has at most one entry, its latest, and labels that are gone drop out.
    std::erase_if(s_Shown, [&](const Shown& shown) { return !shown.label || shown.label == &label; });
    if (!key.empty())
        s_Shown.push_back({&label, label.text, *this});
}

void LocalText::FollowLanguage() {
    // Goes through a copy, since ShowIn erases from s_Shown and appends to it.
    for (const Shown& shown : std::vector(s_Shown))
        if (shown.label && shown.label->text == shown.written)
            shown.text.Anew().ShowIn(*shown.label);
}

} // namespace game
