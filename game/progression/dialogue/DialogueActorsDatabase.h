// The scene's way to the actors. Without one, nobody is found.
#pragma once

#include "game/progression/dialogue/DialogueActorsCollection.h"

namespace game {

class DialogueActorsDatabase final : public Component {
    DESCRIBED(DialogueActorsDatabase)

    static Ref<DialogueActorsDatabase> Instance();
    static Ref<DialogueActorController> GetActor(std::string_view actorId);

    void OnCreate() override { s_Instance = this; }

    Ref<DialogueActorsCollection> DialogueActors;

private:
    static inline Ref<DialogueActorsDatabase> s_Instance;
};

} // namespace game
