#include "game/rendering/sky/SkyboxChanger.h"

#include "engine/render/Texture.h"
#include "game/rendering/sky/DynamicCubemapController.h"

namespace game {

DESCRIBE(SkyboxChanger) {
    BASE(Component);
    FIELD(SkyboxInsideVolume);
    FIELD(SkyboxOutsideVolume);
}

void SkyboxChanger::Show(Ref<Texture> sky) {
    if (const Ref<DynamicCubemapController> controller = DynamicCubemapController::ActiveInstance())
        controller->ApplySkyboxSettings(sky, false);
}

} // namespace game
