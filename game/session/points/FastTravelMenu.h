// The pop-ups of a fast-travel stop: travelling, or starting a timed run to another stop, and that run's result.
// Both are parts of the stop's chain.
#pragma once

#include "engine/scene/Answer.h"
#include "game/progression/content/SceneConfig.h"

namespace game {

class POIStateHandler;
struct PopupListEntry;

class FastTravelMenu final {
public:
    explicit FastTravelMenu(POIStateHandler& chain) : m_Chain(chain) {}

    Routine ShowFastTravelMenu();
    Routine ShowFastTravelRunResult();

private:
    Answer<int> AskWhatFor() const;
    Answer<int> ShowFastTravelDestinations(bool improveTime) const; // a negative one is back
    Answer<bool> Confirm(std::string text) const;
    PopupListEntry RowFor(const POI& stop, bool improveTime) const;
    Routine StartFastTravel(const POI& destination);
    void StartFastTravelRun(const POI& destination);
    static void RestoreHudAfterFastTravel();

    POIStateHandler& m_Chain; // its owner
};

} // namespace game
