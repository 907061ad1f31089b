/*
 * Lists the fields of the blend, depth, raster and stencil states, and of RenderState, which holds
 * one of each. A field added to one of the structs needs a line here to be described too.
 */
#include "engine/render/shaders/RenderState.h"

namespace engine {

DESCRIBE(BlendState) {
    FIELD(source);
    FIELD(destination);
    FIELD(sourceAlpha);
    FIELD(destinationAlpha);
    FIELD(operation);
    FIELD(writeMask);
}

DESCRIBE(DepthState) {
    FIELD(writes);
    FIELD(comparison);
}

DESCRIBE(RasterState) {
    FIELD(cull);
    FIELD(offsetFactor);
    FIELD(offsetUnits);
}

DESCRIBE(StencilState) {
    FIELD(enabled);
    FIELD(reference);
    FIELD(readMask);
    FIELD(writeMask);
    FIELD(comparison);
    FIELD(pass);
    FIELD(fail);
    FIELD(depthFail);
}

DESCRIBE(RenderState) {
    FIELD(blend);
    FIELD(depth);
    FIELD(raster);
    FIELD(stencil);
}

} // namespace engine
