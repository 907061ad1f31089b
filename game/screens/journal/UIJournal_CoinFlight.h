// A handful of coins that fly from a summary's pay into the wallet while that counts up. They are its children.
#pragma once

#include "game/Game.h"

namespace engine {
class Rectangle;
class Tween;
} // namespace engine

namespace game {

class UIJournal_CoinFlight final : public Component {
    DESCRIBED(UIJournal_CoinFlight)

    void Play(); // nothing flies unless the pay is shown

private:
    void OnDisable() override { Stop(); }
    void Stop();
    void Place(Object& coin, float swerve, float share) const;

    Ref<Rectangle> m_From, m_To;

    Ref<Tween> m_Flight;
};

} // namespace game
