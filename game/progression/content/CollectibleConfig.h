// Something to find or to be given, kept in the journal.
#pragma once

#include "game/progression/content/ConditionalConfig.h"

namespace engine {
class Sprite;
}

namespace game {

class CollectibleConfig final : public ConditionalConfig {
    DESCRIBED(CollectibleConfig)

    std::string CollectibleId;
    std::string Title;       // translation key
    std::string Description; // translation key
    Ref<Sprite> JournalImage;
};

} // namespace game
