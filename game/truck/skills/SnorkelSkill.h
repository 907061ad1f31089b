// The snorkel, which lets the engine breathe in deep water.
#pragma once

namespace game {

class SnorkelSkill {
public:
    static inline bool SnorkelIsActive = false;
};

} // namespace game
