// The journal: the pause menu, and the frame around a mission's offer and its summary. While it is opening, open or
// closing, game time stands still.
//
// The sources are UIJournalPanelView.cpp (opening, closing, paging) and UIJournalPanelViewActions.cpp (the ways out).
#pragma once

#include "game/input/ActionHandlers.h"
#include "game/screens/journal/UIJournalAnimations.h"
#include "game/screens/journal/UIJournalCheat.h"
#include "game/screens/journal/UIJournalViewType.h"
#include "game/screens/journal/UIJournal_CurrencyPanel.h"
#include "game/ui/Turn.h"

namespace game {

class MissionConfig;
class UIJournal_TipLabelsController;
class UIJournalViewVariants;

class UIJournalPanelView final : public UIPanelViewBase {
    DESCRIBED(UIJournalPanelView)

    static constexpr std::string_view TheresaPoiId = "POI_Teresa";
    static constexpr std::string_view TheresaTeleportPoiId = "POI_TERESA_RESTART";

    static Ref<UIJournalPanelView> Find(); // the scene's, if it has one
    static void ResetSelectedCategory() { RunStatic::ResetAllOf<UIJournalPanelView>(); }

    UIViewType ViewType() const override { return UIViewType::Journal; }
    void Init() override;
    void Clear() override;
    void SetVisible(bool isVisible) override;

    bool IsPaused() const { return m_IsPaused; } // open or opening
    bool IsOpen() const;                         // shown, and neither closing nor leaving with the scene
    // Also not under a bubble that lets clicks through, and not before an offer or a summary stands.
    bool TakesActions() const;
    bool IsAdditionalViewEnabled() const { return m_AdditionalViewEnabled; }
    UIJournalViewType CurrentViewType() const;

    // Opening. The callbacks run once the journal has closed again.
    void OnPausePerformed();
    void ShowCommission(Ref<MissionConfig> missionConfig, Delegate<void(bool)> onComplete);
    // Also pays the reward.
    void ShowMissionDetails(Ref<MissionConfig> missionConfig, Delegate<void()> onResultAccepted,
                            Delegate<void()> onMissionReplayed);
    void ShowAdditionalView(UIJournalViewType viewType);

    // Closing. Unless the journal is open nothing happens, and the callback never runs.
    void BackToGame(Delegate<void()> onComplete = {});
    void HideExtendedView(Delegate<void()> onComplete); // from an additional view
    void PausePerformAction();                          // the close button

    // For the views.
    void ShowView(int viewId);
    void UpdateView(Ref<UIJournalViewBase> view);
    void RefreshCurrentExtendedView();
    void SetSettingsTipsVisible(bool isVisible);
    void RecordIsExtendedViewVisible(bool isVisible);
    void RecordAddCurrency(UIJournal_CurrencyPanel::CurrencyType type, int amount);

    // The ways out.
    void BackToMainMenu();
    void RestartGame(); // from the checkpoint
    void TeleportToTheresa(Delegate<void()> beforeTeleport);

    void RegisterCheatTap();

private:
    void OnFrame() override;

    void OnOpenMapPerformed();
    void OnBackPerformed();
    void OnNextCategory() { StepCategory(1); }
    void OnPreviousCategory() { StepCategory(-1); }
    void StepCategory(int direction);
    void ShowSelectedCategory();

    void OnPauseStarted();
    void Resume();
    void ResetPauseState();
    bool CanUseCheat() const;

    Ref<UIJournalViewVariants> m_VariantsController;
    Ref<Animator> m_MainAnimator;
    Ref<UIJournal_CurrencyPanel> m_CurrencyPanel;
    Ref<UIJournal_TipLabelsController> m_TipLabelsPanel;

    // A place in the list of views, and a view type.
    static inline PerRun<int, UIJournalPanelView> s_SelectedCategory = 0;
    Turn m_Turn{Turn::Kind::Screen};
    bool m_IsPaused = false;
    bool m_AdditionalViewEnabled = false;
    UIJournalAnimations m_UIJournalAnimations;
    UIJournalCheat m_Cheat;
    ActionHandlers m_Input;
};

} // namespace game
