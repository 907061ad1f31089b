// The base of the animated views of a point's or a monument's prompt: what they show, and the action that they take.
#pragma once

#include "engine/core/OrderedMap.h"
#include "game/ui/prompts/PromptNotification.h"
#include "game/ui/prompts/UIWorldSpaceViewBase.h"

namespace engine {
class Animator;
class Image;
class Sprite;
} // namespace engine

namespace game {

class POIState;
class POIStateHandler;

class UIGameplayInteractionsView : public UIWorldSpaceViewBase {
    DESCRIBED(UIGameplayInteractionsView)

    static constexpr std::string_view k_NoAction = "??";

    // The translation key of what taking the point would do.
    static std::string_view ActionKey(const POIState& state);

    void Init(Ref<UIGameplayInteractionsBase> owner, Delegate<void()>) override { m_Owner = owner; }
    void SetVisible(bool isVisible) override;
    void SetPoiWithImportance(Ref<POIStateHandler> poiHandler, bool isImportant, bool isEngaged);
    void SetMonument(const std::string& monumentTextKey, bool carEngaged, bool showMarker);
    void ExecuteButtonAction();

protected:
    // Whether the display's notification is to name this view's action now.
    virtual bool WantsNotification() const = 0;

    Ref<UIGameplayInteractionsBase> m_Owner;
    Ref<POIStateHandler> m_PoiHandler;
    bool m_IsVisible = false;
    bool m_IsMonument = false;
    bool m_IsEngaged = false;

private:
    void OnDisable() override { m_Notification.Withdraw(); }

    void Refresh(bool showMarker);
    void ApplyMarkerVisibility(bool isVisible);
    void PlayCurrentState();
    void ValidateNotification();
    const std::string& GetTargetAnimState() const;
    std::string_view DetailsKey() const;

    Ref<Animator> m_Animator;
    std::string AnimStateImportant, AnimStateNonImportant, AnimStateMinimal, AnimStateSelected;
    std::vector<Ref<Image>> m_ActionIcons;
    OrderedMap<std::string, Ref<Sprite>> m_ActionSprites; // by action key

    bool m_IsImportant = false;
    bool m_AppliedMarkerVisible = true;
    std::string m_MonumentTextKey;
    std::string m_LastPlayedState;
    PromptNotification m_Notification;
};

} // namespace game
