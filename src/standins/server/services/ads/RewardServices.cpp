#include "standins/server/services/ads/RewardServices.h"

#include "engine/core/Json.h"
#include "standins/server/services/ads/AdService.h"

namespace StandIns {

using Engine::Json;

namespace {

struct SampleQuest {
    const char* id;
    const char* item;
    const char* amount;
};

constexpr SampleQuest SAMPLE_QUESTS[] = {
    {"win-three-levels", "Gold", "20"},
    {"make-a-star-gem", "Hammer", "1"},
    {"feed-the-chicken", "Key", "1"},
    {"finish-an-island", "Gold", "100"},
};

Response QuestsFor(const Request& request)
{
    const int wanted = request.BodyAsJson().at("maxResults");
    Json quests = Json::array();
    for (const auto& [id, item, amount] : SAMPLE_QUESTS) {
        if (std::ssize(quests) < wanted) {
            const std::string token = request.captures[0] + "-" + id;
            quests.push_back({{"id", id}, {"rewards", Json::object({{item, amount}})}, {"claimToken", token}});
        }
    }
    return Response::Json({{"quests", quests}});
}

} // namespace

void ClaimService::AddRoutes(Routes& routes)
{
    routes.Post("/claim/api/v1/products/sandbox/users/*/tokens/*",
                [this](const Request& request) { return Claim(request.captures[0], request.captures[1]); });
}

Response ClaimService::Claim(const std::string& player, const std::string& token)
{
    const Json rewards = ads.Redeem(player, token);
    if (rewards.is_null()) {
        return Response::Error(Response::NOT_FOUND, "No such token");
    }
    return Response::Json({{"item", Engine::ToText(Engine::ToText(rewards))}});
}

void QuestService::AddRoutes(Routes& routes)
{
    routes.Post("/quest/api/v1/player/*/quests", QuestsFor);
}

} // namespace StandIns
