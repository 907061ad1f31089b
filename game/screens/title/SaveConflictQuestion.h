// Asks the player which save goes on when two machines have gone apart. It stands on the title, beside the panel.
#pragma once

#include "game/session/cloud/CloudSaveSync.h"

namespace game {

class SaveConflictQuestion final : public Component {
    DESCRIBED(SaveConflictQuestion)

private:
    void OnFrame() override;
    void Ask(const CloudSaveSync::Conflict& conflict);

    bool m_IsAsking = false;
    int m_SeenSave = 0;
};

} // namespace game
