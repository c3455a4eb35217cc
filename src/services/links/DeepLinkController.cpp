/*
 * Registers the game's deep links with the phone and carries out the commands they bring: grants,
 * purchases, promotions, rating, login and notifications. Most handlers decode the link's text
 * into a JSON table, read their parameters as text, and then either act directly or send an event
 * for other code to act on. A sale lasts longer than its handler: InProgressDialog stays up across
 * the purchase callbacks and any retry, until one of them or the result dialog takes it down.
 */
#include "services/links/DeepLinkController.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlatformEvents.h"
#include "app/events/PlayerEvents.h"
#include "app/net/JsonMembers.h"
#include "app/platform/IPlugIns.h"
#include "content/meta/ContentItemParser.h"
#include "engine/core/WhileAlive.h"
#include "engine/util/Numbers.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/Recipes.h"
#include "level/boosts/Boosts.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/SaveTogether.h"
#include "services/links/LinkEvents.h"
#include "services/links/OpenLink.h"
#include "services/links/PartnerAffiliations.h"
#include "social/IFacebookSdk.h"
#include "social/SocialFactory.h"
#include "store/OfferDescription.h"
#include "store/screens/StoreCell.h"
#include "telemetry/WendermoorObject.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

using Engine::Json;
using DialogType = StoreConfirmationDialog::Type;

namespace {

/// A parameter of any type as text; nothing when it is missing or null.
std::optional<std::string> Parameter(const Json& parameters, const std::string& name)
{
    const Json& value = MemberOf(parameters, name);
    // Numbers and strings come out alike, so a quantity may be written as 5 or "5".
    return value.is_null() ? std::nullopt : std::optional(TextFormOf(value));
}

bool IsTrue(const std::optional<std::string>& text)
{
    // Text that is missing or is not a boolean counts as false.
    return text && Engine::Text::ParseBool(*text) == true;
}

/// False for content that cannot be held.
bool Pay(const IContentItem& content, int quantity)
{
    Meta::IPlayerProfile& profile = Profile();
    // The inventory test comes first, so content that is of both kinds is added to the inventory.
    if (const auto* item = dynamic_cast<const IInventoryItem*>(&content)) {
        profile.GetInventory().AddInventory(item, quantity);
        return true;
    }
    if (const auto* item = dynamic_cast<const ITemporalItem*>(&content)) {
        // Timed items are paid in multiples of their default duration: a quantity of 3 for a
        // ten-minute item adds thirty minutes.
        profile.GetTemporals().ExtendBy(item, item->DefaultInitialDuration() * quantity);
        return true;
    }
    return false;
}

void UnlockIfInventoryItem(const IContentItem* content)
{
    // Null content casts to null, so GrantEach may pass an item that it did not recognise.
    const auto* unlockable = dynamic_cast<const IUnlockableItem*>(content);
    if (unlockable && dynamic_cast<const IInventoryItem*>(content)) {
        Inventory().Unlock(unlockable);
    }
}

DeepLinkController::Granted GrantEach(const Json& parameters)
{
    DeepLinkController::Granted granted;
    // Parameters are numbered from zero as item0, quantity0, unlock0, item1 and so on. The loop
    // ends at the first number that lacks an item or a quantity, so with 0, 1 and 3 present, 3 is
    // not read.
    for (int index = 0;; ++index) {
        const auto numbered = [&](const char* name) { return Parameter(parameters, name + std::to_string(index)); };
        if (!numbered("item") || !numbered("quantity")) {
            return granted;
        }
        const IContentItem* content = ContentItemParser::FromString(*numbered("item"));
        const std::optional<int> quantity = Engine::Numbers::ParseInt(*numbered("quantity"));
        // An empty optional compares as less than 0, so a quantity that does not parse is refused
        // along with negative ones. The dereference is reached only when there is a value.
        if (content && quantity >= 0 && Pay(*content, *quantity)) {
            granted[content->Key()] = *quantity;
        }
        // Unlocking does not depend on the payment, so a quantity of 0 with a true unlock can
        // unlock an item without adding any.
        if (IsTrue(numbered("unlock"))) {
            UnlockIfInventoryItem(content);
        }
    }
}

template <class Event>
void AnnounceNotification(const std::string& text)
{
    const Json parameters = DecodeTable(text);
    const std::optional<std::string> category = Parameter(parameters, "category");
    const std::optional<std::string> running = Parameter(parameters, "running");
    // Both parameters are required, or no event is sent. A cold start is the opposite of running,
    // so any text for running that is not true counts as one.
    if (category && running) {
        App::EventManager().SendEvent(Event{.category = *category, .coldStart = !IsTrue(running)});
    }
}

void FacebookAppLinkCallback(const IFacebookSdk::AppLink& link)
{
    // The fragment is cut off first, so a "request_ids" after the '#' does not count. Without a
    // '#', the whole address is kept.
    const std::string address = link.url.substr(0, link.url.find('#'));
    // The search starts at the question mark, and an address without one finds nothing. The event
    // still carries the full link, fragment included.
    if (address.find("request_ids", address.find('?')) != std::string::npos) {
        App::EventManager().SendEvent(Events::FacebookAppLink{link.url, link.targetUrl, link.ref, link.extras});
    }
}

} // namespace

void DeepLinkController::DeeplinkPartnerData::Describe(Engine::Fields<DeeplinkPartnerData>& fields)
{
    fields.Add("promoDeepLinkIdentifier", &DeeplinkPartnerData::promoDeepLinkIdentifier);
    fields.Add("partnerIdentifier", &DeeplinkPartnerData::partnerIdentifier);
}

void DeepLinkController::Describe(Engine::Fields<DeepLinkController>& fields)
{
    using Self = DeepLinkController;
    fields.Add("trackLocalNotification", &Self::trackLocalNotification);
    fields.Add("trackPushNotificaiton", &Self::trackPushNotificaiton);
    fields.Add("trackFacebookAppLink", &Self::trackFacebookAppLink);
    fields.Add("ConfirmationDialogPrefab", &Self::ConfirmationDialogPrefab);
    fields.Add("InProgressPrefab", &Self::InProgressPrefab);
    fields.Add("deeplinkablePartners", &Self::deeplinkablePartners);
    // RegisterLinks passes handler names to the phone as plain strings, so renaming a handler
    // means changing the text in both places.
    fields.Method("HandleFacebookLink", &Self::HandleFacebookLink);
    fields.Method("HandleGrantLink", &Self::HandleGrantLink);
    fields.Method("HandleSaleDeepLink", &Self::HandleSaleDeepLink);
    fields.Method("HandleRateTheAppLink", &Self::HandleRateTheAppLink);
    fields.Method("HandleNoneLink", &Self::HandleNoneLink);
    fields.Method("HandlePromoLink", &Self::HandlePromoLink);
    fields.Method("HandleLocalNotification", &Self::HandleLocalNotification);
    fields.Method("HandleRemoteNotification", &Self::HandleRemoteNotification);
    fields.Method("HandleBrewlabDeepLink", &Self::HandleBrewlabDeepLink);
}

void DeepLinkController::OnFirstRun()
{
    if (trackFacebookAppLink) {
        // The callback is a free function that uses nothing of this object, so it needs no guard
        // against the controller's destruction.
        IFacebookSdk::Get().GetAppLink(FacebookAppLinkCallback);
    }
    RegisterLinks();
}

void DeepLinkController::RegisterLinks() const
{
    IPlugIns& phone = App::PlugIns();
    phone.RegisterDeepLinkScheme(INTERNAL_LINK_SCHEME, false);
    phone.RegisterDeepLinkScheme(EXTERNAL_LINK_SCHEME, true);
    phone.RegisterDeepLinkScheme(PLATFORM_LINK_SCHEME, false);

    // These commands answer to the internal and platform schemes, while promo answers to the
    // external one alone. The list given with a command decides which links can reach it.
    const std::vector<std::string> inside{INTERNAL_LINK_SCHEME, PLATFORM_LINK_SCHEME};
    phone.RegisterDeepLinkCommand("facebook", inside, "HandleFacebookLink");
    phone.RegisterDeepLinkCommand("grant", inside, "HandleGrantLink");
    phone.RegisterDeepLinkCommand("sale", inside, "HandleSaleDeepLink");
    phone.RegisterDeepLinkCommand("ratetheapp", inside, "HandleRateTheAppLink");
    // Reserved for the board of the day: nothing has this handler.
    phone.RegisterDeepLinkCommand("botd", inside, "HandleDailyChallengeLink");
    phone.RegisterDeepLinkCommand("none", inside, "HandleNoneLink");
    phone.RegisterDeepLinkCommand("promo", {EXTERNAL_LINK_SCHEME}, "HandlePromoLink");
    if (trackLocalNotification) {
        phone.RegisterDeepLinkCommand("localNotification", inside, "HandleLocalNotification");
    }
    if (trackPushNotificaiton) {
        phone.RegisterDeepLinkCommand("remoteNotification", inside, "HandleRemoteNotification");
    }
    phone.RegisterDeepLinkObject(Owner().Name());
}

std::optional<DeepLinkController::Granted> DeepLinkController::HandleGrantLink(const std::string& text)
{
    const Json parameters = DecodeTable(text);
    // Nothing is returned for text that does not hold a table, whereas a table that pays for
    // nothing gives an empty map.
    if (!parameters.is_object()) {
        return std::nullopt;
    }
    Granted granted;
    // The lambda fills a local variable by reference, so this relies on SaveTogether running it
    // before returning.
    Persistence::SaveTogether([&] { granted = GrantEach(parameters); });
    return granted;
}

void DeepLinkController::HandleSaleDeepLink(const std::string& text)
{
    const std::optional<std::string> sku = TextOf(DecodeTable(text), "sku");
    OfferDescription* offer = sku ? OfferDescription::FromOfferKey(*sku) : nullptr;
    // A missing or unknown sku ends here, before anything is reported or shown.
    if (!offer) {
        return;
    }
    // Sent before the connection check, so it counts attempts, including those that stop at a
    // connection problem.
    App::EventManager().SendEvent(Events::UIBehavior{
        .Source = SourceNames::Fennix,
        .Subtype = "Fennix Sale",
        .EventType = "Purchase " + offer->Key() + " / " + offer->CostString(),
    });
    if (const std::optional<DialogType> problem = StoreCell::FindConnectionProblem()) {
        StoreConfirmationDialog::Create(ConfirmationDialogPrefab, *problem);
        return;
    }
    // Any progress dialog from an earlier sale is sent away first, since the next line overwrites
    // the handle to it.
    LeaveInMotion(InProgressDialog);
    InProgressDialog = DialogManager::Instance()->ShowDialog(InProgressPrefab);
    const auto [accepted, rejected, deferred] = PurchaseAnswers();
    Profile().PurchaseOffer(offer, accepted, rejected, deferred);
}

PurchaseCallbacks DeepLinkController::PurchaseAnswers()
{
    // The store may answer long after the link was handled, so every callback is tied to this
    // object's lifetime.
    return {
        .accepted = Engine::WhileAlive(this, &DeepLinkController::OnOfferSuccessful),
        .rejected = Engine::WhileAlive(this, &DeepLinkController::OnOfferFailed),
        .deferred = Engine::WhileAlive(this, &DeepLinkController::OnOfferDeferred),
    };
}

void DeepLinkController::ShowOutcome(DialogType type, IOffer* offer, PurchaseCallbacks retryCallbacks)
{
    StoreConfirmationDialog::Create(ConfirmationDialogPrefab, type,
                                    Engine::WhileAlive(this, &DeepLinkController::OnDialogResultDelegate), offer,
                                    std::move(retryCallbacks));
}

void DeepLinkController::OnOfferSuccessful(IOffer* offer)
{
    // As in the store: the goods must not fly out from under a busy wheel.
    LeaveInMotion(InProgressDialog);
    ShowOutcome(DialogType::Success, offer);
}

void DeepLinkController::OnOfferFailed(IOffer* offer, int code)
{
    // The progress dialog stays up here, because the player may choose to retry. A new set of
    // callbacks goes along so that a retry reports to these same handlers.
    ShowOutcome(StoreConfirmationDialog::TypeForErrorCode(code), offer, PurchaseAnswers());
}

void DeepLinkController::OnOfferDeferred(IOffer* /*offer*/)
{
    // No offer or retry callbacks are passed, as there is nothing to try again. The progress
    // dialog leaves when this dialog gives its result.
    ShowOutcome(DialogType::PurchaseDeferred, nullptr);
}

void DeepLinkController::OnDialogResultDelegate(StoreConfirmationDialog::Result result)
{
    // A retry is still in progress and keeps its dialog; any other result ends the sale.
    if (result != StoreConfirmationDialog::Result::Retry) {
        LeaveInMotion(InProgressDialog);
    }
}

void DeepLinkController::HandlePromoLink(const std::string& text)
{
    Json parameters = DecodeTable(text);
    if (!parameters.is_object()) {
        Engine::Log::Error("Got 'promo' deeplink with no params!");
        return;
    }
    const std::optional<std::string> promotion = Parameter(parameters, "promo");
    if (!promotion) {
        Engine::Log::Error("Got 'promo' deeplink without 'promo' param!");
        return;
    }
    // Done before the event is sent, so its listeners find the partner already recorded.
    ProcessAffiliations(*promotion);
    // The event carries the promotion separately, and the table keeps just the remaining
    // parameters. The name was copied out above, so erasing it here does not affect it.
    parameters.erase("promo");
    App::EventManager().SendEvent(Events::PromoDeepLink{*promotion, std::move(parameters)});
}

void DeepLinkController::ProcessAffiliations(const std::string& promotion) const
{
    for (const DeeplinkPartnerData& partner : deeplinkablePartners) {
        // Case is ignored, and the loop goes on after a match, so several partners can share one
        // promotion.
        if (!Engine::Text::EqualsIgnoreCase(partner.promoDeepLinkIdentifier, promotion)) {
            continue;
        }
        if (PartnerAffiliations* affiliations = PartnerAffiliations::Instance()) {
            affiliations->AddOrUpdatePartner(partner.partnerIdentifier, true);
        } else {
            Engine::Log::Error("Got promo deep link ({}) but PartnerAffiliations was null!", promotion);
        }
    }
}

void DeepLinkController::HandleRateTheAppLink(const std::string& text)
{
    if (const std::optional<std::string> url = Parameter(DecodeTable(text), "url")) {
        // Following the link is what counts as rating, whatever the player does next. Without a
        // url nothing is recorded or opened. As an example of the unescaping below, "a%20b+c"
        // becomes "a b+c".
        WendermoorObject::Instance().RecordRatedTheGame();
        // Only per-cent escapes are undone: a plus is part of the address.
        OpenLink(Engine::Text::UrlUnescape(Engine::Text::Replace(*url, "+", "%2b")));
    }
}

void DeepLinkController::HandleFacebookLink(const std::string& /*parameters*/)
{
    const ISocial& facebook = SocialFactory::Facebook();
    // Login starts only for a player who is not yet signed in, may use social features, and is
    // allowed an attempt at present.
    if (!facebook.IsAuthenticated() && facebook.IsCompliantForSocialFeatures() &&
        SocialFactory::CanAttemptSocialNetworkLogin()) {
        StartRoutine(WaitOneFrameThenLoginCoroutine());
    }
}

Engine::Routine DeepLinkController::WaitOneFrameThenLoginCoroutine()
{
    // The login begins a frame later, when the link's handler has already returned.
    co_await Engine::NextFrame();
    SocialFactory::Facebook().Login();
}

void DeepLinkController::HandleLocalNotification(const std::string& parameters)
{
    AnnounceNotification<Events::LocalNotificationAccepted>(parameters);
}

void DeepLinkController::HandleRemoteNotification(const std::string& parameters)
{
    AnnounceNotification<Events::PushNotification>(parameters);
}

void DeepLinkController::HandleBrewlabDeepLink(const std::string& text)
{
    const Json parameters = DecodeTable(text);
    Events::CraftingDeeplink link;
    // A recipe takes precedence, and the boost is read only when there is no recipe parameter.
    // With neither, the event is still sent, with both descriptions left as they were.
    if (const auto recipe = Parameter(parameters, "recipe")) {
        link.recipeDescription = Recipes::FromKey(*recipe);
    } else if (const auto boost = Parameter(parameters, "boost")) {
        link.boostDescription = Boosts::FromKey(*boost);
    }
    App::EventManager().SendEvent(link);
}

} // namespace Tessarine
