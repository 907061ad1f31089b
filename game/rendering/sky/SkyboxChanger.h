// A trigger that gives the truck's windows one sky when anything enters it, and another when anything leaves.
#pragma once

#include "game/Game.h"

namespace engine {
class Texture;
} // namespace engine

namespace game {

class SkyboxChanger final : public Component {
    DESCRIBED(SkyboxChanger)

    void OnTriggerEnter(Collider&) override { Show(SkyboxInsideVolume); }
    void OnTriggerExit(Collider&) override { Show(SkyboxOutsideVolume); }

    Ref<Texture> SkyboxInsideVolume, SkyboxOutsideVolume;

private:
    static void Show(Ref<Texture> sky);
};

} // namespace game
