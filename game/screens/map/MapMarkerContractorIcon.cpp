/*
 * Puts a contractor's picture from the database on the marker's image.
 */
#include "game/screens/map/MapMarkerContractorIcon.h"

#include "engine/canvas/Image.h"
#include "game/progression/contractors/ContractorsDatabase.h"

namespace game {

DESCRIBE(MapMarkerContractorIcon) {
    BASE(Component);
    FIELD(m_Icon);
}

void MapMarkerContractorIcon::Apply(ContractorKey contractor) {
    if (!m_Icon)
        return;
    m_Icon->sprite = ContractorsDatabase::GetContractorIcon(contractor);
    // Without a picture the image is switched off rather than drawn blank; a later call with one
    // switches it on again.
    m_Icon->SetEnabled(bool(m_Icon->sprite));
}

} // namespace game
