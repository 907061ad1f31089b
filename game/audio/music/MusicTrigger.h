// Steers the music when the truck enters or leaves its trigger.
#pragma once

#include "game/Game.h"

namespace game {

class MusicTrigger : public Component {
    DESCRIBED(MusicTrigger)

    enum class SequenceType { Add, Force, FadeInOut };
    enum class FadeType { In, Out };
    enum class ConditionType { NoNextSequence, HasNextSequence, CurrentSequence };

    struct MusicTriggerObject {
        DESCRIBED(MusicTriggerObject)

        SequenceType sequenceType = SequenceType::Add;
        int StartSequence = 0;    // to add
        std::string sequenceName; // to force, as Music::PrepareSequence does
        bool immediate = false, instant = false;
        FadeType fadeType = FadeType::In;
        float fadeTime = 0; // s

        bool conditional = false;
        ConditionType condition = ConditionType::NoNextSequence;
        int conditionSequenceIndex = 0;
        std::vector<std::string> conditionSequenceNames; // for the content check: what that number is, in each valley
        bool fireOnce = false;
        bool isFired = false;
    };

    void ExecuteMusicTriggerAction(MusicTriggerObject& action);
    bool ConditionMet(const MusicTriggerObject& action) const;
    // For wired events: a trigger without a volume does the same when it is told.
    void ExecuteEnterAction() { ExecuteMusicTriggerAction(TriggerEnterAction); }

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void OnDisable() override;
    void Validate(Validation& validation) override;

    Ref<Object> MusicObject; // becomes the current music; none leaves that as it is
    bool ActionOnEnter = false, ActionOnLeave = false;
    MusicTriggerObject TriggerEnterAction, TriggerExitAction;

private:
    int colliderCount = 0;
    bool isInside = false;
};

DESCRIBE_ENUM(MusicTrigger::SequenceType, Add, Force, FadeInOut)
DESCRIBE_ENUM(MusicTrigger::FadeType, In, Out)
DESCRIBE_ENUM(MusicTrigger::ConditionType, NoNextSequence, HasNextSequence, CurrentSequence)

} // namespace game
