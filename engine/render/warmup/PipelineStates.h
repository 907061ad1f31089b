// Shader variants, each with the graphics states that it is drawn with. They are listed by hand or recorded from the
// pictures that are put together, kept in a file, and rehearsed a few at a time.
#pragma once

#include "engine/core/Files.h"
#include "engine/render/warmup/GraphicsState.h"

namespace engine {

struct Picture;

// By names, so that it holds from run to run. Shaders have one subshader.
struct PipelineVariant {
    DESCRIBED(PipelineVariant)

    std::string shader;
    int pass = 0;
    std::vector<std::string> keywords; // their order doesn't count
    std::vector<GraphicsState> states;
};

class PipelineStates : public Entity {
    DESCRIBED(PipelineStates)

    const std::vector<PipelineVariant>& Variants() const { return variants; }
    int StateCount() const;
    const PipelineVariant* Find(std::string_view shader, int pass, const std::vector<std::string>& keywords) const;

    // Gives the place of the variant, which may have been there already.
    int AddVariant(const std::string& shader, int pass, const std::vector<std::string>& keywords);
    // False if the variant has it already.
    bool AddState(int variant, const GraphicsState& state);

    // Both false if that fails. A file that can't be read leaves it as it was.
    bool Load(const Path& file);
    bool Save(const Path& file) const;

    // False if it is recording already.
    bool BeginTrace();
    void EndTrace();

    // On this thread, for the device belongs to it.
    void WarmUpNext(int states);
    int CompletedCount() const { return m_Completed; }
    bool IsWarmedUp() const { return m_Completed >= StateCount(); }

    std::string graphicsApi, platform, qualityLevel; // what it was made for

private:
    void Record(const Picture& picture);

    std::vector<PipelineVariant> variants;
    int m_Completed = 0;
    bool m_IsTracing = false;
};

} // namespace engine
