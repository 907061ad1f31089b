// A sound clip as it is authored. content/recipes/sounds/README.md describes the language.
#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine::synth {

// A value over time, written "t:v,t:v" or as one number: straight between its points, constant outside them.
class Track {
public:
    explicit Track(std::string_view text);

    float At(float seconds) const;

private:
    struct Point {
        float seconds;
        float value;
    };
    std::vector<Point> m_Points;
};

// A word with its arguments, such as "gate d=12 floor=.5" or "band 150 1200".
struct Block {
    std::string kind;
    std::vector<std::string> arguments;
    std::map<std::string, std::string> settings;

    bool Has(const std::string& key) const { return settings.contains(key); }
    const std::string& Argument(size_t index) const;
    const std::string& Text(const std::string& key) const;
    float Number(const std::string& key) const;
    float Number(const std::string& key, float fallback) const;
};

// Either a lone beat, or a layer: a source and the blocks that shape it.
struct Stage {
    std::vector<Block> blocks;
    float decibels = 0; // of a layer's loudest 50 ms against the other layers

    bool IsBeat() const { return blocks.front().kind == "beat"; }
};

struct SoundRecipe {
    std::string name;
    int line = 0;                 // where it begins in its file
    std::filesystem::path folder; // of that file
    float seconds = 0;
    bool loops = false;
    float loudness = 0; // LUFS of the loudest 400 ms
    std::vector<Stage> stages;
};

// All of these throw std::runtime_error at a mistake.
std::vector<SoundRecipe> ParseSoundRecipes(std::string_view text);
float ToNumber(std::string_view text);
std::vector<float> ToNumbers(std::string_view text, char separator);

// The pieces between separators that are not empty.
std::vector<std::string_view> Pieces(std::string_view text, char separator);

} // namespace engine::synth
