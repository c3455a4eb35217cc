#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Animator;
}

namespace Tessarine {

class PromotionTokenCounter;
class WinPostGameDialog;

/// On a promotion's win dialog, each star that pops raises the multiplier of the tokens by one.
/// The dialog's animation calls StarPop once for each star, and knows their number as "StarCount".
class StarMultiplierAnimator : public Engine::Component {
public:
    static void Describe(Engine::Fields<StarMultiplierAnimator>& fields);

    void StarPop();
    void BadgePop();

private:
    void OnFirstRun() override;
    void ShowBadge();

    Engine::Handle<Engine::Animator> DialogAnimator;
    Engine::Handle<WinPostGameDialog> winPostGameDialog;
    /// One of each for every star.
    std::vector<Engine::Handle<Engine::Animator>> starArray;
    std::vector<Engine::Handle<Engine::SceneObject>> badgeArray;
    Engine::Handle<Engine::Animator> badgeAnimator;
    /// May be absent.
    Engine::Handle<PromotionTokenCounter> promotionCounter;

    Engine::Handle<Engine::SceneObject> multiplierBadge;
    size_t arrayPosition = 0;
};

} // namespace Tessarine
