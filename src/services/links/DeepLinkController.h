#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/util/OrderedMap.h"
#include "store/screens/StoreConfirmationDialog.h"

namespace Tessarine {

/// Turns the links that open the game into deeds. The phone calls a link's handler by name, with the link's parameters
/// as a JSON object; parameters that make no sense do nothing.
class DeepLinkController : public Engine::Component {
public:
    /// Quantities by item key, in the link's order.
    using Granted = Engine::OrderedMap<std::string, int>;

    /// A promotion whose link shows that a partner has brought the player in.
    struct DeeplinkPartnerData {
        static void Describe(Engine::Fields<DeeplinkPartnerData>& fields);

        std::string promoDeepLinkIdentifier;
        std::string partnerIdentifier;
    };

    static void Describe(Engine::Fields<DeepLinkController>& fields);

    /// Pays "item0", such as "Currencies.Gold", by "quantity0", unlocks it if "unlock0" is true, and goes on until a
    /// number is missing. A timed item is paid in default durations. Nothing when the text is no JSON object.
    std::optional<Granted> HandleGrantLink(const std::string& parameters);
    /// Starts the purchase of the offer "sku".
    void HandleSaleDeepLink(const std::string& parameters);
    void HandlePromoLink(const std::string& parameters);
    void HandleRateTheAppLink(const std::string& parameters);
    void HandleFacebookLink(const std::string& parameters);
    void HandleLocalNotification(const std::string& parameters);
    void HandleRemoteNotification(const std::string& parameters);
    /// Opens crafting, at a "recipe" or a "boost". No command leads here at present.
    void HandleBrewlabDeepLink(const std::string& parameters);
    /// For a link that only opens the game.
    void HandleNoneLink(const std::string& /*parameters*/) {}

    void ProcessAffiliations(const std::string& promotion) const;

private:
    void OnFirstRun() override;
    void RegisterLinks() const;
    static Engine::Routine WaitOneFrameThenLoginCoroutine();

    PurchaseCallbacks PurchaseAnswers();
    void ShowOutcome(StoreConfirmationDialog::Type type, IOffer* offer, PurchaseCallbacks retryCallbacks = {});
    void OnOfferSuccessful(IOffer* offer);
    void OnOfferFailed(IOffer* offer, int code);
    void OnOfferDeferred(IOffer* offer);
    void OnDialogResultDelegate(StoreConfirmationDialog::Result result);

    bool trackLocalNotification = false;
    bool trackPushNotificaiton = false;
    bool trackFacebookAppLink = false;
    Engine::Handle<Engine::SceneObject> ConfirmationDialogPrefab;
    Engine::Handle<Engine::SceneObject> InProgressPrefab;
    std::vector<DeeplinkPartnerData> deeplinkablePartners;

    Engine::Handle<Engine::SceneObject> InProgressDialog;
};

} // namespace Tessarine
