// The whole game, round after round through all quality levels and both valleys.
#include "engine/console/Console.h"
#include "engine/core/Random.h"
#include "engine/platform/Screen.h"
#include "engine/render/Rendering.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/performance/warmup/ShaderWarmupController.h"
#include "tests/support/TestGame.h"

#include <epoxy/gl.h>

namespace test {
namespace {

// Entities are objects, components, materials, meshes and textures.
std::map<std::string, int> CountLiving() {
    constexpr GLuint k_HighestName = 50'000;
    std::map<std::string, int> living{{"entities", Entity::LivingCount()}};
    for (GLuint name = 1; name < k_HighestName; ++name) {
        living["buffers"] += glIsBuffer(name);
        living["textures"] += glIsTexture(name);
        living["targets"] += glIsFramebuffer(name) + glIsRenderbuffer(name);
        living["programs"] += glIsProgram(name);
    }
    return living;
}

// Gives a picture of each valley at each level.
std::vector<Snapshot> PlayRound(TestGame& game) {
    std::vector<Snapshot> pictures;
    for (const auto& [valley, z] : {std::pair{"AmberValley", 70}, {"ColdWater", 400}}) {
        Clock::Reset(); // so that clouds, water and hens are where they were
        Random::Seed(1);
        Console::Run(Format("scene {}", valley));
        game.Frames(2);
        Console::Run(Format("Place Road {}", z));
        game.Seconds(2);
        for (int level = 0; level <= 5; ++level) {
            Core::GameSetup::SetQuality(level);
            game.Frames(2);
            pictures.push_back(Rendering::TakeSnapshot());
        }
    }
    return pictures;
}

float MeanDifference(const Snapshot& one, const Snapshot& other) {
    float sum = 0;
    for (size_t pixel = 0; pixel < one.pixels.size(); ++pixel)
        for (int colour = 0; colour < 3; ++colour)
            sum += float(std::abs(one.pixels[pixel][colour] - other.pixels[pixel][colour]));
    return sum / float(3 * one.pixels.size());
}

TEST(Rounds, TheTenthLooksLikeTheFirstAndKeepsNoMore) {
    TestGame game("AmberValley");
    Screen::SetSize(160, 90);
    game.RunUntil([] { return !Core::ShaderWarmupController::IsWarmingUp(); });
    PlayRound(game); // for whatever still moves where a round ends draws random numbers as the next one begins
    const std::vector<Snapshot> first = PlayRound(game);
    const std::map<std::string, int> afterFirst = CountLiving();
    for (int round = 2; round < 10; ++round)
        PlayRound(game);
    const std::vector<Snapshot> tenth = PlayRound(game);

    for (const auto& [kind, count] : CountLiving())
        EXPECT_LE(count, afterFirst.at(kind)) << kind;
    for (size_t i = 0; i < first.size(); ++i)
        EXPECT_LT(MeanDifference(first[i], tenth[i]), 0.5f) << "of 255, in picture " << i;
}

} // namespace
} // namespace test
