#pragma once

#include "engine/assets/Asset.h"
#include "engine/core/Math.h"

#include <vector>

namespace Tessarine {

/// The colours of the backgrounds, one gradient for each island.
class GradientColorList : public Engine::Asset {
public:
    struct Gradient {
        static void Describe(Engine::Fields<Gradient>& fields);

        const std::vector<Engine::Color>& Colors() const { return colors; }

        std::vector<Engine::Color> colors;
    };

    static void Describe(Engine::Fields<GradientColorList>& fields);

    const std::vector<Gradient>& Gradients() const { return gradients; }

    /// The number of colours in each gradient.
    int NumGradientColors() const { return numGradientColors; }

private:
    int numGradientColors = 0;
    std::vector<Gradient> gradients;
};

} // namespace Tessarine
