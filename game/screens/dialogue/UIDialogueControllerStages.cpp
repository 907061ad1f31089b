/*
 * Turns the stages of a talk into lines of text and back. When reading, each line builds on the
 * stage before it, so the order of the lines matters. The three writers differ in how much a line
 * repeats: SerializeStages and SerializeStagesFull start from DialogStages, while
 * CleanupSerializedStages works on the text alone and leaves DialogStages as they are.
 */
#include "game/localisation/TranslationManager.h"
#include "game/screens/dialogue/UIDialogueController.h"

#include <map>
#include <set>

namespace game {

void UIDialogueController::LoadDialogFromText() {
    std::vector<std::string> stageIds;
    const std::vector<std::string> lines = TranslationManager::GetSerializedDataForDialog(DialogTextId, stageIds);
    DeserializeStages(lines, stageIds);
}

// Needs at least one id for each line: at() throws when dialogIds is shorter. The stages that were
// there are dropped, even if there are no lines.
void UIDialogueController::DeserializeStages(const std::vector<std::string>& serializedStages,
                                             const std::vector<std::string>& dialogIds) {
    DialogStages.clear();
    DialogStage stage;
    for (size_t index = 0; index < serializedStages.size(); ++index) {
        // The previous stage is handed in as the base and overwritten only after the call has
        // returned. The first line gets a default stage.
        stage = DialogStage::DeserializeFromString(serializedStages[index], &stage, dialogIds.at(index));
        DialogStages.push_back(stage);
    }
}

void UIDialogueController::SerializeStages() {
    std::vector<std::string> lines;
    const DialogStage* previous = nullptr;
    for (const DialogStage& stage : DialogStages)
        lines.push_back(stage.SerializeToString(std::exchange(previous, &stage), true));
    SerializedStages = Join(lines, "\n");
}

// A key counts as used when at least one stage differs from the default in it. If only the second
// of three stages has its own speed, all three lines name the speed, so the lines have the same
// keys.
void UIDialogueController::SerializeStagesFull() {
    const DialogStage::Pairs defaults = DialogStage().GetFieldValues();
    std::set<std::string> usedKeys;
    for (const DialogStage& stage : DialogStages)
        for (const auto& pair : stage.GetFieldValues())
            if (std::ranges::count(defaults, pair) == 0)
                usedKeys.insert(pair.first);

    std::vector<std::string> lines;
    for (const DialogStage& stage : DialogStages) {
        DialogStage::Pairs pairs = stage.GetFieldValues();
        std::erase_if(pairs, [&](const auto& pair) { return !usedKeys.contains(pair.first); });
        lines.push_back(DialogStage::JoinLine(pairs, false));
    }
    SerializedStages = Join(lines, "\n");
}

// Follows the last value of each key from line to line. A key with the values A, A, B stays in the
// first and third line; with A, B, A it stays in all three.
void UIDialogueController::CleanupSerializedStages() {
    const std::string text = ReplaceAll(SerializedStages, "\r", "");
    std::map<std::string, std::optional<std::string>> values;
    std::vector<std::string> lines;
    bool keep = false;
    for (const std::string_view line : Split(text, "\n")) {
        DialogStage::Pairs changes;
        for (const auto& [key, value] : DialogStage::ParseSerializedLine(line))
            if (std::exchange(values[key], value) != value)
                changes.emplace_back(key, value);
        // Blank lines stay blank and do not count as the first line: keep turns true only once a
        // line with content has been joined.
        lines.push_back(Trim(line).empty() ? "" : DialogStage::JoinLine(changes, std::exchange(keep, true)));
    }
    SerializedStages = Join(lines, "\n");
}

} // namespace game
