/*
 * Lists the sounds of the interface by name for the engine's description of the asset, and holds
 * no logic. AudioManager::Play doesn't go through these names: it reaches a sound by a pointer to
 * its member.
 */
#include "game/audio/GameAudioSettings.h"

namespace game {

// A sound added to the header needs its line here as well, or the description doesn't know it. The
// lines follow the order of the declarations, so the two lists can be compared from top to bottom.
DESCRIBE(GameAudioSettings) {
    BASE(Asset);
    FIELD(BackgroundMusic);
    FIELD(Ambient);
    FIELD(UIPacking_Open);
    FIELD(UIPacking_Close);
    FIELD(UIPacking_Selected);
    FIELD(UIPacking_DropInSpace);
    FIELD(UIPacking_CargoBack);
    FIELD(UIPacking_CargoRattle);
    FIELD(UIPacking_PackageMoved);
    FIELD(UIGarage_BuyPart);
    FIELD(UIGarage_OpenGarage);
    FIELD(UIGarage_CloseGarage);
    FIELD(UIGarage_InsertMod);
    FIELD(UIGarage_RemoveMod);
    FIELD(UIGarage_PaintCar);
    FIELD(UIGarage_CategoryChanged);
    FIELD(UIGarage_CarPartChanged);
    FIELD(UIGarage_ShowBuyPopup);
    FIELD(UIGarage_ShowSkillsPopup);
    FIELD(UIGarage_PaymentFailed);
    FIELD(UIFocusChanged);
    FIELD(UIDeny);
    FIELD(UIChangeScreen);
    FIELD(UIOpenPopup);
    FIELD(UIConfirmButton);
    FIELD(UICancelButton);
    FIELD(UIRosetteOpened);
    FIELD(UIRosetteFocusChanged);
    FIELD(UIRosetteClosed);
    FIELD(UIMoveSlider);
    FIELD(AuxUIMoveDialogueSlider);
    FIELD(UIScrollClick);
    FIELD(UIScrollChange);
    FIELD(UITeleport);
    FIELD(UITeleportArrival);
    FIELD(UICargoDamage);
    FIELD(UIMissionCargoDropped);
    FIELD(UIScrapReveal);
    FIELD(UIItemCollected);
    FIELD(UIDeathStinger);
    FIELD(UIWinchReady);
    FIELD(UIJournalOpen);
    FIELD(UIJournalClosed);
    FIELD(UIJournalChangeTab);
    FIELD(UIJournalExtendedOpen);
    FIELD(UIJournalExtendedClose);
    FIELD(UIJournalMapZoomClick);
    FIELD(UIJournalMapZoomClickDeny);
    FIELD(UIJournalMapZoom);
    FIELD(UIJournalNavigation);
    FIELD(UIMissionStamp);
    FIELD(UIMissionStampSuccess);
}

} // namespace game
