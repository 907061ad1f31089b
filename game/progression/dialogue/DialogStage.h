// One speech bubble of a talk. Stages are authored in the translation table: the key is the talk's id and the stage's
// number, the data column a line such as "keep, r_active=false, l_actor=moss, l_active=true".
#pragma once

#include "game/Game.h"

namespace game {

class DialogueActorController;
class PhonemeSettings;

struct DialogStage {
    DESCRIBED(DialogStage)
    using Pairs = std::vector<std::pair<std::string, std::string>>;
    static constexpr std::string_view k_Keep = "keep"; // opens a line that names only what differs from the last

    // Never fails: what can't be understood is skipped.
    static DialogStage DeserializeFromString(std::string_view input, const DialogStage* currentDefaults,
                                             const std::string& dialogStageId);
    static DialogStage DeserializeFromString(std::string_view input, const DialogStage* currentDefaults,
                                             const std::string& dialogStageId,
                                             const std::function<bool(const std::string&)>& translationExists,
                                             const std::function<std::string(const std::string&)>& translate);
    std::string SerializeToString(const DialogStage* prevStage, bool keep) const;
    Pairs GetFieldValues() const; // all ten, as the writer spells them

    // For authoring: values stay as they are written.
    static Pairs ParseSerializedLine(std::string_view line);
    static std::string JoinLine(const Pairs& pairs, bool keep);

    // Finds the two actors' templates and marks them for this stage, for their copies to inherit.
    void RefreshActors();
    // Who speaks, the right one first; failing that, whoever is there.
    Ref<DialogueActorController> CurrentActor() const;

    bool DefaultTranslationFilled() const { return !TranslationID_Gamepad.empty(); }
    bool LeftCharacterFilled() const { return !LeftCharacterName.empty(); }
    bool RightCharacterFilled() const { return !RightCharacterName.empty(); }

    std::string RightCharacterName; // an actor's id
    bool IsRightCharacterActive = false;
    bool IsRightCharacterKnown = false;
    std::string RightCharacterTrigger;
    std::string LeftCharacterName;
    bool IsLeftCharacterActive = false;
    bool IsLeftCharacterKnown = false;
    std::string LeftCharacterTrigger;
    std::string TranslationID_Gamepad;
    std::string TranslationID_Keyboard; // for every other device
    std::string DialogTriggerName;
    float TextSpeed = 1.5f;
    std::string TextToShow;

    // Filled in when the stage starts.
    Ref<PhonemeSettings> phonemeSettings; // the speaker's voice
    std::string TranslatedCharacterName;
    Ref<DialogueActorController> RightActor, LeftActor;
};

} // namespace game
