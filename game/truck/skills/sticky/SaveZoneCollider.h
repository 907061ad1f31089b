// A trigger in the world inside which the truck's cargo is held fast.
#pragma once

#include "game/Game.h"

namespace game {

class SaveZoneCollider final : public Component {
    DESCRIBED(SaveZoneCollider)

    bool IsSaveZoneActive() const { return m_IsSaveZoneActive; }
    void SwitchSaveZoneActive(bool isActive);
    bool ValidateMainCollider(std::string_view name) const { return name == m_MainColliderName; }

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    std::string m_MainColliderName = "MAINCollider";

    bool m_IsSaveZoneActive = false;
};

} // namespace game
