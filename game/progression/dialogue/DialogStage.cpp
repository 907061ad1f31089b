/*
 * Turns an authored line into a stage and back, and readies the stage's actors. Reading splits the
 * line into pairs, finds each key in k_LineFields and lets the member's type choose how the value
 * is read; writing walks the same table, so one row serves both ways. A line that keeps starts
 * from a copy of the stage before, so such stages have to be read in order. RefreshActors works
 * from the fields read here, and CurrentActor from the actors it finds.
 */
#include "game/progression/dialogue/DialogStage.h"

#include "game/localisation/TranslationManager.h"
#include "game/progression/dialogue/DialogueActorsDatabase.h"

namespace game {

DESCRIBE(DialogStage) {
    FIELD(RightCharacterName);
    FIELD(IsRightCharacterActive);
    FIELD(IsRightCharacterKnown);
    FIELD(RightCharacterTrigger);
    FIELD(LeftCharacterName);
    FIELD(IsLeftCharacterActive);
    FIELD(IsLeftCharacterKnown);
    FIELD(LeftCharacterTrigger);
    FIELD(TranslationID_Gamepad);
    FIELD(TranslationID_Keyboard);
    FIELD(DialogTriggerName);
    FIELD(TextSpeed);
    STATE(TextToShow);
}

namespace {

// Ties a key to a member. The type of the member pointer picks the Read or Write overload through
// std::visit.
struct LineField {
    std::string_view key;
    std::variant<std::string DialogStage::*, bool DialogStage::*, float DialogStage::*> member;
};

// In the writer's order.
constexpr LineField k_LineFields[] = {
    {"r_actor", &DialogStage::RightCharacterName},      {"l_actor", &DialogStage::LeftCharacterName},
    {"r_active", &DialogStage::IsRightCharacterActive}, {"l_active", &DialogStage::IsLeftCharacterActive},
    {"r_known", &DialogStage::IsRightCharacterKnown},   {"l_known", &DialogStage::IsLeftCharacterKnown},
    {"r_anim", &DialogStage::RightCharacterTrigger},    {"l_anim", &DialogStage::LeftCharacterTrigger},
    {"ui_anim", &DialogStage::DialogTriggerName},       {"speed", &DialogStage::TextSpeed},
};

// Backslashes are doubled before quotes are escaped; the other way round, the backslash put before
// a quote would be doubled as well.
std::string Write(const std::string& text) {
    return text.empty() ? "null" : ReplaceAll(ReplaceAll(text, "\\", "\\\\"), "\"", "\\\"");
}

std::string Write(auto flagOrNumber) {
    return Format("{}", flagOrNumber);
}

void Read(std::string_view value, std::string& text) {
    if (value.size() < 2 || !value.starts_with('"') || !value.ends_with('"')) {
        text = value == "null" ? "" : value;
        return;
    }
    text.clear();
    // Runs between the outer quotes and lets a backslash give way to the character after it:
    // "a\"b" reads as a"b. A backslash right before the closing quote has nothing to shield and
    // stays.
    for (size_t at = 1; at + 1 < value.size(); ++at)
        text += value[at] == '\\' && at + 2 < value.size() ? value[++at] : value[at];
}

// Any other word leaves the flag at its default, or at what was kept from the stage before.
void Read(std::string_view value, bool& flag) {
    if (EqualsIgnoringCase(value, "true") || EqualsIgnoringCase(value, "false"))
        flag = EqualsIgnoringCase(value, "true");
}

void Read(std::string_view value, float& number) {
    number = float(ParseNumber(value).value_or(number));
}

enum class Blanks { Drop, Keep };

// Commas outside quotes end a piece; so do line breaks where blanks are dropped. A backslash shields the next
// character.
DialogStage::Pairs SplitIntoPairs(std::string_view line, Blanks blanks) {
    // Begins with one empty piece, so that back() has something to return from the first letter
    // on.
    std::vector<std::string> pieces(1);
    bool isQuoted = false, isShielded = false;
    for (const char letter : line) {
        const bool isBlank = blanks == Blanks::Drop && std::isspace(static_cast<unsigned char>(letter));
        // The shield lasts for one character, which is kept even if it is a comma or a blank and,
        // if a quote, doesn't open or close anything. The backslash stays in the piece, for Read
        // to resolve in a quoted value.
        if (std::exchange(isShielded, false)) {
            pieces.back() += letter;
        } else if ((letter == ',' && !isQuoted) || (isBlank && (letter == '\n' || letter == '\r'))) {
            pieces.emplace_back();
        } else if (!isBlank) {
            pieces.back() += letter;
            isShielded = letter == '\\';
            isQuoted ^= letter == '"';
        }
    }
    DialogStage::Pairs pairs;
    // A piece without an equals sign, such as a bare "keep", yields no pair. The first sign
    // splits, so "a=b=c" becomes "a" and "b=c".
    for (const std::string_view piece : pieces)
        if (const size_t equals = piece.find('='); equals != std::string_view::npos)
            pairs.emplace_back(Trim(piece.substr(0, equals)), Trim(piece.substr(equals + 1)));
    return pairs;
}

} // namespace

DialogStage DialogStage::DeserializeFromString(std::string_view input, const DialogStage* currentDefaults,
                                               const std::string& dialogStageId) {
    const auto exists = [](const std::string& key) {
        return TranslationManager::TranslationExistsIncludingEditor(key);
    };
    const auto translate = [](const std::string& key) {
        return TranslationManager::TranslateTextIncludingEditor(key, {}, TranslationManager::RtlTextOrder::Logical);
    };
    return DeserializeFromString(input, currentDefaults, dialogStageId, exists, translate);
}

DialogStage DialogStage::DeserializeFromString(std::string_view input, const DialogStage* currentDefaults,
                                               const std::string& dialogStageId,
                                               const std::function<bool(const std::string&)>& translationExists,
                                               const std::function<std::string(const std::string&)>& translate) {
    // The copy brings everything along, including the actors and the voice, not just the authored
    // fields. Without a stage to copy, a line that keeps starts from the defaults.
    DialogStage stage = currentDefaults && input.starts_with(k_Keep) ? *currentDefaults : DialogStage();
    stage.TranslationID_Gamepad = dialogStageId;
    stage.TranslationID_Keyboard = translationExists(dialogStageId + "_PC") ? dialogStageId + "_PC" : dialogStageId;
    // An empty line still gets its translation ids, but no text.
    if (input.empty())
        return stage;

    // Pairs are applied in the order of the line, so of two readable values for one key the later
    // stands.
    for (const auto& [key, value] : SplitIntoPairs(input, Blanks::Drop)) {
        const auto field = std::ranges::find(k_LineFields, key, &LineField::key);
        if (field != std::end(k_LineFields))
            std::visit([&](auto member) { Read(value, stage.*member); }, field->member);
        else if (key != k_Keep)
            Log::Warning("Unknown dialog key: {}", key);
    }
    stage.TextToShow = translate(dialogStageId);
    return stage;
}

void DialogStage::RefreshActors() {
    const auto mark = [this](Ref<DialogueActorController>& actor, const std::string& actorId, bool isMirrored,
                             bool isKnown, bool isActive) {
        // An empty or unknown id leaves the actor as it was, so one carried over from the stage
        // before is marked again with this stage's flags.
        if (const auto found = actorId.empty() ? nullptr : DialogueActorsDatabase::GetActor(actorId))
            actor = found;
        if (!actor)
            return;
        actor->IsMirrored = isMirrored;
        actor->IsActorKnown = isKnown;
        actor->IsActive = isActive;
        // If neither side is active, the voice stays as it was.
        if (isActive)
            phonemeSettings = actor->PhonemeSettings;
        actor->ValidateVisuals();
    };
    mark(RightActor, RightCharacterName, false, IsRightCharacterKnown, IsRightCharacterActive);
    mark(LeftActor, LeftCharacterName, true, IsLeftCharacterKnown, IsLeftCharacterActive);
}

Ref<DialogueActorController> DialogStage::CurrentActor() const {
    // An active side is returned even if its actor wasn't found; presence decides only when nobody
    // is active.
    if (IsRightCharacterActive || IsLeftCharacterActive)
        return IsRightCharacterActive ? RightActor : LeftActor;
    return RightActor ? RightActor : LeftActor;
}

DialogStage::Pairs DialogStage::GetFieldValues() const {
    Pairs pairs;
    for (const LineField& field : k_LineFields)
        pairs.emplace_back(field.key, std::visit([this](auto member) { return Write(this->*member); }, field.member));
    return pairs;
}

std::string DialogStage::SerializeToString(const DialogStage* prevStage, bool keep) const {
    Pairs pairs = GetFieldValues();
    if (!prevStage || !keep)
        return JoinLine(pairs, false);
    const Pairs previous = prevStage->GetFieldValues();
    // Drops each pair whose key and written value both match the stage before. If only l_active
    // went from false to true, the line is "keep, l_active=true"; if nothing changed, it is just
    // "keep".
    std::erase_if(pairs, [&](const auto& pair) { return std::ranges::count(previous, pair) > 0; });
    return JoinLine(pairs, true);
}

// Quotes, backslashes and inner blanks survive, and line breaks don't end a piece; only the blanks
// around keys and values are trimmed.
DialogStage::Pairs DialogStage::ParseSerializedLine(std::string_view line) {
    return SplitIntoPairs(line, Blanks::Keep);
}

std::string DialogStage::JoinLine(const Pairs& pairs, bool keep) {
    std::vector<std::string> pieces;
    if (keep)
        pieces.emplace_back(k_Keep);
    for (const auto& [key, value] : pairs)
        pieces.push_back(key + "=" + value);
    return Join(pieces, ", ");
}

} // namespace game
