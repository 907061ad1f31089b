// The pop-ups of a fast-travel stop: travelling, or starting a timed run to another stop, and that run's result.
// Both are actions of the stop's chain, and ask it for the next one when they are over.
#pragma once

#include "game/progression/content/SceneConfig.h"

namespace game {

class POIStateHandler;
struct PopupListEntry;

class FastTravelMenu final : public Entity {
public:
    explicit FastTravelMenu(POIStateHandler& chain) : m_Chain(chain) {}

    void ShowFastTravelMenu();
    void ShowFastTravelRunResult();

private:
    void OnMenuChosen(int index);
    void ShowFastTravelDestinations(bool improveTime);
    PopupListEntry RowFor(const POI& stop, bool improveTime) const;
    void StartFastTravel(const POI& destination);
    void StartFastTravelRun(const POI& destination);
    void HideHudForFastTravel();
    void RestoreHudAfterFastTravel();

    POIStateHandler& m_Chain; // its owner
    bool m_FastTravelHudHidden = false;
};

} // namespace game
