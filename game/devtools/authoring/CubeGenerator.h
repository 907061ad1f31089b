// The base of what builds a test track from cubes below its object.
#pragma once

#include "game/Game.h"

namespace game {

class CubeGenerator : public Component {
    DESCRIBED(CubeGenerator)

    void Generate();
    virtual void Clear(); // the cubes that it has made

protected:
    virtual void Build() = 0;
    void AddCube(std::string name, const Vec3& position, const Vec3& size);

private:
    std::vector<Ref<Object>> m_Cubes;
};

} // namespace game
