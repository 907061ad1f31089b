/*
 * Reads a LayerMask from JSON, either as raw bits or as a list of layer names.
 */
#include "engine/scene/Layers.h"

namespace engine {

void LayerMask::ReadJson(const Json& json, Reading& reading) {
    if (json.IsNumber()) {
        bits = uint32_t(json.AsInteger());
        return;
    }
    std::vector<Layer> layers;
    FromJson(json, layers, reading);
    // Names replace the earlier bits: Ground and Vehicle give 8 + 256 = 264.
    bits = 0;
    for (Layer layer : layers)
        *this = With(layer);
}

} // namespace engine
