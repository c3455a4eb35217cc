#pragma once

#include "board/model/commands/PowerUpRatio.h"
#include "level/boosts/BoostEffect.h"

// The boosts that break gems, or make special ones of them.

namespace Tessarine::Boost {

/// Breaks the piece in the first picked cell.
class HammerBoostEffect : public BoostEffect {
public:
    static void Describe(Engine::Fields<HammerBoostEffect>& fields);

    int ActiveCellsRequired() const override { return Level; }
    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;

    int Level = 1;

private:
    bool IsEligible(const Model::ModelCell& cell) const override;
};

/// Breaks the three by three square around the first picked cell.
class MegaHammerBoostEffect : public BoostEffect {
public:
    static void Describe(Engine::Fields<MegaHammerBoostEffect>& fields);

    int ActiveCellsRequired() const override { return Level; }
    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;

    int Level = 1;
};

/// Makes a special gem of the picked one.
class AppendDescriptorEffect : public SinglePickEffect {
public:
    static void Describe(Engine::Fields<AppendDescriptorEffect>& fields);

    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;

private:
    bool IsEligible(const Model::ModelCell& cell) const override;

    const Descriptor* NewDescriptor = nullptr;
};

/// Marks every plain gem of the picked colour, and those of that colour which drop in later.
class AppendDescriptorToMatchesEffect : public SinglePickEffect {
public:
    static void Describe(Engine::Fields<AppendDescriptorToMatchesEffect>& fields);

    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;

private:
    bool IsEligible(const Model::ModelCell& cell) const override;

    const Descriptor* NewDescriptor = nullptr;
    bool EnableMoustacheFeature = false;
};

/// Sets off every piece of certain kinds.
class DetonatorEffect : public SinglePickEffect {
public:
    static void Describe(Engine::Fields<DetonatorEffect>& fields);

    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;

private:
    bool SuitsBoard(View::ViewBoard& board) const override;

    Model::DescriptorArray MeteoDescriptors;
};

/// Turns some gem into some special gem. The server can replace the odds, once in a run.
class MysteryGemEffect : public SinglePickEffect {
public:
    static constexpr std::string_view POWER_UP_LIST_TUNABLE = "MysteryGemPowerUpList";

    static void Describe(Engine::Fields<MysteryGemEffect>& fields);

    /// Reads `{"FlameGem": 3, "StarGem": 1}`. Gives nothing unless every entry is sound.
    static std::optional<std::vector<Model::PowerUpRatio>> ParsePowerUpList(std::string_view text);

    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;

    std::vector<Model::PowerUpRatio> PowerUpList;

private:
    bool IsEligible(const Model::ModelCell& cell) const override;
    bool SuitsBoard(View::ViewBoard& board) const override;
    void ApplyServerSideTunables();

    bool serverSideTunablesInitialized = false;
};

} // namespace Tessarine::Boost
