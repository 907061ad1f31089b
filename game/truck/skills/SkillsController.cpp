/*
 * Joins the fitted skill parts to the skill components under this object. Initialization gathers
 * the components by kind; after that, each change of the configuration binds them to slots anew,
 * and input for a slot goes through its part to the component that does the work. The effect
 * events of a bound skill travel back out to GameplayMediator through relays that add the slot.
 * m_Skills, m_ActiveSkills and the relays describe the same loadout and have to change together.
 */
#include "game/truck/skills/SkillsController.h"

#include "engine/scene/Assets.h"
#include "engine/scene/Validation.h"
#include "game/foundation/GameplayMediator.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/progression/ContentManager.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/skills/RamSkill.h"
#include "game/truck/skills/boss/RatioBossSkill.h"
#include "game/truck/skills/boss/SlowerBossSkill.h"
#include "game/truck/skills/sticky/StickyCargoSkill.h"

namespace game {

DESCRIBE(SkillsController) {
    BASE(Component);
    FIELD(m_DisableSkills);
}

namespace {

void ReportUse(const SkillSetting& part) {
    // A predefined skill is never reported as a handicap.
    if (part.IsPredefinedSkill())
        return;
    if (const Ref<ProgressionLogic> progression = ContentManager::ProgressionLogic())
        progression->ReportMissionHandicap(MissionHandicapType::ForbiddenSkillUsed);
}

} // namespace

void SkillsController::OnCreate() {
    // With skills disabled Initialization isn't registered, so none of its subscriptions are made.
    if (!m_DisableSkills)
        Core::GameInitializer::Register(Core::InitLayer::Skills, {this, &SkillsController::Initialization});
}

void SkillsController::Initialization() {
    m_Setup = GetObject().FindInParents<PlayerSetup>(Search::IncludeInactive);
    // Comes before the subscriptions, because the handlers look their skills up in
    // InstalledSkills.
    GatherInstalledSkills();
    GameplayMediator::SkillInputDetected.Subscribe(this, &SkillsController::OnSkillInputDetected);
    if (m_Setup) {
        m_Skills = m_Setup->Configuration.SkillsSetup; // until the truck applies the saved one, in a later layer
        m_Setup->OnConfigurationUpdated.Subscribe(this, &SkillsController::OnSkillsChanged);
    }
    GameplayMediator::SkillActivated.Subscribe(this, &SkillsController::OnSkillActivated);
}

void SkillsController::OnDestroy() {
    GameplayMediator::SkillInputDetected.UnsubscribeAllOf(this);
    GameplayMediator::SkillActivated.UnsubscribeAllOf(this);
    // Null if Initialization never ran or found no setup above this object.
    if (m_Setup)
        m_Setup->OnConfigurationUpdated.UnsubscribeAllOf(this);
}

// The lights are the truck's own.
void SkillsController::Validate(Validation& validation) {
    if (m_DisableSkills)
        return;
    const std::vector<Ref<BaseSkill>> installed = GetObject().FindAllInChildren<BaseSkill>(Search::IncludeInactive);
    // Goes through all skill parts, not just the fitted ones, so a missing component shows up
    // before anyone fits the part.
    for (const Ref<SkillSetting>& part : Assets::LoadAll<SkillSetting>())
        if (part->IsActiveSkill() && !part->IsToggleSkill() &&
            std::ranges::count(installed, part->GrantedSkill, &BaseSkill::SkillType) == 0)
            validation.Error("no component here does what {} is fired for ({})", part->Name(), part->GrantedSkill);
}

void SkillsController::GatherInstalledSkills() {
    for (const Ref<BaseSkill>& skill : GetObject().FindAllInChildren<BaseSkill>()) {
        if (skill->SkillType == SkillType::None)
            Log::Warning("Skill type not defined! {}", skill->Name());
        else if (!InstalledSkills.emplace(skill->SkillType, skill).second)
            Log::Warning("Skill type is already defined! {}", skill->Name());
    }
}

Ref<BaseSkill> SkillsController::Installed(SkillType skillType) const {
    const auto found = InstalledSkills.find(skillType);
    return found != InstalledSkills.end() ? found->second : nullptr;
}

void SkillsController::OnSkillsChanged(const CarSettingsSetup& carSettings) {
    // Has to come first, since the relays are taken off the skills that are still in
    // m_ActiveSkills, and that is emptied below. Done later, the old callbacks would stay
    // subscribed.
    RemoveRelays();
    m_Skills = carSettings.SkillsSetup;
    // Reads the new m_Skills for the ram, and runs before the binding, so that whatever a skill
    // writes to the shared values while being bound outlasts the reset.
    ResetSharedValues();
    // The whole old loadout is switched off before the new one is switched on. A skill that only
    // moved from the first slot to the second is thus switched off once and then on again, and
    // ends up active.
    for (const Ref<BaseSkill>& skill : std::exchange(m_ActiveSkills, {}))
        if (skill)
            skill->SetActiveInSetup(false, nullptr, nullptr);

    // The horn sits outside the slots, so it isn't entered in m_ActiveSkills and gets no relays.
    if (const Ref<BaseSkill> horn = Installed(SkillType::Horn); horn && m_Skills.Horn)
        horn->SetActiveInSetup(true, m_Skills.Horn, m_Setup->HornInstance());
    for (const SkillSlot slot : k_SkillSlots) {
        const Ref<SkillSetting> part = m_Skills.GetSkill(slot);
        // An empty slot, or a part whose kind has no component here, leaves null in
        // m_ActiveSkills.
        if (const Ref<BaseSkill> skill = part ? Installed(part->GrantedSkill) : nullptr) {
            m_ActiveSkills[size_t(slot)] = skill;
            skill->SetActiveInSetup(true, part, m_Setup->GetSkillInstance(slot));
        }
    }
    BindRelays();
}

void SkillsController::ResetSharedValues() const {
    // The values below are static and so shared by every copy of the truck. A controller on a copy
    // that isn't the active one leaves them alone; while no truck is active, the reset goes ahead.
    if (const Ref<PlayerCar> car = PlayerCar::ActiveInstance(); car && car->Setup() != m_Setup)
        return;
    RamSkill::IsFitted = m_Skills.SkillExists(SkillType::Ram);
    SlowerBossSkill::EnemySpeedMultiplier = 1;
    RatioBossSkill::BossSpawnChanceMultiplier = 1;
}

void SkillsController::BindRelays() {
    for (const SkillSlot slot : k_SkillSlots) {
        const Ref<BaseSkill> skill = m_ActiveSkills[size_t(slot)];
        if (!skill)
            continue;
        // The callbacks are stored because RemoveRelays needs the same ones to unsubscribe. Each
        // captures its slot, as the skill's own events carry none.
        const Relay& relay = m_Relays[size_t(slot)].emplace(Relay{
            .started = [slot] { GameplayMediator::OnSkillEffectStarted(slot); },
            .finished = [slot] { GameplayMediator::OnSkillEffectFinished(slot); },
            .restored = [slot] { GameplayMediator::OnSkillRestored(slot); },
        });
        skill->OnSkillEffectStarted.Subscribe(relay.started);
        skill->OnSkillEffectFinished.Subscribe(relay.finished);
        skill->OnSkillRestored.Subscribe(relay.restored);
    }
}

void SkillsController::RemoveRelays() {
    for (size_t slot = 0; slot < m_Relays.size(); ++slot) {
        // The relay is dropped even if its skill is gone, so no stale one is left for the next
        // round.
        const std::optional<Relay> relay = std::exchange(m_Relays[slot], std::nullopt);
        if (const Ref<BaseSkill> skill = m_ActiveSkills[slot]; skill && relay) {
            skill->OnSkillEffectStarted.Unsubscribe(relay->started);
            skill->OnSkillEffectFinished.Unsubscribe(relay->finished);
            skill->OnSkillRestored.Unsubscribe(relay->restored);
        }
    }
}

void SkillsController::OnSkillInputDetected(SkillSlot skillSlot, bool isSkillActive) {
    // Input that isn't active is passed on as not used, whatever the slot holds.
    if (!isSkillActive)
        return GameplayMediator::UseSkill(skillSlot, false);
    const Ref<SkillSetting> part = m_Skills.GetSkill(skillSlot);
    // Empty slots and passive parts end here without an event, unlike a refused use, which is
    // reported below as false.
    if (!GetObject().IsActive() || !part || !part->IsActiveSkill())
        return;
    const Ref<BaseSkill> skill = Installed(part->GrantedSkill);
    if (!skill)
        return Log::Warning("Skill {} is not installed!", part->GrantedSkill);

    // The part goes along with each use, as the skill reads its duration, cooldown and strength
    // from it.
    const bool used = skill->SkillUsed(part);
    if (used)
        ReportUse(*part);
    GameplayMediator::UseSkill(skillSlot, used);
}

void SkillsController::OnSkillActivated(SkillType skillType, bool isActivated) {
    // Looked up by kind and not by slot, so the skill has to be installed but needn't be fitted.
    const Ref<BaseSkill> skill = Installed(skillType);
    if (!skill)
        return Log::Warning("[SKILLS] Desired Skill Type was not found! {}", skillType);
    const Ref<StickyCargoSkill> stickyCargo = skill.As<StickyCargoSkill>();
    // Only sticky cargo answers this event; other installed kinds are passed over without a
    // warning.
    if (!stickyCargo)
        return;
    if (isActivated)
        stickyCargo->StartHiddenStickyCargo();
    else
        stickyCargo->EndHiddenStickyCargo();
}

} // namespace game
