// The bytes of a frame, told once for writer and reader. `file(a, b, ...)` moves those values in that order, and
// `file.Count<T>(list)` a list's length as a T. Version 2 brought the time, version 3 the pop-ups' second byte.
#pragma once

#include "game/session/replay/format/ReplayFrame.h"

namespace game::Autoplay {

// The map goes first because the reader needs it to know which values follow. The writer takes the
// same branches, so values that don't belong to the map are dropped.
void TransferInput(auto& file, auto& input, int version) {
    file(input.Map, input.Device);
    switch (input.Map) {
    case InputMapId::Gameplay:
        file(input.Drive, input.Steering);
        break;
    case InputMapId::Packing:
        file(input.SceneRotation, input.Navigate, input.Navigate3D, input.Rotate3D);
        break;
    case InputMapId::Garage:
        file(input.CameraLookAround);
        break;
    case InputMapId::Menu:
        file(input.MenuNav);
        break;
    case InputMapId::Dialogue:
        break;
    case InputMapId::Popup:
        // Both bytes of the buttons: 0x0104 survives whole here, while an older version holds only
        // 0x04.
        if (version >= 3)
            return file(input.Buttons);
        break;
    default:
        // Without a known map there are no buttons either.
        return;
    }
    // Only bits 0 to 7 reach the file, so an action of these maps must not use a higher one.
    file.LowByte(input.Buttons);
}

// As with the map, the type must be moved before the branches that depend on it.
void TransferEvent(auto& file, auto& event) {
    file(event.Type);
    if (event.Type == FragmentEventType::PackageSpawned)
        file(event.KeyIndex, event.PackageId, event.Source, event.CounterId, event.Position, event.Rotation, event.Hp);
    else if (event.Type == FragmentEventType::PackageDespawned)
        file(event.KeyIndex);
    else if (event.Type == FragmentEventType::SceneEnded)
        file(event.EndReason);
}

void TransferFrame(auto& file, auto& frame, int version) {
    file(frame.Kind, frame.Index);
    if (version >= 2)
        file(frame.Time);
    if (frame.Kind == FrameKind::Input) {
        TransferInput(file, frame.Input, version);
    } else {
        file(frame.CarPosition, frame.CarRotation, frame.CarVelocity, frame.CarAngularVelocity);
        // For the reader this also resizes the list, so it must come before the loop that fills
        // it.
        file.template Count<uint16_t>(frame.Packages);
        for (auto& it : frame.Packages)
            file(it.KeyIndex, it.Position, it.Rotation, it.Velocity, it.AngularVelocity, it.Hp, it.Flags);
    }
    // Events follow either kind of frame. Their count is one byte, which is where the limit of 255
    // comes from.
    file.template Count<uint8_t>(frame.Events);
    for (auto& event : frame.Events)
        TransferEvent(file, event);
}

} // namespace game::Autoplay
