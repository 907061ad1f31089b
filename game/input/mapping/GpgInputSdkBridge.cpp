/*
 * Keeps the platform informed of which context's keys apply. After the first scene it builds the
 * map, hands it to the service and then follows the active input and the mute state, both of which
 * lead to ApplyContext. While input is muted the tutorial's context takes precedence.
 */
#include "game/input/mapping/GpgInputSdkBridge.h"

#include "game/input/InputController.h"
#include "game/input/mapping/GpgPcPlatform.h"

namespace game {

STARTUP_HOOK(AfterFirstScene, GpgInputSdkBridge::Init);

namespace {

// The service is dereferenced unchecked, so callers test for it first. A standard exception ends
// in the log, but what ran before it stays done.
void CallService(const std::function<void(InputMapping&)>& call) {
    try {
        call(*InputMapping::Get());
    } catch (const std::exception& error) {
        Log::Error("The input-mapping service failed: {}", error.what());
    }
}

} // namespace

void GpgInputSdkBridge::Init() {
    if (s_IsActive || !GpgPcPlatform::IsGooglePlayGamesOnPC() || !InputMapping::Get())
        return;
    CallService([](InputMapping& client) {
        s_ActiveInput = InputController::ActiveInput();
        s_Built = GpgInputMapBuilder::Build();
        client.RegisterRemappingListener([](const InputMapping::Map& map) {
            Log::Info("Input SDK: input map changed, remapping option {}", int(map.isRemappable));
        });
        // The provider returns a reference, so the map has to outlive Init in s_Built.
        client.SetInputMappingProvider([]() -> const InputMapping::Map& { return s_Built.Map; });
        // Has to come before ApplyContext, which does nothing while this is false.
        s_IsActive = true;
        ApplyContext();
        InputController::ActiveInputChanged.Subscribe(&OnActiveInputChanged);
        InputController::InputMutedChanged.Subscribe(&OnInputMutedChanged);
        Log::Info("Input SDK initialized: {}", client.Name());
    });
}

void GpgInputSdkBridge::OnActiveInputChanged(InputType type) {
    // With None the last real context stays in place.
    if (type == InputType::None)
        return;
    s_ActiveInput = type;
    ApplyContext();
}

void GpgInputSdkBridge::OnInputMutedChanged(bool muted) {
    s_Muted = muted;
    ApplyContext();
}

void GpgInputSdkBridge::ApplyContext() {
    const auto live = s_Built.Contexts.find(s_ActiveInput);
    if (s_IsActive && InputMapping::Get() && (s_Muted || live != s_Built.Contexts.end()))
        CallService(
            [&](InputMapping& client) { client.SetInputContext(s_Muted ? s_Built.TutorialContext : live->second); });
}

} // namespace game
