// A prompt over a thing in the world, as the interface root sees it. Not built yet: no kind of prompt exists.
#pragma once

#include "game/Game.h"

namespace game {

class UIGameplayInteractionsBase : public Component {
public:
    virtual bool IsReadyForInteraction() const = 0;
    virtual bool IsInteractionChainActive() const { return false; }
    virtual int InteractionPriority() const { return 0; }
    virtual void InteractionInput() = 0;
    virtual void UpdateMainUIViewVisible(bool isVisible) = 0;
    Ref<Object> FollowTarget() const { return m_FollowTarget; }

protected:
    Ref<Object> m_FollowTarget;
};

} // namespace game
