// Finds the objects below it that are mirrored by their scale, and gives them mirrored meshes instead.
#pragma once

#include "game/Game.h"

namespace game {

class MeshMirroringSettings;

class NegativeScaleHandler final : public Component {
    DESCRIBED(NegativeScaleHandler)

    void FindObjects() { Search(false); }
    void FixTransforms() { Search(true); }

    Ref<MeshMirroringSettings> MeshMirroring;
    std::vector<Ref<Object>> ObjectsWithNegativeScale; // of the last search

private:
    void Search(bool repairs);
    void Repair(Object& object) const;
};

} // namespace game
