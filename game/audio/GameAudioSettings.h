// The named sounds of the interface. AudioManager plays them.
#pragma once

#include "game/foundation/kinds/AudioClipsWithVolume.h"

namespace game {

// Holds the sounds as members of one type, so that a single pointer type, Slot, can name each of
// them. Such a pointer, &GameAudioSettings::UIDeny for example, belongs to no object:
// AudioManager::Play applies it to the Settings it has at that moment. It therefore stays good
// when other Settings take their place.
class GameAudioSettings : public Asset {
    DESCRIBED(GameAudioSettings)

    using Slot = AudioClipsWithVolume GameAudioSettings::*;

    // Slot fits these two as well, but Play would send them through the interface's sources.
    AudioClipsWithVolume BackgroundMusic, Ambient;
    AudioClipsWithVolume UIPacking_Open, UIPacking_Close, UIPacking_Selected, UIPacking_DropInSpace,
        UIPacking_CargoBack, UIPacking_CargoRattle, UIPacking_PackageMoved;
    AudioClipsWithVolume UIGarage_BuyPart, UIGarage_OpenGarage, UIGarage_CloseGarage, UIGarage_InsertMod,
        UIGarage_RemoveMod, UIGarage_PaintCar, UIGarage_CategoryChanged, UIGarage_CarPartChanged, UIGarage_ShowBuyPopup,
        UIGarage_ShowSkillsPopup, UIGarage_PaymentFailed;
    AudioClipsWithVolume UIFocusChanged, UIDeny, UIChangeScreen, UIOpenPopup, UIConfirmButton, UICancelButton,
        UIRosetteOpened, UIRosetteFocusChanged, UIRosetteClosed, UIMoveSlider, AuxUIMoveDialogueSlider, UIScrollClick,
        UIScrollChange;
    AudioClipsWithVolume UITeleport, UITeleportArrival, UICargoDamage, UIMissionCargoDropped, UIScrapReveal,
        UIItemCollected, UIDeathStinger, UIWinchReady;
    AudioClipsWithVolume UIJournalOpen, UIJournalClosed, UIJournalChangeTab, UIJournalExtendedOpen,
        UIJournalExtendedClose, UIJournalMapZoomClick, UIJournalMapZoomClickDeny, UIJournalMapZoom, UIJournalNavigation;
    AudioClipsWithVolume UIMissionStamp, UIMissionStampSuccess;
};

} // namespace game
