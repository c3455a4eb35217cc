#pragma once

#include "store/screens/StoreConfirmationDialog.h"
#include "store/serveroffers/Promotion.h"

namespace Tessarine {

/// A promotion that sells one of the store's offers: a tap on its interstitial runs the purchase to its confirmation.
class ServerOffer : public Promotion {
public:
    using Template = Engine::Handle<Engine::SceneObject>;
    using DialogType = StoreConfirmationDialog::Type;

    /// `wayOut` carries a StoreInProgressDialog, which lies over the spinner and lets the player stop waiting.
    void SetPurchaseTemplates(Template confirmationDialog, Template wayOut);

    void HandleInterstitialClickThrough() override;
    std::string PriceText() const override;

    /// Forgets the saved offer, so that the placement may be asked again.
    virtual void ClearOffer() = 0;
    /// Forgets the ad and its picture.
    virtual void WipeOfferData();

    /// When it is false, `errorType` tells why. A missing service counts before a missing network.
    static bool CanMakePurchase(DialogType& errorType);
    static DialogType GetErrorCode(int code);

    /// From the click-through until the player is done with the purchase, however it went.
    bool IsPurchasing() const { return isPurchasing; }
    Engine::Event<> OnPurchaseOver;

protected:
    std::string offerKey;

private:
    /// Tells whether the store has answered one attempt.
    using Attempt = std::shared_ptr<bool>;

    std::shared_ptr<ServerOffer> Self();
    void Purchase();
    PurchaseCallbacks AnswersTo(const Attempt& isAnswered);
    void OnOfferAccepted(IOffer* offer);
    void OnOfferFailed(IOffer* offer, int code);
    void OnOfferDeferred();
    void CreateConfirmationDialog(DialogType type, IOffer* offer = nullptr);
    void OnConfirmationDialogClosed(StoreConfirmationDialog::Result result, bool isRetryAnswered);
    void StartSpinner();
    void StopSpinner();
    void EndPurchase();

    Template purchaseConfirmationDialogPrefab;
    Template wayOutPrefab;
    Engine::Handle<Engine::SceneObject> wayOutDialog;
    bool isSpinning = false;
    bool isPurchasing = false;
};

} // namespace Tessarine
