// Turns sound recipes into samples. The same recipe always gives the same clip: its name is the random seed.
#pragma once

#include "tools/cook/synth/Signal.h"
#include "tools/cook/synth/SoundRecipe.h"

#include <filesystem>

namespace engine::synth {

// Throws std::runtime_error at a mistake in the recipe.
Signal Synthesise(const SoundRecipe& recipe);

// The steps of the content build that make a clip of each recipe. A mistake is thrown with its place.
void CookSounds(const std::filesystem::path& content, const std::filesystem::path& cooked);
void CookMusic(const std::filesystem::path& content, const std::filesystem::path& cooked);

} // namespace engine::synth
