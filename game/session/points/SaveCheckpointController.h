// A world save point: a second kind of saved position, for one scene, which only ever moves forward.
// Its object is a child of the scene's SavepointsRoot, named "anything__INDEX"; a trigger is wired to OnLocationSaved.
#pragma once

#include "game/Game.h"

namespace game {

class SaveCheckpointController final : public Component {
    DESCRIBED(SaveCheckpointController)

    // The index of the stored save point, if that lies in the current scene.
    static std::optional<int> StoredIndex();

    std::string SaveName() const; // "scene__INDEX"; empty if its object's name has no index
    void OnLocationSaved();

    void Validate(Validation& validation) override;

    Ref<Object> RespawnPoint;
    bool SaveCargo = false;

private:
    std::optional<int> Index() const;
};

} // namespace game
