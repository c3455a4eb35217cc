#pragma once

#include "board/view/ViewFwd.h"

#include <string_view>

// How a bomb or a butterfly shows that it is about to cost the player the level.
namespace Tessarine::View::DangerSigns {

/// Carried by a piece that is one move from disaster. Cell outlines pulse while any object has it.
inline constexpr std::string_view TAG = "Ascared";

inline constexpr float UNEASY_SPEED = 0.35f;
inline constexpr float PANIC_SPEED = 1;

/// Does nothing to a piece that has lost its gem.
void Tremble(ViewPiece& piece, float intensity, float speed);
void RaiseAlarm(ViewPiece& piece);
/// Ends the trembling and the alarm.
void Calm(ViewPiece& piece);

} // namespace Tessarine::View::DangerSigns
