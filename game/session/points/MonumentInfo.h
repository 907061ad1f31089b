// A landmark that tells its name: a dot over it when the truck is near, and its text while the truck stands there.
// Its object also carries a trigger and a CollisionDetector.
#pragma once

#include "game/Game.h"

namespace game {

class OnSceneGatePOI;
class UIGameplayInteractions;

class MonumentInfo final : public Component {
    DESCRIBED(MonumentInfo)

    std::string MonumentTextKey() const;

private:
    void OnFirstFrame() override;
    void OnFrame() override;

    void OnCarPassed(const Collider& collider, bool isInside);
    void OnStay(Collider&);
    void OnUIChanged();

    Ref<Object> m_CustomNotificationPoint;
    std::string m_MonumentKey;
    Ref<OnSceneGatePOI> m_SceneGate; // if set, the name of where it leads is shown in place of the key
    float m_MaxDistanceInWorld = 15; // m
    bool m_ShowMarker = true;

    Ref<UIGameplayInteractions> m_UIInteractionsPopupInstance;
    bool m_IsUIVisible = false;
    bool m_IsUINear = false;
    bool IsCarColliding = false;
    bool SpeedIsLowEnough = false;
};

} // namespace game
