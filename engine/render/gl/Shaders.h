// The GLSL sources. A variant is chosen by one keyword, defined ahead of the text.
#pragma once

namespace engine::shaders {

// Keywords: LIT, WATER, BLENDED, HALO, and DEPTH for shadow maps. The blocks mirror ViewValues and DrawValues.
extern const char* const k_SurfaceCommon;
extern const char* const k_SurfaceVertex;
extern const char* const k_SurfaceFragment;

extern const char* const k_OverlayVertex;
extern const char* const k_OverlayFragment;

} // namespace engine::shaders
