/*
 * Redeems the token of a reward ad and pays what it is worth into the inventory. RedeemClaimToken
 * posts the token to the claim service; PayOut checks and decodes the answer and adds the rewards
 * one by one, and Announce sends the result as an event. Callers therefore learn the outcome from
 * the event, not from a return value.
 */
#include "services/ads/rewards/GameService.h"

#include "app/App.h"
#include "app/debug/Logger.h"
#include "app/events/EventManager.h"
#include "app/net/JsonMembers.h"
#include "content/maps/Currencies.h"
#include "content/maps/InventoryItems.h"
#include "engine/core/Json.h"
#include "engine/io/Settings.h"
#include "engine/net/Http.h"
#include "level/boosts/Boosts.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/SaveTogether.h"
#include "services/ads/rewards/PathSegment.h"

namespace Tessarine {

using ClaimResult = Events::GameClaimService::ClaimResult;
using Engine::Json;

namespace {

/// The service encodes the rewards as text twice over. Null when it has not.
Json DecodeRewards(const std::string& body)
{
    // For rewards of {"gold": 5}, the item's text is itself a quoted JSON string. The first parse
    // takes off the quotes and escapes, and DecodeTable then reads the object. An item that holds
    // the object directly is not a string here and gives null.
    const std::optional<Json> inner = Engine::TryParseJson(TextOf(DecodeTable(body), "item").value_or(""));
    return inner && inner->is_string() ? DecodeTable(inner->get<std::string>()) : Json();
}

ClaimResult PayOut(int status, const std::string& body)
{
    if (status != Engine::Http::STATUS_OK) {
        return ClaimResult::Failed;
    }
    const Json rewards = DecodeRewards(body);
    if (!rewards.is_object()) {
        return ClaimResult::MalformedData;
    }
    // The token is spent, so one reward that does not fit must not cost the others.
    bool wereAllAdded = true;
    Persistence::SaveTogether([&] {
        for (const auto& [key, amount] : rewards.items()) {
            // Unlike &&, this operator calls the right side even after a failure. With one unknown
            // key among three, the other two are still paid and the result is InventoryError.
            wereAllAdded &= GameService::AddRewardToInventory(key, WholeNumberOf(amount));
        }
    });
    // An empty set of rewards counts as a success, since nothing in it failed.
    return wereAllAdded ? ClaimResult::Success : ClaimResult::InventoryError;
}

void Announce(ClaimResult result)
{
    App::EventManager().SendEvent(Events::GameClaimService{result});
}

} // namespace

InventoryItem* FindRewardItem(std::string_view key)
{
    if (InventoryItem* item = InventoryItems::FromKey(key)) {
        return item;
    }
    InventoryItem* currency = Currencies::FromKey(key);
    // A currency without a VirtualItem is passed over, and the key is tried as a boost instead.
    return currency && currency->VirtualItem ? currency : Boosts::FromKey(key);
}

GameService::GameService(Kestro::Utilities::IHttp& http) : http(http), endpoint(Engine::Settings::Get("claimService"))
{
    Logger::SetFormat("GameClaimService", Logger::FormatStyle::Green);
}

void GameService::RedeemClaimToken(const std::string& userId, const std::string& claimToken) const
{
    // An empty token is announced as failed without a request.
    if (claimToken.empty()) {
        Announce(ClaimResult::Failed);
        return;
    }
    const std::string url =
        fmt::format("{}/{}/users/{}/tokens/{}", endpoint, product, PathSegment(userId), PathSegment(claimToken));
    // Captures nothing of this object, so the answer can be handled after it is gone.
    const auto onAnswer = [](int status, const std::string& body) { Announce(PayOut(status, body)); };
    http.Post(url, " ", onAnswer, {{"Content-Type", "application/json"}});
}

bool GameService::AddRewardToInventory(const std::string& key, int amount)
{
    const InventoryItem* item = FindRewardItem(key);
    // The item is tested before it is used, and an amount of zero or less never reaches the
    // inventory, so a reward cannot take anything away.
    return item && amount > 0 && Inventory().AddInventory(item, amount) > 0;
}

} // namespace Tessarine
