/*
 * Rebuilds a set of cubes on demand: Generate clears the old ones and calls the derived Build,
 * which calls AddCube for each new one.
 */
#include "game/devtools/authoring/CubeGenerator.h"

#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"

namespace game {

DESCRIBE(CubeGenerator) {
    BASE(Component);
    OPERATION(Generate);
    OPERATION(Clear);
}

void CubeGenerator::Generate() {
    Clear();
    Build();
}

void CubeGenerator::Clear() {
    // The list is emptied before the cubes go; a Ref whose cube was destroyed elsewhere is null
    // and is skipped.
    for (const Ref<Object>& cube : std::exchange(m_Cubes, {}))
        if (cube)
            cube->DestroyNow();
}

void CubeGenerator::AddCube(std::string name, const Vec3& position, const Vec3& size) {
    const Ref<Object> cube = m_Cubes.emplace_back(Assets::Load<Template>("tools/Cube")->Root()->Copy(&GetObject()));
    cube->SetName(std::move(name));
    cube->SetLocalPosition(position);
    cube->SetLocalScale(size);
}

} // namespace game
