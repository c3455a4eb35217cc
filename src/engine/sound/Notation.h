#pragma once

#include "engine/core/JsonFwd.h"
#include "engine/sound/Score.h"

/// Reads the text form of scores, which docs/sound.md describes. A fault in the text throws.
namespace Engine::Notation {

/// A long text may be written as a list of lines.
std::string JoinedLines(const Json& text);

/// From a recipe's "tracks" and "step".
Score ReadEffect(const Json& recipe);

/// From a piece's "tempo", "beatsPerBar", "chords", "tracks", "cues" and "loopFromBar".
Score ReadPiece(const Json& piece);

} // namespace Engine::Notation
