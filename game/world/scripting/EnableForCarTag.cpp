/*
 * Matches the active state of its children and one extra object to the truck's tags, on the first
 * frame and whenever the player's setup changes. The subscription lasts only while this is
 * enabled.
 */
#include "game/world/scripting/EnableForCarTag.h"

#include "game/foundation/GeneralMediator.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(EnableForCarTag) {
    BASE(Component);
    FIELD(RequiredCarTag);
    FIELD(IncludeCustomTransform);
    FIELD(IncludeMyChildren);
    OPERATION(UpdateTransforms);
}

void EnableForCarTag::OnEnable() {
    GeneralMediator::PlayerSetupChanged.Subscribe(this, [this](Ref<PlayerSetup>) { UpdateTransforms(); });
}

void EnableForCarTag::OnDisable() {
    GeneralMediator::PlayerSetupChanged.UnsubscribeAllOf(this);
}

void EnableForCarTag::UpdateTransforms() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    // Without a truck or a tag the objects stay as they are, not hidden.
    if (!truck || RequiredCarTag.empty())
        return;
    const bool hasTag = truck->IncludesComponentTag(RequiredCarTag);
    if (IncludeMyChildren)
        for (const Ref<Object>& child : std::vector(GetObject().Children()))
            child->SetActive(hasTag);
    if (IncludeCustomTransform)
        IncludeCustomTransform->SetActive(hasTag);
}

} // namespace game
