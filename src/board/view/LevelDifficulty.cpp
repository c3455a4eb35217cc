/*
 * Turns the server's difficulty answer for a level into flags on the level asset and a spawn
 * sequence that belongs to one board. The order matters: the overrides are written into the level
 * first, the luck is then chosen by the flag they leave there, and the steps are adjusted last, on
 * the sequence that the board will really use. Data from the server is checked before use, and a
 * sequence that fails a check is answered as null, which sends the board back to a copy of its
 * default.
 */
#include "board/view/LevelDifficulty.h"

#include "board/model/Arena.h"
#include "board/model/spawning/ILuckValue.h"
#include "board/model/spawning/SpawnPaletteSequence.h"
#include "content/levels/LevelDescription.h"
#include "content/levels/LimitDescription.h"
#include "engine/assets/Resources.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "services/ads/difficulty/DDAFennixProvider.h"
#include "services/tunables/ServerSideTunablesManager.h"

namespace Tessarine::View::LevelDifficulty {

namespace {

class LuckValue final : public ILuckValue {
public:
    explicit LuckValue(float luck) : playerLuck(luck) {}

    float PlayerLuck() const override { return playerLuck; }
    void SetPlayerLuck(float luck) override { playerLuck = luck; }

private:
    float playerLuck;
};

// Drops what it is told, so a modifier that writes luck after a win or a loss cannot move it from
// 0.
class NoExtraLuck final : public ILuckValue {
public:
    float PlayerLuck() const override { return 0; }
    void SetPlayerLuck(float) override {}
};

/// The name comes from the server, so one that looks like a path loads nothing.
template <class T>
T* LoadSpawnData(const std::string& name)
{
    const bool isPath = name.find_first_of("/\\") != std::string::npos || name.find("..") != std::string::npos;
    return isPath ? nullptr : Engine::Resources::Load<T>(name);
}

/// With fewer kinds of gem a board never comes to rest, and with none it never fills.
bool CanFillABoard(const Model::SpawnPalette* palette)
{
    constexpr std::size_t FEWEST_KINDS = 3;
    return palette && palette->Palette.size() >= FEWEST_KINDS;
}

bool ReplacePalettes(Model::SpawnPaletteSequence& sequence, const std::vector<std::string>& names)
{
    // A list of the wrong length is ignored, not treated as a failure: two names for three steps
    // leave the sequence with its own palettes.
    if (names.size() != sequence.Sequence.size()) {
        return true;
    }
    for (std::size_t step = 0; step < names.size(); ++step) {
        auto* palette = LoadSpawnData<Model::SpawnPalette>(names[step]);
        // One unusable palette refuses the whole sequence. Earlier steps may have been replaced by
        // then, which does no harm because the caller drops the copy.
        if (!CanFillABoard(palette)) {
            return false;
        }
        sequence.Sequence[step].Palette = palette;
    }
    return true;
}

} // namespace

std::optional<Overrides> FindServerOverrides(const LevelDescription* level)
{
    const auto entry = DDAFennixProvider::Instance().IsFennixDDAAvailableForLevel(level);
    if (!entry) {
        return std::nullopt;
    }
    return Overrides{
        .IsEnabled = entry->IsEnabled,
        .LuckGain = entry->LuckGain,
        .IsAdditionalStepsAutoCalculated = entry->IsAdditionalStepsAutoCalculated,
        .SpawnPaletteSequenceOverride = entry->SpawnPaletteSequenceOverride,
        .SpawnPaletteOverride = entry->SpawnPaletteOverride,
        .AdditionalSteps = entry->AdditionalSteps,
    };
}

Model::SpawnPaletteSequence* CopyForBoard(const Model::SpawnPaletteSequence& shared, Model::Arena& arena)
{
    auto* copy = arena.New<Model::SpawnPaletteSequence>();
    copy->SetName(shared.Name());
    copy->loopSequence = shared.loopSequence;
    // The steps are copied by value, so a board may change a step's palette pointer or its
    // allowance without touching the shared sequence.
    copy->Sequence = shared.Sequence;
    return copy;
}

Model::SpawnPaletteSequence* AssignFennixDDAOverwriteValues(LevelDescription& level, const Overrides& overrides,
                                                            Model::Arena& arena)
{
    // Written before the test, so that a server that says no also turns off a level whose asset
    // says yes.
    level.IsDDAEnabled = overrides.IsEnabled;
    if (!overrides.IsEnabled) {
        return nullptr;
    }
    level.LuckGain = overrides.LuckGain;
    level.IsAdditionalStepsAutoCalculated = overrides.IsAdditionalStepsAutoCalculated;

    const auto* shared = LoadSpawnData<Model::SpawnPaletteSequence>(overrides.SpawnPaletteSequenceOverride);
    Model::SpawnPaletteSequence* sequence = shared ? CopyForBoard(*shared, arena) : nullptr;
    // The order keeps a null sequence from being dereferenced. The last test also covers palettes
    // that came with the sequence itself, since the list of names may have been ignored. On
    // failure the luck settings above stay in the level.
    if (!sequence || !ReplacePalettes(*sequence, overrides.SpawnPaletteOverride) ||
        !std::ranges::all_of(sequence->Sequence, CanFillABoard, &Model::SequencePair::Palette)) {
        return nullptr;
    }
    // Given counts are skipped when the level calculates its own, because `ApplyToSequence` would
    // overwrite them in every step.
    if (!overrides.IsAdditionalStepsAutoCalculated && overrides.AdditionalSteps.size() == sequence->Sequence.size()) {
        for (std::size_t step = 0; step < sequence->Sequence.size(); ++step) {
            // A negative count becomes 0: -2 and 3 are stored as 0 and 3.
            sequence->Sequence[step].AdditionalSteps = std::max(0, overrides.AdditionalSteps[step]);
        }
    }
    return sequence;
}

std::shared_ptr<ILuckValue> CreateLuck(const LevelDescription* level)
{
    const bool isAllowed = ServerSideTunablesManager::Instance().GetBoolProperty("extraLuckEnabled", true);
    if (!isAllowed || !level || !level->IsDDAEnabled) {
        return std::make_shared<NoExtraLuck>();
    }
    const Meta::LevelProgress& progress = Progress();
    return std::make_shared<LuckValue>(progress.GetLuckForLevel(level->SceneFilename));
}

void ApplyToSequence(const LevelDescription& level, Model::SpawnPaletteSequence& sequence, bool hasServerOverrides)
{
    // The level's pairs replace the steps only when the counts match, so the number of steps never
    // changes here.
    if (!hasServerOverrides && level.overrideSequencePairs.size() == sequence.Sequence.size()) {
        sequence.Sequence = level.overrideSequencePairs;
    }
    // Done after the replacement, because the level's pairs bring allowances of their own that the
    // calculated one must overwrite.
    if (level.IsAdditionalStepsAutoCalculated) {
        const int steps = GetAutoCalculatedAdditionalSteps(level, sequence);
        for (Model::SequencePair& pair : sequence.Sequence) {
            pair.AdditionalSteps = steps;
        }
    }
}

int GetAutoCalculatedAdditionalSteps(const LevelDescription& level, const Model::SpawnPaletteSequence& sequence)
{
    int moves = 0;
    for (const LimitItem& item : level.Limits) {
        if (item.Limit->IsMovesLimit() && item.Limit->LimitValueValid) {
            moves += item.Value;
        }
    }
    // Whole division drops the remainder: 25 moves over 4 steps give 6 each. The test for an empty
    // sequence prevents a division by zero.
    return sequence.Sequence.empty() ? 0 : moves / static_cast<int>(sequence.Sequence.size());
}

} // namespace Tessarine::View::LevelDifficulty
