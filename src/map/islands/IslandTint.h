#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

#include <vector>

namespace Tessarine::Map {

/// Gives scenery that all islands share, such as the sea of clouds, the light of the island on show.
class IslandTint : public Engine::Component {
public:
    static void Describe(Engine::Fields<IslandTint>& fields);

protected:
    void OnCreate() override;

private:
    void BlendTo(int islandIndex, float seconds);

    /// One for each island. Further islands begin again with the first.
    std::vector<Engine::Color> colors{Engine::Color()};
};

} // namespace Tessarine::Map
