// What nearly every class of the game needs of the engine, and the engine's names inside the game's namespace.
#pragma once

#include "engine/core/Clock.h"
#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;
}
