#pragma once

#include "board/model/ModelFwd.h"

#include <memory>
#include <optional>
#include <string>

namespace Tessarine::Model {
class Arena;
class SpawnPaletteSequence;
} // namespace Tessarine::Model

/// How dynamic difficulty bends a level as its board is set up. The level is a shared asset: what is changed in it
/// stays changed for the rest of the run. Spawn sequences are shared by many levels, so a board bends its own copy.
namespace Tessarine::View::LevelDifficulty {

/// What the server asks for one level.
struct Overrides {
    bool IsEnabled = false;
    float LuckGain = 0;
    bool IsAdditionalStepsAutoCalculated = false;
    std::string SpawnPaletteSequenceOverride{};
    /// These two count only when they have one entry for each step of the sequence.
    std::vector<std::string> SpawnPaletteOverride{};
    std::vector<int> AdditionalSteps{};
};

/// Nothing when the server has no range that holds the level.
std::optional<Overrides> FindServerOverrides(const LevelDescription* level);

/// The same steps under the same name, for as long as the board lasts. The palettes stay shared.
Model::SpawnPaletteSequence* CopyForBoard(const Model::SpawnPaletteSequence& shared, Model::Arena& arena);

/// Answers a copy of the spawn sequence to use; null for the level's own.
Model::SpawnPaletteSequence* AssignFennixDDAOverwriteValues(LevelDescription& level, const Overrides& overrides,
                                                            Model::Arena& arena);

/// The luck that the player has saved up for the level, or a luck that is always 0.
std::shared_ptr<ILuckValue> CreateLuck(const LevelDescription* level);

/// Gives the sequence the level's own steps, unless the server has spoken, and their allowance of luck.
void ApplyToSequence(const LevelDescription& level, Model::SpawnPaletteSequence& sequence, bool hasServerOverrides);

/// The level's moves, shared out among the steps.
int GetAutoCalculatedAdditionalSteps(const LevelDescription& level, const Model::SpawnPaletteSequence& sequence);

} // namespace Tessarine::View::LevelDifficulty
