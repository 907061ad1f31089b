// A named place in a scene at which the truck can be put down.
#pragma once

#include "game/Game.h"

namespace game {

enum class POIType { Default, SceneGate };
DESCRIBE_ENUM(POIType, Default, SceneGate)

class IPOI {
public:
    virtual ~IPOI() = default;

    virtual const std::string& ID() const = 0;
    virtual Ref<Object> SpawnPoint() const = 0;
    virtual POIType PointType() const = 0;
};

} // namespace game
