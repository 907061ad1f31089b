// The lit surface that a DynamicDeformer bends, after a SaggingDeck has arched it.
#include "engine/render/shaders/SurfaceShaders.h"
#include "game/Game.h"

namespace game {
namespace {

// The arch comes first, so the box and the handle act on the raised point; then the weight falls
// from 1 in the box to 0 where the fade ends. On a deck of 40 m, 10 m from the middle, "along" is
// 0.5 and the rise 0.9375 of the full one.
const Shader k_Deformed = shaders::LitAndMoved("Surface/Deformed", R"(
uniform vec4 _Arch;
uniform mat4 _DeformMatrix;
uniform mat4 _DeformBoxAxes;
uniform vec4 _DeformBoxExtents;

// "_Arch" holds y and z of the deck's middle, 2 over its length, and its rise. 8 m below the deck nothing moves.
float Rise(vec3 world) {
    float along = (world.z - _Arch.y) * _Arch.z;
    return _Arch.w * max(1.0 - along * along * along * along, 0.0) * clamp(1.0 + (world.y - _Arch.x + 0.5) / 8.0, 0.0, 1.0);
}

vec3 Moved(vec3 world) {
    world.y += Rise(world);
    vec3 inBox = (_DeformBoxAxes * vec4(world, 1.0)).xyz;
    float away = length(inBox - clamp(inBox, -_DeformBoxExtents.xyz, _DeformBoxExtents.xyz));
    return mix(world, (_DeformMatrix * vec4(world, 1.0)).xyz, clamp(1.0 - away * _DeformBoxExtents.w, 0.0, 1.0));
}
)");

} // namespace
} // namespace game
