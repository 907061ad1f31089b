// All that a draw is compiled for beside its shader variant: what an interface with pipeline states prepares as one.
#pragma once

#include "engine/render/RenderTexture.h"
#include "engine/render/shaders/RenderState.h"
#include "engine/render/warmup/VertexLayout.h"

namespace engine {

enum class LoadAction { Load, DontCare };
DESCRIBE_ENUM(LoadAction, Load, DontCare)

// What is drawn into it is always stored.
struct Attachment {
    DESCRIBED(Attachment)

    TargetFormat format = TargetFormat::None;
    LoadAction load = LoadAction::Load;

    bool operator==(const Attachment&) const = default;
};

// A render pass has one sub-pass, without inputs, and draws triangles.
struct GraphicsState {
    DESCRIBED(GraphicsState)

    enum Overridden { Blend = 1, Raster = 2, Depth = 4, Stencil = 8 };

    // Colour first, if it has any, then depth.
    void SetAttachments(const TargetShape& target, LoadAction colorLoad = LoadAction::Load);
    TargetShape Target() const; // of one pixel
    int ColorOutputs() const { return depthAttachmentIndex; }
    bool operator==(const GraphicsState&) const = default;

    VertexLayout vertexAttributes;
    std::vector<Attachment> attachments;
    RenderState renderState;
    int renderStateMask = 0; // the parts that aren't those of the shader's pass
    int forceCullMode = -1;
    float depthBias = 0, slopeDepthBias = 0;
    int depthAttachmentIndex = 0, subPassIndex = 0, shadingRateIndex = -1, sampleCount = 1;
    bool negativeScale = false, invertProjection = false;
};

} // namespace engine
