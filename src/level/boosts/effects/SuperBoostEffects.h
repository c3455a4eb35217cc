#pragma once

#include "level/boosts/BoostEffect.h"

namespace Tessarine::Boost {

/// A boost that calls an animal onto the board. A level allows only one of them, so each notes its use at once: the
/// animal may still have to be downloaded.
class SuperBoostEffect : public SinglePickEffect {
protected:
    bool SuitsBoard(View::ViewBoard& board) const override;
};

/// The steed leaves flame gems in its tracks.
class BlazingSteedEffect : public SuperBoostEffect {
public:
    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;

private:
    bool SuitsBoard(View::ViewBoard& board) const override;
};

/// The phoenix turns some gems into phoenix gems.
class PhoenixEffect : public SuperBoostEffect {
public:
    static void Describe(Engine::Fields<PhoenixEffect>& fields);

    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;

private:
    int GemsToPromote = 4;
};

/// The deer charges the blue gems with rain.
class RainDeerEffect : public SuperBoostEffect {
public:
    static void Describe(Engine::Fields<RainDeerEffect>& fields);

    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;

private:
    bool SuitsBoard(View::ViewBoard& board) const override;

    bool EnableRaindeerFeature = true;
};

/// The starwhal converts a share of the board's gems.
class StarwhalEffect : public SuperBoostEffect {
public:
    static void Describe(Engine::Fields<StarwhalEffect>& fields);

    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;
    int CellsToChange(int cellsOnBoard) const;

    float percentOfBoardToConvert = 0.1f;

private:
    const Descriptor* newDescriptor = nullptr;
    int minCellsToChange = 5;
    int maxCellsToChange = 8;
    float timeDelayForEffect = 0;
};

/// The bull charges at the picked cell.
class WildBullEffect : public SuperBoostEffect {
public:
    void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) override;
};

} // namespace Tessarine::Boost
