#pragma once

#include "board/view/effects/ViewEffect.h"

namespace Tessarine::View {

/// Carries a butterfly that has reached the top off the board, above everything else.
class ButterflyEscapeEffect : public ViewEffect {
public:
    static void Describe(Engine::Fields<ButterflyEscapeEffect>& fields);

private:
    void OnFirstRun() override;
    void OnDestroy() override;

    /// The animated object that takes the butterfly's art.
    ObjectHandle gemNode;
    ObjectHandle art;
};

} // namespace Tessarine::View
