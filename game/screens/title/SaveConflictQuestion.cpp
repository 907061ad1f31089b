/*
 * Watches for a save waiting from the cloud while the title is visible, and has the player choose
 * between it and the one here. OnFrame looks at each new waiting number once, and Ask hands the
 * answer to CloudSaveSync; until then no second question is put.
 */
#include "game/screens/title/SaveConflictQuestion.h"

#include "game/localisation/LocalText.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(SaveConflictQuestion) {
    BASE(Component);
}

namespace {

std::string LineAbout(const SlotContents& save, std::string_view textId) {
    return LocalText::Filled(textId, {std::to_string(save.missions.size()), std::to_string(save.coins),
                                      SaveSnapshot::LocalTimeText(save.savedAtTicks)});
}

} // namespace

void SaveConflictQuestion::OnFrame() {
    const int waiting = CloudSaveSync::WaitingSave();
    if (m_IsAsking || waiting == m_SeenSave)
        return;
    // The number isn't marked as seen yet, so a save that arrives under another view is dealt with
    // once the title shows.
    if (const auto title = UIManager::GetMenuView<UIPanelViewBase>(UIViewType::MainMenu); !title || !title->IsVisible())
        return;
    // Marked even if no conflict is found, which saves a search in every frame.
    m_SeenSave = waiting;
    if (const auto conflict = CloudSaveSync::FindConflict())
        Ask(*conflict);
}

void SaveConflictQuestion::Ask(const CloudSaveSync::Conflict& conflict) {
    m_IsAsking = true;
    const bool isStory = conflict.slot == SaveSlotType::FirstPass;
    const std::string question = isStory ? "SAVING_CHOICE_STORY" : "SAVING_CHOICE_EXPLORE";
    const std::string here = LineAbout(conflict.here, "SAVING_CHOICE_HERE");
    const std::string inCloud = LineAbout(conflict.inCloud, "SAVING_CHOICE_CLOUD");
    // The slot is copied into the callback because the conflict is a local of OnFrame and gone by
    // the time of the answer.
    PopupManager::ShowChoice(Join(std::array{question, here, inCloud}, "\n"),
                             {{"SAVING_CHOICE_KEEP", PopupButtonSlot::Y}, {"SAVING_CHOICE_TAKE", PopupButtonSlot::A}},
                             {this, [this, slot = conflict.slot](int choice) {
                                  // Choice 0 keeps the save here, choice 1 takes the cloud's.
                                  CloudSaveSync::ResolveConflict(slot, choice == 1);
                                  m_IsAsking = false;
                              }});
}

} // namespace game
