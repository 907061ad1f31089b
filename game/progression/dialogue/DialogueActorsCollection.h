// Everybody who talks.
#pragma once

#include "game/progression/dialogue/DialogueActorController.h"

namespace game {

class DialogueActorsCollection final : public Asset {
    DESCRIBED(DialogueActorsCollection)

    Ref<DialogueActorController> GetActor(std::string_view actorId) const; // none if there is no such actor
    std::vector<std::string> GetAllActorNames() const;

    void Validate(Validation& validation) override;

    std::vector<Ref<DialogueActorController>> DialogueActors; // templates
};

} // namespace game
