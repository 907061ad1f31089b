#include "engine/render/Material.h"

namespace engine {

DESCRIBE(Material) {
    BASE(Asset);
    FIELD(shading);
    FIELD(order);
    FIELD(properties);
    FIELD(keywords);
}

} // namespace engine
