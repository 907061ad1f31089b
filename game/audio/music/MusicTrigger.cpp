/*
 * Runs one configured action when the truck comes into the trigger and another when it has left.
 * The truck may have several colliders, so they are counted, and the actions run for the first one
 * in and the last one out. An action passes its condition and its fireOnce check, then makes
 * MusicObject the current music, and then adds, forces or fades through AudioManager.
 */
#include "game/audio/music/MusicTrigger.h"

#include "engine/scene/Validation.h"
#include "game/audio/AudioManager.h"
#include "game/audio/Listening.h"
#include "game/audio/music/Music.h"

namespace game {

DESCRIBE(MusicTrigger::MusicTriggerObject) {
    FIELD(sequenceType);
    FIELD(StartSequence);
    FIELD(sequenceName);
    FIELD(immediate);
    FIELD(instant);
    FIELD(fadeType);
    FIELD(fadeTime);
    FIELD(conditional);
    FIELD(condition);
    FIELD(conditionSequenceIndex);
    FIELD(conditionSequenceNames);
    FIELD(fireOnce);
    STATE(isFired);
}

DESCRIBE(MusicTrigger) {
    BASE(Component);
    FIELD(MusicObject);
    FIELD(ActionOnEnter);
    FIELD(TriggerEnterAction);
    FIELD(ActionOnLeave);
    FIELD(TriggerExitAction);
    STATE(isInside);
    OPERATION(ExecuteEnterAction);
}

void MusicTrigger::OnTriggerEnter(Collider& other) {
    if (!IsPlayer(other))
        return;
    ++colliderCount;
    if (!std::exchange(isInside, true) && ActionOnEnter)
        ExecuteMusicTriggerAction(TriggerEnterAction);
}

void MusicTrigger::OnTriggerExit(Collider& other) {
    // With three colliders inside, the count goes 3, 2, 1, 0, and just the step from 1 to 0 gets
    // past this line.
    if (!IsPlayer(other) || colliderCount-- != 1)
        return;
    isInside = false;
    if (ActionOnLeave)
        ExecuteMusicTriggerAction(TriggerExitAction);
}

// Forgets who was inside, so that an entry after enabling counts as a first one.
void MusicTrigger::OnDisable() {
    isInside = false;
    colliderCount = 0;
}

// A tune that is added to the music moves the numbers of those after it.
void MusicTrigger::Validate(Validation& validation) {
    // ConditionMet compares bare indexes at run time. Here the index is turned back into a name
    // and held against the expected ones, so that a shifted list shows up as an error. Inactive
    // music is searched too.
    const Ref<Music> own = MusicObject ? MusicObject->Get<Music>() : nullptr;
    const Ref<Music> music = own ? own : validation.scene->FindInChildren<Music>(Search::IncludeInactive);
    for (const MusicTriggerObject* action : {&TriggerEnterAction, &TriggerExitAction}) {
        if (!action->conditional || action->condition != ConditionType::CurrentSequence)
            continue;
        const std::string name = music ? music->GetSequenceName(action->conditionSequenceIndex) : "";
        if (std::ranges::count(action->conditionSequenceNames, name) == 0)
            validation.Error("sequence {} of this scene's music is \"{}\", and not \"{}\"",
                             action->conditionSequenceIndex, name, Join(action->conditionSequenceNames, "\" or \""));
    }
}

void MusicTrigger::ExecuteMusicTriggerAction(MusicTriggerObject& action) {
    // The condition is tested before isFired is set, so an attempt that fails it does not use up
    // fireOnce. It also comes before SetMusicObject, and so without an own MusicObject it judges
    // the music that is current.
    if ((action.conditional && !ConditionMet(action)) || (action.fireOnce && action.isFired))
        return;
    action.isFired = true;
    AudioManager::SetMusicObject(MusicObject);
    switch (action.sequenceType) {
    case SequenceType::Add:
        AudioManager::AddSequence(action.StartSequence);
        break;
    case SequenceType::Force:
        // A fade-out leaves the sources silent, so the volume is brought back at once, before the
        // forced sequence is scheduled.
        AudioManager::FadeInMusic(0);
        AudioManager::ForceSequence(action.sequenceName, action.immediate, action.instant);
        break;
    case SequenceType::FadeInOut:
        (action.fadeType == FadeType::In ? AudioManager::FadeInMusic : AudioManager::FadeOutMusic)(action.fadeTime);
        break;
    }
}

// Without any music NoNextSequence is met, and the other two conditions are not.
bool MusicTrigger::ConditionMet(const MusicTriggerObject& action) const {
    const Ref<Music> own = MusicObject ? MusicObject->Get<Music>() : nullptr;
    const Ref<Music> music = own ? own : AudioManager::_Music();
    const bool hasNext = music && music->HasNextSequenceScheduled();
    switch (action.condition) {
    case ConditionType::NoNextSequence:
        return !hasNext;
    case ConditionType::HasNextSequence:
        return hasNext;
    case ConditionType::CurrentSequence:
        return music && music->currentSequenceIndex == action.conditionSequenceIndex;
    }
    return false;
}

} // namespace game
