#pragma once

#include "engine/core/Event.h"
#include "store/StoreItem.h"
#include "store/screens/StoreConfirmationDialog.h"

namespace Engine {
class Image;
class Sprite;
} // namespace Engine

namespace Tessarine {

/// One thing for sale in the store. It runs its own purchase, up to the confirmation.
class StoreCell : public Engine::Component {
public:
    /// How a cell looks with one kind of badge.
    struct UpsellConfiguration {
        static void Describe(Engine::Fields<UpsellConfiguration>& fields);

        StoreItem::UpsellType upsellType = StoreItem::UpsellType::None;
        Engine::Sprite* upsellBadgeSprite = nullptr;
        std::string upsellTextID;
        ObjectHandle upsellBackground;
    };

    static void Describe(Engine::Fields<StoreCell>& fields);

    /// The item must have an offer.
    static Engine::Handle<StoreCell> Create(ObjectHandle prefab, const StoreItem& item, bool nameIsQuantity,
                                            StoreConfirmationDialog::OnDialogResultDelegate onConfirmation,
                                            const std::string& sourceForMetrics);

    /// How many of its first item an offer grants; its name, if it grants nothing.
    static std::string QuantityText(const IOffer& offer);

    /// What keeps real money from being spent just now, if anything.
    static std::optional<StoreConfirmationDialog::Type> FindConnectionProblem();

    virtual void HandleBuyButtonClicked();

    /// What the offer gave before the sale. An empty text hides the label.
    void ShowSlashedPrice(const std::string& text);

    /// These hear of the cell's purchase before the cell does.
    Engine::Event<IOffer*> OnSuccess;
    Engine::Event<IOffer*, int> OnCancelled;
    Engine::Event<IOffer*> OnDeferred;
    /// For telemetry; "Coins" when empty.
    std::string SubtypeOverride;

protected:
    void OnDestroy() override;

    void Report(const std::string& action) const;
    PurchaseCallbacks Answers();
    virtual void OnOfferSuccessful(IOffer* bought);
    virtual void OnOfferFailed(IOffer* refused, int code);
    void ShowFailure(int code);

    Engine::Handle<Engine::Image> ItemIcon;
    IOffer* offer = nullptr;

private:
    void ShowPrice();
    void ConfigureForUpsellType(StoreItem::UpsellType type);
    StoreConfirmationDialog::OnDialogResultDelegate ResultHandler();

    void OnOfferDeferred(IOffer* pending);
    void OnDialogResult(StoreConfirmationDialog::Result result);

    ObjectHandle NormalBackground;
    ObjectHandle PromotionBackground;
    Engine::Handle<Engine::Label> ItemTitle;
    Engine::Handle<Engine::Label> ItemDescription;
    Engine::Handle<Engine::Label> ItemPrice;
    Engine::Handle<Engine::Label> ItemSlashedPrice;
    ObjectHandle InProgressPrefab;
    Engine::Handle<Engine::Image> UpsellBadge;
    Engine::Handle<Engine::Label> UpsellText;
    std::vector<UpsellConfiguration> UpsellConfigurations;
    ObjectHandle ConfirmationDialogPrefab;
    /// Beside a price in coins.
    ObjectHandle Coin;

    std::string sourceForMetrics;
    StoreConfirmationDialog::OnDialogResultDelegate OnConfirmation;
    ObjectHandle InProgressDialog;
};

} // namespace Tessarine
