#include "game/foundation/SerializedTexture.h"

namespace game {

DESCRIBE(SerializedTexture) {
    FIELD(EncodedPreviewTexture);
    FIELD(m_TexResolutionWidth);
    FIELD(m_TexResolutionHeight);
}

Ref<Texture> SerializedTexture::GetPreview() {
    if (!PreviewTexture)
        if (const std::optional<Snapshot> picture = Snapshot::FromPng(EncodedPreviewTexture))
            FillPreview(*picture);
    return PreviewTexture.get();
}

void SerializedTexture::SaveToBytes(const Snapshot& renderTexture) {
    m_TexResolutionWidth = renderTexture.width;
    m_TexResolutionHeight = renderTexture.height;
    FillPreview(renderTexture);
    const std::string png = renderTexture.ToPng(true);
    EncodedPreviewTexture.assign(png.begin(), png.end());
}

void SerializedTexture::FillPreview(const Snapshot& picture) {
    if (!PreviewTexture || PreviewTexture->Width() != picture.width || PreviewTexture->Height() != picture.height)
        PreviewTexture = std::make_unique<Texture>(picture.width, picture.height, TextureFormat::Rgba);
    std::ranges::copy(picture.pixels | std::views::join, PreviewTexture->EditPixels().begin());
}

} // namespace game
