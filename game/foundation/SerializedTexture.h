// A picture that can be stored in a record, as the bytes of a PNG file.
#pragma once

#include "engine/render/Snapshot.h"
#include "engine/render/Texture.h"
#include "game/Game.h"

namespace game {

class SerializedTexture {
    DESCRIBED(SerializedTexture)

    explicit SerializedTexture(int resolution = 0)
        : m_TexResolutionWidth(resolution), m_TexResolutionHeight(resolution) {}

    // Decoded on first use; none without a picture.
    Ref<Texture> GetPreview();
    // Takes what was read back from a render target, and its size.
    void SaveToBytes(const Snapshot& renderTexture);

    std::vector<uint8_t> EncodedPreviewTexture;

private:
    void FillPreview(const Snapshot& picture);

    int m_TexResolutionWidth;
    int m_TexResolutionHeight;

    std::unique_ptr<Texture> PreviewTexture;
};

} // namespace game
