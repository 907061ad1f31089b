// The refresh: conditions settle, missions are revealed, and every point learns what it offers.
#include "game/progression/ProgressionLogic.h"

namespace game {

// Offers nothing. It only brings its point into the list, for a point that isn't listed keeps what it shows.
class ProgressionLogic::ChangedPOIMarker final : public POIMeaning {
public:
    // TargetPOI hands out a reference, so the marker owns its copy of the id.
    explicit ChangedPOIMarker(std::string point) : POI(std::move(point)) {}

    const std::string& TargetPOI() const override { return POI; }
    int Priority() const override { return -100000; }
    bool IsSameInLogicAs(const POIMeaning&) const override { return false; }

    std::string POI;
};

namespace {

// Conditions that keep switching one another would otherwise hold SettleConditionsAndReveals in
// its loop for good.
constexpr int k_MostPasses = 10'000;

// The first meaning of each kind among those of one point.
struct Choice {
    // Expects the meanings of one point in sorted order, since the first of a kind wins and later
    // ones are dropped. A ChangedPOIMarker fits none of the three kinds, so a point with nothing
    // but a marker ends up with an empty choice. Two steps are worth a warning only if both belong
    // to main missions.
    void Consider(const std::shared_ptr<const POIMeaning>& meaning) {
        if (const auto other = TakeOrRefuse(step, meaning))
            if (!step->Mission->IsSideMission && !other->Mission->IsSideMission)
                Log::Warning("Two different missions are active for POI {}", meaning->TargetPOI());
        if (TakeOrRefuse(dialog, meaning))
            Log::Warning("Two different dialogs are active for POI {}", meaning->TargetPOI());
        if (TakeOrRefuse(lore, meaning))
            Log::Warning("Two different lore dialogs are active for POI {}", meaning->TargetPOI());
    }

    // Returns the meaning if it is of this kind and comes too late.
    template <class Kind>
    static POIState::Offer<Kind> TakeOrRefuse(POIState::Offer<Kind>& first,
                                              const std::shared_ptr<const POIMeaning>& meaning) {
        auto candidate = std::dynamic_pointer_cast<const Kind>(meaning);
        if (!first)
            first.swap(candidate);
        return candidate;
    }

    POIState::Offer<MissionStepPOI> step;
    POIState::Offer<DialogPOI> dialog;
    POIState::Offer<LoreDialogPOI> lore;
};

} // namespace

// The order of the steps matters. Conditions settle first, because the offers are read from them.
// Repeatable missions come after steps and dialogs, because they fill only points without an
// offer. Markers come last, or AddRepeatableMissions would take their points for occupied. With
// invokePOICallbacks false the point states are still updated, but neither points nor scene
// objects are notified.
void ProgressionLogic::RefreshLogic(bool invokePOICallbacks) {
    SettleConditionsAndReveals();

    Meanings meanings;
    AddMissionStepMeanings(meanings);
    AddDialogMeanings(meanings);
    AddRepeatableMissions(meanings);
    AddStalePointMarkers(meanings);
    // PrepareNewPOIStates needs the meanings of one point side by side. The stable sort keeps
    // equal ones in the order they were added.
    std::ranges::stable_sort(meanings, [](const auto& a, const auto& b) { return a->CompareTo(*b) < 0; });
    const std::vector<const POIState*> changedStates = PrepareNewPOIStates(meanings);

    if (invokePOICallbacks)
        NotifyScene(changedStates);
    // A handler that throws a standard exception is logged, so the flow that asked for the refresh
    // can carry on.
    try {
        StateChanged.Raise();
    } catch (const std::exception& error) {
        Log::Error("[Progression] A handler of StateChanged failed: {}", error.what());
    }
}

void ProgressionLogic::SettleConditionsAndReveals() {
    // One change can enable the next, so passes repeat until one finds nothing new. If revealing a
    // mission makes a watched condition true, the next pass notices it, and at least one more pass
    // confirms that all is quiet.
    for (int pass = 0; pass < k_MostPasses; ++pass)
        if (!RunConditionPass())
            return;
    Log::Error("Infinite loop found during logic refresh!");
}

bool ProgressionLogic::RunConditionPass() {
    bool changed = false;
    for (auto& [handler, watched] : m_Conditions) {
        const bool state = handler->IsTrueInProgression(*this);
        // The new state is stored in the same step as the comparison, so a condition counts as
        // changed only in the pass in which it switches.
        changed |= std::exchange(watched.lastState, state) != state;
    }
    // Conditions are still followed under a replay's mask, but reveals wait. RevealMission changes
    // the keeper itself, which would outlast the replay.
    if (IsReplayMaskActive())
        return changed;
    for (MissionKeeper& keeper : m_Missions.All())
        if (keeper.State() == MissionKeeperState::Hidden && keeper.Config()->RevealedBy.IsTrueInProgression(*this)) {
            keeper.RevealMission();
            changed = true;
        }
    return changed;
}

void ProgressionLogic::AddStalePointMarkers(Meanings& meanings) const {
    for (const auto& [id, state] : m_POIStates) {
        const auto dialog = state->Dialog();
        const auto lore = state->LoreDialog();
        // A step stays only if this refresh has offered it again. Lore that was heard may be heard once more.
        const bool isStale = state->MissionStep() || state->ExtrasRevealed() != IsPOIExtrasRevealed(state->Config()) ||
                             (dialog && (IsDialogShownInProgression(GetDialog(dialog->Dialog->DialogId)) ||
                                         !dialog->Dialog->Conditions.IsTrueInProgression(*this))) ||
                             (lore && !lore->LoreDialog->Conditions.IsTrueInProgression(*this));
        if (isStale)
            meanings.push_back(std::make_shared<ChangedPOIMarker>(id));
    }
}

// Reserves the first point of a running side mission in the active scene, so that neither other
// missions' steps nor repeatable missions are offered there.
const std::string* ProgressionLogic::GetActiveSideMissionStartPOI() const {
    if (!m_ActiveMission || !m_ActiveMission->Config()->IsSideMission || m_ActiveMission->Config()->Steps.empty())
        return nullptr;
    const MissionStep& first = m_ActiveMission->Config()->Steps[0];
    return first.SceneConfig == m_ActiveScene && !first.POI.empty() ? &first.POI : nullptr;
}

void ProgressionLogic::AddMissionStepMeanings(Meanings& meanings) const {
    const std::string* reservedPoint = GetActiveSideMissionStartPOI();
    for (const MissionKeeper& keeper : m_Missions.All()) {
        const bool isOnOffer = keeper.State() == MissionKeeperState::RevealedInJournal;
        // Invalidation takes back only missions that are merely on offer; one that is already
        // running keeps its steps.
        if (!(isOnOffer || keeper.IsRunning()) || IsMaskedByProgression(&keeper) ||
            (isOnOffer && IsMissionInvalidated(&keeper)))
            continue;
        const Ref<MissionConfig> mission = keeper.Config();
        const bool isBystander = m_ActiveMission && m_ActiveMission != &keeper;

        keeper.ForeachActiveStep([&](int index, const MissionStep& step) {
            // Steps that are unlocked together with the first wait until it has started the mission.
            if (step.SceneConfig != m_ActiveScene || (index > 0 && !keeper.HasBegun()))
                return;
            // While a mission runs, other missions stay off the reserved point, and other side
            // missions can't be started. The first step of another main mission is still offered
            // elsewhere.
            if (isBystander &&
                ((reservedPoint && step.POI == *reservedPoint) || (index == 0 && mission->IsSideMission)))
                return;
            const int extraPriority = keeper.IsReplayed() ? MissionStepPOI::k_ReplayPriority : 0;
            meanings.push_back(
                std::make_shared<MissionStepPOI>(mission, index, extraPriority, GetMissionIndex(mission)));
        });
    }
}

void ProgressionLogic::AddDialogMeanings(Meanings& meanings) const {
    const auto isOnOffer = [this](const DialogKeeper& keeper) {
        return keeper.Config()->POI.TargetSceneConfig == m_ActiveScene && !IsDialogShownInProgression(&keeper) &&
               keeper.Config()->Conditions.IsTrueInProgression(*this);
    };
    for (const DialogKeeper& keeper : m_Dialogs.All() | std::views::filter(isOnOffer))
        meanings.push_back(std::make_shared<DialogPOI>(keeper.Config()));
    for (const DialogKeeper& keeper : m_LoreDialogs.All() | std::views::filter(isOnOffer))
        meanings.push_back(std::make_shared<LoreDialogPOI>(keeper.Config()));
}

// Only at points that have nothing else to offer; the latest mission wins.
void ProgressionLogic::AddRepeatableMissions(Meanings& meanings) const {
    // The views point into strings owned by the meanings and the mission configs. Both outlive
    // this set, and adding to the list moves only the shared pointers.
    std::unordered_set<std::string_view> occupied;
    for (const auto& meaning : meanings)
        occupied.insert(meaning->TargetPOI());
    if (const std::string* reservedPoint = GetActiveSideMissionStartPOI())
        occupied.insert(*reservedPoint);

    for (const MissionKeeper& keeper : m_Missions.All() | std::views::reverse) {
        const Ref<MissionConfig> mission = keeper.Config();
        if (!mission->AlwaysRepeatable || !IsMissionCompleteInProgression(&keeper) || IsMissionInvalidated(&keeper) ||
            (mission->IsSideMission && m_ActiveMission) || mission->Steps.empty())
            continue;
        // The insert both tests and claims the point, so a second repeatable mission with the same
        // first point is passed over.
        if (mission->Steps[0].SceneConfig == m_ActiveScene && occupied.insert(mission->Steps[0].POI).second)
            meanings.push_back(std::make_shared<MissionStepPOI>(mission, 0, MissionStepPOI::k_RepeatPriority,
                                                                GetMissionIndex(mission)));
    }
}

std::vector<const POIState*> ProgressionLogic::PrepareNewPOIStates(const Meanings& sorted) {
    std::vector<const POIState*> changedStates;
    for (auto meaning = sorted.begin(); meaning != sorted.end();) {
        // The reference stays valid after the inner loop has moved on, because the sorted list
        // keeps the meaning alive.
        const std::string& id = (*meaning)->TargetPOI();
        Choice choice;
        for (; meaning != sorted.end() && (*meaning)->TargetPOI() == id; ++meaning)
            choice.Consider(*meaning);

        const auto* found = m_POIStates.Find(id);
        if (!found) {
            Log::Error("POI in [OnScenePOI] has wrong ID defined: {}", id);
            // The inner loop has already stepped past this point's meanings, so the walk goes on
            // with the next point.
            continue;
        }
        POIState& state = **found;
        const bool meaningsChanged = state.UpdateMeanings(choice.step, choice.dialog, choice.lore);
        // The update of the extras stands first in the condition so that it runs even if the
        // meanings have changed; the other way round it would be skipped.
        if (state.UpdateExtrasRevealed(IsPOIExtrasRevealed(state.Config())) || meaningsChanged)
            changedStates.push_back(&state);
    }
    return changedStates;
}

void ProgressionLogic::NotifyScene(const std::vector<const POIState*>& changedStates) {
    for (const POIState* state : changedStates)
        if (const Delegate<void()>* registered = m_OnPOIUpdatedActions.Find(state->Config().Id);
            registered && *registered)
            std::invoke(Delegate<void()>(*registered)); // a copy: it may register another
    // Scene objects hear of every refresh that notifies the scene, even if no point has changed,
    // and after the points' own callbacks.
    m_SceneProgressionObjects.Raise();
}

} // namespace game
