#pragma once

namespace Testing {

/// A level with a node of every type.
inline constexpr const char* EVERY_ELEMENT = R"(
    seed 7
    Q = BlackHole LeftCells=1 AutomagicTrigger=True MovesPerExpansion=2 MovesPerContraction=2

    .  .      .        .      .      .    .  .  .
    .  r:Cage1 .       T9     .      gB   .  .  .
    .  .      .        .      .      .    .  .  .
    .  lead   clear    gold   .      .    .  .  .
    .  Dirt2  Crystal2 .      .      .    _  Q  .
    .  .      .        .      .      .    .  .  .
    .  .      .        .      .      .    .  .  .
    _  _      _        _      _      _    _  _  _
    .  .      _        _      _      _    _  .  .

    conveyor a3-i3
    conveyor glacier layer 1 a6-c6-c7-a7
    portal h7-i7 > h9-i9
    cloud a9-b9 > d9
    hatch FiveButterfliesSequence e7-f7
)";

} // namespace Testing
