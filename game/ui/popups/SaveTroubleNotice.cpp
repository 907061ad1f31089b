/*
 * Looks each frame at which screen is up and tells of save trouble there: the title gets a
 * confirmation with the reason, a free road a short message without it. Both paths share
 * s_ToldOnTheRoad, and a look on the title clears it, so the same trouble counts as news on the
 * next drive.
 */
#include "game/ui/popups/SaveTroubleNotice.h"

#include "game/ui/Turn.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(SaveTroubleNotice) {
    BASE(Component);
}

namespace {

using enum Prefs::Trouble;

const char* TextOf(Prefs::Trouble trouble) {
    switch (trouble) {
    case DiskFull:
        return "SAVING_TROUBLE_DISK_FULL";
    case HeldElsewhere:
        return "SAVING_TROUBLE_OTHER_WINDOW";
    case ChangedElsewhere:
        return "SAVING_TROUBLE_OTHER_SAVED";
    default:
        return "SAVING_TROUBLE_FOLDER";
    }
}

bool IsShown(UIViewType type) {
    const auto view = UIManager::GetMenuView<UIPanelViewBase>(type);
    return view && view->IsVisible();
}

} // namespace

void SaveTroubleNotice::OnFrame() {
    if (IsShown(UIViewType::MainMenu))
        LookOnTheTitle();
    else if (IsShown(UIViewType::Gameplay) && Turn::IsRoadFree())
        LookOnTheRoad();
}

void SaveTroubleNotice::LookOnTheTitle() {
    if (m_IsTold || Turn::IsRunEnding())
        return;
    if (Prefs::TakeDamagedFile())
        PopupManager::ShowConfirm("SAVING_TROUBLE_DAMAGED");
    s_ToldOnTheRoad = None;
    // The first look attempts a save itself; later ones only collect trouble that has come up
    // since.
    const Prefs::Trouble trouble = std::exchange(m_HasLooked, true) ? Prefs::TakeTrouble() : Prefs::TryToSave();
    if (trouble == None)
        return;
    m_IsTold = true;
    PopupManager::ShowConfirm(TextOf(trouble));
}

void SaveTroubleNotice::LookOnTheRoad() {
    const Prefs::Trouble trouble = Prefs::TakeTrouble();
    // DiskFull twice in a row gives one message, DiskFull and then HeldElsewhere two.
    if (trouble != None && std::exchange<Prefs::Trouble>(s_ToldOnTheRoad, trouble) != trouble)
        PopupManager::ShowAuto("SAVING_TROUBLE_ON_THE_ROAD");
    else if (Prefs::IsSaved())
        s_ToldOnTheRoad = None; // what fails later is news again
}

} // namespace game
