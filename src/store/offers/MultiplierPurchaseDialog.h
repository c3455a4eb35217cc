#pragma once

#include "ui/dialogs/Dialog.h"

namespace Engine {
class Animator;
class Label;
} // namespace Engine

namespace Tessarine {

class Descriptor;
class IOffer;
class StatDescription;

/// At the end of a level, sells a multiple of the promotion tokens that were collected in it.
class MultiplierPurchaseDialog : public Dialog {
public:
    static void Describe(Engine::Fields<MultiplierPurchaseDialog>& fields);

    void OnPurchaseClick();
    void OnCloseClick() override;

private:
    void OnCreate() override;

    int Collected() const;
    void OnPurchaseOfferAccepted(IOffer* offer);
    void SendStatCurrencyMetrics(int bonus) const;
    Engine::Routine SmileThenLeave();

    int coinsCost = 0;
    int multiplierAmount = 1;
    Engine::Handle<Engine::Label> coinText;
    Engine::Handle<Engine::Label> counterText;
    Engine::Handle<Engine::Animator> smileAnimator;
    std::string smileAnimationName;
    /// The tokens of this level, and their running total.
    StatDescription* sourceStat = nullptr;
    StatDescription* sourceTotalStat = nullptr;
    Descriptor* trackedThing = nullptr;

    bool purchased = false;
    bool animatingClosing = false;
};

} // namespace Tessarine
