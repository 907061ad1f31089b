/*
 * Lists the fields by which a graphics state is described, and converts between a target's shape
 * and the attachments of its render pass. SetAttachments and Target rely on the same order, with
 * depth last.
 */
#include "engine/render/warmup/GraphicsState.h"

namespace engine {

DESCRIBE(Attachment) {
    FIELD(format);
    FIELD(load);
}

DESCRIBE(GraphicsState) {
    FIELD(vertexAttributes);
    FIELD(attachments);
    FIELD(renderState);
    FIELD(renderStateMask);
    FIELD(forceCullMode);
    FIELD(depthBias);
    FIELD(slopeDepthBias);
    FIELD(depthAttachmentIndex);
    FIELD(subPassIndex);
    FIELD(shadingRateIndex);
    FIELD(sampleCount);
    FIELD(negativeScale);
    FIELD(invertProjection);
}

void GraphicsState::SetAttachments(const TargetShape& target, LoadAction colorLoad) {
    attachments.clear();
    if (target.color != TargetFormat::None)
        attachments.push_back({target.color, colorLoad});
    // Taken before depth is added, so it is 1 with colour and 0 without, which is also the number
    // of colour outputs.
    depthAttachmentIndex = int(attachments.size());
    attachments.push_back({target.depth, target.comparesDepth ? LoadAction::DontCare : LoadAction::Load});
    sampleCount = std::max(target.samples, 1);
}

TargetShape GraphicsState::Target() const {
    if (attachments.empty())
        return {};
    // Depth is listed even when its format is None, so a second attachment means that the first is
    // colour.
    return {.samples = sampleCount,
            .color = attachments.size() > 1 ? attachments.front().format : TargetFormat::None,
            .depth = attachments.back().format};
}

} // namespace engine
