// The box beside the selected card: what the package is, and how it may be treated.
#pragma once

#include "game/Game.h"

namespace engine {
class Image;
class Text;
} // namespace engine

namespace game {

class PackageInfo;
class TranslatedText;

class PackageDetails final : public Component {
    DESCRIBED(PackageDetails)

    void Show(const PackageInfo& kind, int health) const;

private:
    Ref<Image> m_PackageHPFillImage, m_PackageImage;
    Ref<Object> m_IconIsFragile, m_IconIsOrientationLocked;
    Ref<TranslatedText> m_PackageNameText;
    Ref<Text> m_PackageHPText, m_PackageWeightText, m_PackageVolumeText;
};

} // namespace game
