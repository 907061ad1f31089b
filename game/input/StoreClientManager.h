// What the game would ask a desktop store's client. It runs without one.
#pragma once

namespace game {

class StoreClientManager {
public:
    static bool Initialized() { return false; }
    // Such a client shows every pad as an XInput one, and only it would know better.
    static bool IsPlayStationPadConnected() { return false; }
};

} // namespace game
