/*
 * While enabled, passes the player's skill events from GameplayMediator on to this object's own
 * wired events. The mediator names only a slot, so IsMySkill looks up at each event which part
 * sits there and compares its kind. That way a listener follows its skill into another slot.
 */
#include "game/truck/skills/SkillListener.h"

#include "game/foundation/GameplayMediator.h"
#include "game/screens/hud/UISkillButtonController.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"

namespace game {

DESCRIBE(SkillListener) {
    BASE(Component);
    FIELD(LimitToButton);
    FIELD(SkillType);
    FIELD(OnSkillUsed);
    FIELD(OnSkillEffectStarted);
    FIELD(OnSkillEffectFinished);
}

void SkillListener::OnEnable() {
    GameplayMediator::SkillUsed.Subscribe(this, &SkillListener::HandleUse);
    GameplayMediator::SkillEffectStarted.Subscribe(this, &SkillListener::HandleEffectStarted);
    GameplayMediator::SkillEffectFinished.Subscribe(this, &SkillListener::HandleEffectFinished);
}

void SkillListener::OnDisable() {
    // Matches the three subscriptions of OnEnable, so that enabling again doesn't leave two of
    // each.
    GameplayMediator::SkillUsed.UnsubscribeAllOf(this);
    GameplayMediator::SkillEffectStarted.UnsubscribeAllOf(this);
    GameplayMediator::SkillEffectFinished.UnsubscribeAllOf(this);
}

bool SkillListener::IsMySkill(SkillSlot slot) const {
    const Ref<PlayerCar> car = PlayerCar::ActiveInstance();
    const Ref<SkillSetting> part = car && car->Setup() ? car->Setup()->Configuration.GetSkill(slot) : nullptr;
    // An empty slot matches nothing, not even a SkillType of None.
    if (!part || part->GrantedSkill != SkillType)
        return false;
    if (!LimitToButton)
        return true;
    const Ref<SkillSetting> shown = LimitToButton->CurrentSkillSetting;
    // The two kinds of value are compared by number, so the button's numbering must agree with
    // SkillSlot. A button that shows no part yet is judged by its slot alone.
    return int(LimitToButton->m_SkillType) == int(slot) && (!shown || shown == part);
}

void SkillListener::HandleUse(SkillSlot slot, bool used) {
    if (used && IsMySkill(slot))
        OnSkillUsed.Raise();
}

void SkillListener::HandleEffectStarted(SkillSlot slot) {
    if (IsMySkill(slot))
        OnSkillEffectStarted.Raise();
}

void SkillListener::HandleEffectFinished(SkillSlot slot) {
    if (IsMySkill(slot))
        OnSkillEffectFinished.Raise();
}

} // namespace game
