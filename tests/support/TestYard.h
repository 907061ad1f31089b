// The player's whole truck on a wide plane, in a scene with all the managers, and its controls in the test's hands.
#pragma once

#include "engine/platform/Prefs.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPartsDatabase.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "tests/support/TestGame.h"

namespace test {

class TestYard : public TestGame {
public:
    // Further objects of the scene, each after a comma.
    explicit TestYard(std::string moreObjects = {}) : m_MoreObjects(std::move(moreObjects)) { Reload(); }

    void Reload() {
        LoadScene(R"([{"template": "SceneSystems"}, {"name": "Truck", "template": "Truck", "position": [0, 0.07, 0]},
            {"name": "Ground", "components": {"BoxCollider": {"center": [0, -1, 0], "size": [2000, 2, 2000]}}})" +
                  m_MoreObjects + "]");
        Frames(2);
        car = PlayerCar::ActiveInstance();
        setup = car->Setup();
        vehicle = car->GetVehicleController();
    }

    // Whatever they cost; skills go into the first slot.
    void Fit(std::initializer_list<std::string> names) {
        for (const std::string& name : names) {
            const CarPartType category = Part(name).Category();
            setup->MutateStoredData([&](PlayerData& record) {
                category == CarPartType::Skills ? record.UpdateSkill(SkillSlot::Primary, name)
                                                : record.UpdatePart(category, name);
            });
        }
        setup->LoadConfiguration();
    }
    static CarPart& Part(std::string_view name) { return *CarPartsDatabase::GetCarPart(name); }

    // They stand in for the player's devices, so the truck's own filter still sees them.
    void TakeControls() {
        auto& gathered = vehicle->input->inputModifyCallback;
        const auto filters = gathered;
        gathered.Clear();
        gathered.Subscribe([this, filters] {
            vehicle->input->states = controls;
            filters.Raise();
        });
    }

    VehicleInputStates controls;
    Ref<PlayerCar> car;
    Ref<PlayerSetup> setup;
    Ref<VehicleController> vehicle;

private:
    std::string m_MoreObjects;
};

} // namespace test
