#pragma once

#include "app/net/OrreryHttp.h"

namespace Tessarine {

class InventoryItem;

namespace Events {

/// How the redemption of a claim token has ended.
struct GameClaimService {
    enum class ClaimResult { Success, Failed, MalformedData, InventoryError };

    ClaimResult Status = ClaimResult::Success;
};

} // namespace Events

/// The item, currency or boost that a server means by a key; null for none.
InventoryItem* FindRewardItem(std::string_view key);

/// The client of the claim service, which turns the token of a reward ad into items.
class GameService {
public:
    static constexpr const char* product = "sandbox";

    explicit GameService(Kestro::Utilities::IHttp& http);

    /// Ends in a `GameClaimService` event, whether or not this object still lives then.
    void RedeemClaimToken(const std::string& userId, const std::string& claimToken) const;

    /// False when nothing was added.
    static bool AddRewardToInventory(const std::string& key, int amount);

private:
    Kestro::Utilities::IHttp& http;
    std::string endpoint;
};

} // namespace Tessarine
