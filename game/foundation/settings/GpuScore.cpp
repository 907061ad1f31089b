/*
 * Stores a benchmark score beside a signature of the machine, and accepts the score only while
 * that signature still matches.
 */
#include "game/foundation/settings/GpuScore.h"

#include "engine/platform/Platform.h"
#include "engine/platform/Prefs.h"
#include "engine/render/Rendering.h"
#include "game/foundation/saving/SaveSlot.h"

namespace game::Core {

bool GpuScore::HasResult() {
    return Prefs::Has(ResultKey) && Prefs::GetString(SignatureKey) == Signature();
}

int GpuScore::Result() {
    // Doesn't check the signature, so it can return a number while HasResult is false.
    return Prefs::GetInt(ResultKey, -1);
}

bool GpuScore::IsFirstRunExpected() {
    return Platform::IsMobile() && !HasResult();
}

void GpuScore::StoreResult(int framesPerSecond) {
    Prefs::SetInt(ResultKey, framesPerSecond);
    Prefs::SetString(SignatureKey, Signature());
    SaveSlot::SavePrefs();
}

void GpuScore::ResetResult() {
    Prefs::Delete(ResultKey);
    Prefs::Delete(SignatureKey);
    SaveSlot::SavePrefs();
}

std::string GpuScore::Signature() {
    // Raising Version makes every score stored under the old number stop counting.
    return Format("{}|{}|{}", Version, Platform::Machine().deviceModel, Rendering::Gpu().name);
}

} // namespace game::Core
