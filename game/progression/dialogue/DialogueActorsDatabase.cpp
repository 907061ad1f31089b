/*
 * Passes look-ups of actors on to the collection held by the scene's component, which is searched
 * for if OnCreate hasn't set it yet.
 */
#include "game/progression/dialogue/DialogueActorsDatabase.h"

#include "engine/scene/World.h"

namespace game {

DESCRIBE(DialogueActorsDatabase) {
    BASE(Component);
    FIELD(DialogueActors);
}

Ref<DialogueActorsDatabase> DialogueActorsDatabase::Instance() {
    if (!s_Instance)
        s_Instance = World::FindFirst<DialogueActorsDatabase>();
    return s_Instance;
}

Ref<DialogueActorController> DialogueActorsDatabase::GetActor(std::string_view actorId) {
    // Either the component or its collection may be absent.
    return Instance() && s_Instance->DialogueActors ? s_Instance->DialogueActors->GetActor(actorId) : nullptr;
}

} // namespace game
