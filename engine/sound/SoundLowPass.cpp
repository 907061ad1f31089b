/*
 * On enabling, hands itself to each sound source on its object, which reads its cutoff from there.
 */
#include "engine/sound/SoundLowPass.h"

#include "engine/sound/SoundSource.h"

namespace engine {

DESCRIBE(SoundLowPass) {
    BASE(Component);
    FIELD(cutoff);
}

void SoundLowPass::OnEnable() {
    for (const auto& source : GetObject().GetAll<SoundSource>())
        source->m_LowPass = this;
}

} // namespace engine
