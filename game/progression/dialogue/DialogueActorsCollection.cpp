/*
 * Finds actors by id among the templates, passing over empty entries. Ids are expected to be
 * unique: a look-up returns the first match, so a later actor with the same id can't be reached by
 * it.
 */
#include "game/progression/dialogue/DialogueActorsCollection.h"

#include "engine/scene/Validation.h"

namespace game {

DESCRIBE(DialogueActorsCollection) {
    BASE(Asset);
    FIELD(DialogueActors);
    OPERATION(GetAllActorNames);
}

Ref<DialogueActorController> DialogueActorsCollection::GetActor(std::string_view actorId) const {
    const auto actor = std::ranges::find_if(DialogueActors, [&](auto it) { return it && it->ActorId == actorId; });
    return actor == DialogueActors.end() ? nullptr : *actor;
}

std::vector<std::string> DialogueActorsCollection::GetAllActorNames() const {
    std::vector<std::string> ids;
    for (const auto actor : DialogueActors)
        if (actor)
            ids.push_back(actor->ActorId);
    return ids;
}

void DialogueActorsCollection::Validate(Validation& validation) {
    // The first actor of an id finds itself and passes; each different one after it finds the
    // first and is reported.
    for (const auto actor : DialogueActors)
        if (actor && GetActor(actor->ActorId) != actor)
            validation.Error("two actors have the id \"{}\"", actor->ActorId);
}

} // namespace game
