#include "engine/render/lighting/PostVolume.h"

namespace engine {

DESCRIBE(PostVolume) {
    BASE(Component);
    FIELD(priority);
    FIELD(postExposure);
}

float PostVolume::PostExposureFor(LayerMask layers) {
    const PostVolume* strongest = nullptr;
    for (const PostVolume* volume : AllEnabled())
        if (layers.Has(volume->GetObject().GetLayer()) && (!strongest || volume->priority >= strongest->priority))
            strongest = volume;
    return strongest ? strongest->postExposure : 0;
}

} // namespace engine
