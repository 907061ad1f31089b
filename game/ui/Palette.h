// The colours of the interface, for code. Dark plates carry cream, light ones ink.
#pragma once

#include "engine/maths/Color.h"

namespace game::Palette {

inline constexpr engine::Color k_Ink = engine::Color::FromRgb(0x1e2026);
inline constexpr engine::Color k_QuietInk = engine::Color::FromRgb(0x444751);
inline constexpr engine::Color k_Cream = engine::Color::FromRgb(0xfff3da);

} // namespace game::Palette
