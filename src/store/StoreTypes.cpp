/*
 * Hands the store's types to the engine's type registry, from offers and widgets to dialogs, pages
 * and offer buttons. It keeps no state and writes only to the registry that it is given.
 * Promotions have a list of their own, which is run from here at the end.
 */
#include "store/StoreTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "store/OfferDescription.h"
#include "store/lives/OutOfLivesDialog.h"
#include "store/lives/SagaLifeStoreDialog.h"
#include "store/offers/MultiplierPurchaseDialog.h"
#include "store/offers/PointOfLossDialog.h"
#include "store/promotions/PromotionTypes.h"
#include "store/purchase/MTXDecider.h"
#include "store/screens/SSTTimerActivationCriterion.h"
#include "store/screens/StoreDialog.h"
#include "store/screens/StoreInProgressDialog.h"
#include "store/screens/StorePages.h"
#include "store/serveroffers/OfferButtons.h"
#include "store/serveroffers/PromotionInterstitial.h"
#include "store/widgets/AddLivesAndCurrencyWidgets.h"
#include "store/widgets/CurrencyWidget.h"
#include "store/widgets/LivesWidget.h"
#include "store/widgets/SaleTag.h"

namespace Tessarine {

void RegisterStoreTypes(Engine::TypeRegistry& types)
{
    // Types are named as template arguments, hence the long list of includes above. A type added
    // here needs its header there.
    types.Add<OfferDescription, MTXDecider>();
    types.Add<CurrencyWidget, LivesWidget, AddLivesAndCurrencyWidgets, SaleTag>();
    types.Add<StoreDialog, StorePage, StoreHeartsPage, StoreCell, SSTTimerActivationCriterion>();
    types.Add<StoreInProgressDialog, StoreConfirmationDialog>();
    types.Add<OutOfLivesDialog, SagaLifeStoreDialog, PointOfLossDialog, MultiplierPurchaseDialog>();
    types.Add<PromotionInterstitial, LimitedTimeOfferButton, StaticOfferButton, CrossPromoButton,
              PromotionEventButton>();
    // One call to RegisterStoreTypes therefore covers the promotions as well.
    RegisterPromotionTypes(types);
}

} // namespace Tessarine
