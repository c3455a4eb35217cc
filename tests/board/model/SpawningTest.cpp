/*
 * Checks which pieces the palettes, sequences and injectors deal. A palette draws one piece by
 * weight, a sequence moves from palette to palette as it is advanced, and an injector puts extra
 * pieces into a sequence's queue at a chosen move. Most tests script the random samples, which
 * fixes both the result and how many draws it may cost. Sequences are reset before use where step
 * lengths or replacements matter.
 */
#include "board/model/ModelPiece.h"
#include "board/model/Randoms.h"
#include "board/model/spawning/ILuckValue.h"
#include "board/model/spawning/PieceDefinition.h"
#include "content/descriptors/Descriptors.h"
#include "content/maps/SpawnInjectorSequences.h"
#include "content/maps/SpawnPaletteSequences.h"
#include "content/maps/SpawnPalettes.h"
#include "shell/GameTypes.h"

#include <gmock/gmock.h>

#include <deque>

namespace Tessarine::Model {
namespace {

/// Deals the given samples from [0, 1), and fails the test when more or fewer are drawn.
class ScriptedRandoms final : public IRandoms {
public:
    ScriptedRandoms(std::initializer_list<float> samples) : samples(samples) {}
    // Samples left over mean that the code drew less often than expected.
    ~ScriptedRandoms() override { EXPECT_THAT(samples, testing::IsEmpty()); }

    void Seed(int) override {}
    float Range(float min, float max) override { return min + Next() * (max - min); }
    // Cuts the scaled sample down to a whole number, so max itself is never dealt.
    int Range(int min, int max) override { return min + static_cast<int>(Next() * static_cast<float>(max - min)); }

private:
    float Next()
    {
        // An empty deque makes at throw, which fails the test, where front would be undefined.
        const float sample = samples.at(0);
        samples.pop_front();
        return sample;
    }

    std::deque<float> samples;
};

// Luck at its full value, so that a step gets all the extra length its sample allows.
struct FullLuck final : ILuckValue {
    float PlayerLuck() const override { return 1; }
    void SetPlayerLuck(float) override {}
};

class Spawning : public testing::Test {
protected:
    Spawning() { RegisterGameTypes(); }

    static const PieceDefinition* Piece(const char* name) { return &Engine::Resources::Get<PieceDefinition>(name); }

    // The samples live only for this one draw, so each call must use up exactly those it was
    // given.
    static const ISpawnablePiece* Draw(IPieceSpawner& spawner, std::initializer_list<float> samples)
    {
        ScriptedRandoms randoms(samples);
        return spawner.GeneratePiece(randoms);
    }

    /// The step that the sequence is in before each of that many advances.
    static std::string StepsOver(SpawnPaletteSequence& sequence, int advances)
    {
        std::string steps;
        for (int i = 0; i < advances; ++i) {
            steps += std::to_string(sequence.Step());
            sequence.AdvanceSequenceCount();
        }
        return steps;
    }

    SpawnPalette palette;
    SpawnPaletteSequence sequence;
    // For tests whose result does not depend on the draws.
    Randoms anyRandoms{1};
};

TEST_F(Spawning, PalettesDrawByWeight)
{
    palette.defaultPrefab = Piece("BlueGem");
    // The weights add up to 4. A sample of 0.25 lies on the edge between red and green and still
    // goes to red, and 0.975 falls on the entry without a piece, which deals the default.
    palette.Palette = {{Piece("RedGem"), 1}, {Piece("GreenGem"), 1}, {nullptr, 2}};
    EXPECT_EQ(Draw(palette, {0.25f}), Piece("RedGem"));
    EXPECT_EQ(Draw(palette, {0.375f}), Piece("GreenGem"));
    EXPECT_EQ(Draw(palette, {0.975f}), Piece("BlueGem"));

    palette.Palette = {{Piece("RedGem"), 0}};
    // Without any weight there is nothing to choose, so no sample is drawn.
    EXPECT_EQ(Draw(palette, {}), nullptr);
    palette.Palette.clear();
    EXPECT_EQ(Draw(palette, {}), nullptr);
}

TEST_F(Spawning, BombsStartAtTheirEntrysCountOrTheirOwn)
{
    SpawnPalette& bombs = *SpawnPalettes::TimeBombGemsFiveToEight();
    // Drawn before the longest bomb but read after it, to show that one draw does not change the
    // count of another.
    const ISpawnablePiece* shortest = Draw(bombs, {0.1f});
    EXPECT_EQ(ModelPiece(*Draw(bombs, {0.9f})).Sequencer->GetCurrentCount(), 8);
    EXPECT_EQ(ModelPiece(*shortest).Sequencer->GetCurrentCount(), 5);
    EXPECT_EQ(ModelPiece(*Piece("TimeBomb")).Sequencer->GetCurrentCount(), 15);
    EXPECT_EQ(ModelPiece(*Piece("RedGem")).Sequencer, nullptr);
}

TEST_F(Spawning, ReplacementsAreLimitedPerLevelAndSpareTheLastEntry)
{
    ReplacementMap map;
    map.ChanceOfReplacement = 0.5f;
    map.Map = {{Piece("RedGem"), Piece("RedFlameGem")}, {Piece("BlueGem"), Piece("BlueFlameGem")}};
    palette.Palette = {{Piece("RedGem")}, {Piece("BlueGem")}};
    sequence.Sequence = {{.Palette = &palette}};
    sequence.SetReplacementPolicy(&map);

    for (int level = 0; level < 2; ++level) {
        sequence.Reset(anyRandoms, nullptr);
        // Blue is the last entry and is spared: no second sample is drawn for its replacement.
        EXPECT_EQ(Draw(sequence, {0.9f}), Piece("BlueGem"));
        EXPECT_EQ(Draw(sequence, {0.1f, 0.6f}), Piece("RedGem"));
        EXPECT_EQ(Draw(sequence, {0.1f, 0.4f}), Piece("RedFlameGem"));
        // The one red replacement of this level is spent, so the chance is not even drawn. Reset
        // restores it for the next level.
        EXPECT_EQ(Draw(sequence, {0.1f}), Piece("RedGem"));
    }
}

TEST_F(Spawning, LuckLengthensOnlyTheFirstStepAndTheLastLastsOneAdvanceInALoop)
{
    sequence.Sequence = {{3, 2}, {2, 9}, {5, 0}};
    const FullLuck luck;
    // One sample for each of the three resets. The first gives 0.8 of 2, which rounds to 2 and
    // stretches step 0 from 3 advances to 5; step 1 keeps its 2 despite its 9.
    ScriptedRandoms randoms{0.8f, 0.25f, 0.75f};
    sequence.Reset(randoms, &luck);
    EXPECT_EQ(StepsOver(sequence, 10), "0000011222");

    // Halves go to the even neighbour: 0.5 to 0, and 1.5 to 2.
    sequence.loopSequence = true;
    sequence.Reset(randoms, &luck);
    // In a loop the last step passes after one advance, not five, and step 0 follows again.
    EXPECT_EQ(StepsOver(sequence, 10), "0001120001");
    sequence.Reset(randoms, &luck);
    // Extra length is held as a count that starts below zero: 0.75 of 2 rounds to 2.
    EXPECT_EQ(sequence.Count(), -2);
}

TEST_F(Spawning, DynamicDifficultyOverridesStepLengthsByPaletteSize)
{
    sequence.Sequence = {{1, 0, SpawnPalettes::FourGems()}, {1, 0, SpawnPalettes::FiveGems()}, {}};
    // Applies to the step with four gems, which now lasts 3 advances instead of 1; the one with
    // five keeps its length.
    sequence.OverrideSequenceStepCounts = {{"c4", 3}};
    sequence.Reset(anyRandoms, nullptr);
    EXPECT_EQ(StepsOver(sequence, 5), "00012");
    EXPECT_EQ(Draw(sequence, {}), nullptr);
}

TEST_F(Spawning, AQueuedPieceWaitsForADrawThatItFits)
{
    sequence.Sequence = {{.Palette = SpawnPalettes::FourButterflies()}};
    sequence.EnqueuePiece(Piece("RedStarGem"));
    // The queued star is red, so a request for blue passes it by and is served from the palette.
    // The star stays queued for the plain draw below.
    EXPECT_EQ(sequence.GenerateMatchingPiece(anyRandoms, {Descriptors::dBlue()}), Piece("BlueButterfly"));
    EXPECT_EQ(sequence.GenerateMatchingPiece(anyRandoms, {Descriptors::dWhite()}), nullptr);
    EXPECT_EQ(Draw(sequence, {}), Piece("RedStarGem"));

    sequence.EnqueuePiece(Piece("RedStarGem"));
    // A reset empties the queue, so the next piece comes from the palette again.
    sequence.Reset(anyRandoms, nullptr);
    EXPECT_EQ(Draw(sequence, {0.0f}), Piece("RedButterfly"));
}

TEST_F(Spawning, AnInjectorQueuesItsPieceOnceAtTheMoveItDrew)
{
    SpawnInjectorSequence injector;
    // The maximum lies below the minimum; the move is then the minimum, even with a sample of
    // 0.99.
    injector.Injectors = {{.MinMove = 5, .MaxMove = 3, .InjectionPalette = SpawnPalettes::Hypercubes()}};
    injector.BindToSpawner(&sequence);
    ScriptedRandoms randoms{0.99f, 0.5f};
    injector.Reset(randoms, nullptr);

    for (int move = 1; move <= 7; ++move) {
        injector.AdvanceSequenceCount();
        // The sequence has no steps of its own, so whatever it deals must come from the injector.
        EXPECT_EQ(Draw(sequence, {}), move == 5 ? Piece("HyperCubeGem") : nullptr) << "move " << move;
    }
}

TEST_F(Spawning, EveryShippedPaletteAndSequenceGivesPieces)
{
    for (SpawnPalette* shipped : SpawnPalettes::All()->Items()) {
        for (const SpawnTemplate& entry : shipped->Palette) {
            EXPECT_NE(shipped->GenerateSpawnablePiece(entry), nullptr) << shipped->Key();
        }
    }
    for (SpawnPaletteSequence* shipped : SpawnPaletteSequences::All()->Items()) {
        shipped->Reset(anyRandoms, nullptr);
        int pieces = 0;
        for (int advance = 0; advance < 100; ++advance) {
            // Steps may deal nothing at times, so half of the advances is enough.
            pieces += shipped->GeneratePiece(anyRandoms) ? 1 : 0;
            shipped->AdvanceSequenceCount();
        }
        EXPECT_GE(pieces, 50) << shipped->Key();
    }
    EXPECT_EQ(SpawnInjectorSequences::TimeBombInjectorSequenceFiveToEightDropFour()->Injectors.size(), 4u);
}

} // namespace
} // namespace Tessarine::Model
