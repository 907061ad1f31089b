// The face on a mission's marker.
#pragma once

#include "game/foundation/kinds/ContractorKey.h"

namespace engine {
class Image;
} // namespace engine

namespace game {

class MapMarkerContractorIcon final : public Component {
    DESCRIBED(MapMarkerContractorIcon)

    void Apply(ContractorKey contractor);

private:
    Ref<Image> m_Icon;
};

} // namespace game
