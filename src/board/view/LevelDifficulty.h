#pragma once

#include "board/model/ModelFwd.h"

#include <memory>
#include <optional>
#include <string>

namespace Tessarine::Model {
class SpawnPaletteSequence;
} // namespace Tessarine::Model

/// How dynamic difficulty bends a level as its board is set up. The level and its spawn sequence are shared assets:
/// what is changed here stays changed for the rest of the run.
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

/// Answers the spawn sequence to use; null for the level's own.
Model::SpawnPaletteSequence* AssignFennixDDAOverwriteValues(LevelDescription& level, const Overrides& overrides);

/// The luck that the player has saved up for the level, or a luck that is always 0.
std::shared_ptr<ILuckValue> CreateLuck(const LevelDescription* level);

/// Gives the sequence the level's own steps, unless the server has spoken, and their allowance of luck.
void ApplyToSequence(const LevelDescription& level, Model::SpawnPaletteSequence& sequence, bool hasServerOverrides);

/// The level's moves, shared out among the steps.
int GetAutoCalculatedAdditionalSteps(const LevelDescription& level, const Model::SpawnPaletteSequence& sequence);

} // namespace Tessarine::View::LevelDifficulty
