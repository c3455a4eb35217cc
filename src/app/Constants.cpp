/*
 * Looks up the engine's layer indices by name once, and turns a gameplay layer, a target and an
 * offset into a numbered render layer or its name.
 */
#include "app/Constants.h"

#include "engine/scene/Layers.h"

namespace Tessarine {
namespace {

using Engine::Layers;

// By RenderLayerTarget. The steps of three leave room for offsets.
constexpr std::array LayerMap0 = {0, 2, 5, 8, 11, 14, 17, 20, 23, 47, 50};
// Only entries 2 to 8 differ from the other map: 26 to 44 here lie above 5 to 23 there, while both
// share 0, 2, 47 and 50.
constexpr std::array LayerMap1 = {0, 2, 26, 29, 32, 35, 38, 41, 44, 47, 50};

} // namespace

Constants& Constants::Instance()
{
    static Constants instance;
    return instance;
}

Constants::Constants()
    : BoardCellLayer(Layers::IndexOf(BoardCellLayerName)), BoardUILayer(Layers::IndexOf(BoardUILayerName)),
      UILayer(Layers::IndexOf(UILayerName)), DetonationsLayer(Layers::IndexOf(DetonationsLayerName)),
      DefaultLayer(Layers::IndexOf(DefaultLayerName)), PhysicsLayer(Layers::IndexOf(PhysicsLayerName)),
      RocketLayer(Layers::IndexOf(RocketLayerName))
{
}

int Constants::GetNumericRenderLayer(int gameplayLayer, RenderLayerTarget target, int offset)
{
    const auto& map = gameplayLayer == 0 ? LayerMap0 : LayerMap1;
    const auto index = static_cast<std::size_t>(target);
    // A target beyond the map counts as 0, and the result is never negative. Target 2 with offset
    // 1 gives 6 on gameplay layer 0 and 27 on others; target 1 with offset -3 gives 0.
    return std::max(0, (index < map.size() ? map[index] : 0) + offset);
}

std::string Constants::GetRenderLayer(int gameplayLayer, RenderLayerTarget target, int offset)
{
    const int number = GetNumericRenderLayer(gameplayLayer, target, offset);
    // So 6 becomes "Dynamic Layer 6", while 0 has no numbered layer.
    return number == 0 ? "Default" : fmt::format("Dynamic Layer {0}", number);
}

} // namespace Tessarine
