#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Tessarine {

/// The depth at which a part of the board is drawn, from back to front.
enum class RenderLayerTarget {
    Default,
    Background,
    BoardBackground,
    Board,
    BoardForeground,
    FixtureForeground,
    GemBackground,
    Gem,
    GemForeground,
    Effect,
    Foreground,
};

/// The layers and budgets that the board's views share.
class Constants {
public:
    static constexpr int TimeBoundsInMsec = 50;
    static constexpr float TimeBoundsInSeconds = 0.05f;

    static constexpr std::string_view BoardCellLayerName = "Board";
    static constexpr std::string_view BoardUILayerName = "BoardUI";
    static constexpr std::string_view UILayerName = "UI";
    static constexpr std::string_view DefaultLayerName = "Default";
    static constexpr std::string_view DetonationsLayerName = "Board Detonations";
    static constexpr std::string_view PhysicsLayerName = "Board Physics";
    static constexpr std::string_view RocketLayerName = "Rocket Physics";

    static Constants& Instance();

    /// The sorting number of a target. Any gameplay layer but 0 lifts a part above the resting board.
    static int GetNumericRenderLayer(int gameplayLayer, RenderLayerTarget target, int offset);
    /// The name of the sorting layer with that number.
    static std::string GetRenderLayer(int gameplayLayer, RenderLayerTarget target, int offset);

    /// A layer that the engine does not know is -1, which selects the top bit.
    static constexpr std::uint32_t MaskOf(int layer) { return 1u << (layer & 31); }

    /// A new number on every call, from 1.
    int Id() { return ++LastId; }

    const int BoardCellLayer;
    const int BoardUILayer;
    const int UILayer;
    const int DetonationsLayer;
    const int DefaultLayer;
    const int PhysicsLayer;
    const int RocketLayer;

    const std::uint32_t BoardCellMask = MaskOf(BoardCellLayer);
    const std::uint32_t BoardUIMask = MaskOf(BoardUILayer);
    const std::uint32_t UIMask = MaskOf(UILayer);
    const std::uint32_t DetonationsMask = MaskOf(DetonationsLayer);
    const std::uint32_t DefaultMask = MaskOf(DefaultLayer);
    const std::uint32_t PhysicsMask = MaskOf(PhysicsLayer);
    const std::uint32_t RocketMask = MaskOf(RocketLayer);

private:
    Constants();

    int LastId = 0;
};

} // namespace Tessarine
