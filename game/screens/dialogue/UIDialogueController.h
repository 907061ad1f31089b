// Holds the stages of a talk, read from their lines, and writes them back for authors.
#pragma once

#include "game/progression/dialogue/DialogStage.h"

namespace game {

class UIDialogueController : public Component {
    DESCRIBED(UIDialogueController)

    void DeserializeStages(const std::vector<std::string>& serializedStages, const std::vector<std::string>& dialogIds);

    // For authoring; all three write SerializedStages.
    void SerializeStages();         // each line names what differs from the one before
    void SerializeStagesFull();     // each line names every key that the talk uses
    void CleanupSerializedStages(); // takes out what a line only repeats

    std::vector<DialogStage> DialogStages;
    std::string SerializedStages; // one line for each stage
};

} // namespace game
