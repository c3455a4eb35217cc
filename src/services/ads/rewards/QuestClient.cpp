/*
 * Asks the quest service for a player's quests and turns the answer into Quest records. The
 * constructor settles the service's endpoint, which GetQuests then posts the game's variables to.
 * The callback comes only for an answer with status OK; any other status is logged instead.
 */
#include "services/ads/rewards/QuestClient.h"

#include "app/net/JsonMembers.h"
#include "engine/core/Json.h"
#include "engine/io/Settings.h"
#include "engine/net/Http.h"
#include "services/ads/rewards/PathSegment.h"

namespace Tessarine {

using Engine::Json;

namespace {

std::deque<Quest> QuestsIn(const Json& answer)
{
    std::deque<Quest> quests;
    for (const Json& definition : ListOf(answer, "quests")) {
        // An entry that is not an object is skipped, so it does not cost the player the others.
        if (definition.is_object()) {
            quests.push_back(Quest::fromJson(definition));
        }
    }
    return quests;
}

} // namespace

Quest Quest::fromJson(const Json& questDefinition)
{
    Quest quest{.Id = TextOf(questDefinition, "id"), .ClaimToken = TextOf(questDefinition, "claimToken")};
    if (const Json& rewards = MemberOf(questDefinition, "rewards"); rewards.is_object()) {
        // Created before the loop, so an empty rewards object gives an empty map, while a missing
        // one leaves Rewards unset.
        quest.Rewards.emplace();
        for (const auto& [key, value] : rewards.items()) {
            quest.Rewards->emplace(key, TextFormOf(value));
        }
    }
    return quest;
}

// Members are initialized in the order of their declaration, so platform must be declared before
// yarm, whose file name is built from it. A platform of "android" gives
// "fennix-client-orrery-android.json".
QuestClient::QuestClient(std::string product, std::string platformName, std::string language,
                         Kestro::Utilities::IHttp& httpClient)
    : mHttp(httpClient), gameName(std::move(product)), platform(std::move(platformName)), locale(std::move(language)),
      yarm("fennix-client-orrery-" + platform + ".json", httpClient, log)
{
    // Comes before the endpoint is read from it; the questService setting is the fallback.
    yarm.Update();
    questServiceEndpoint = yarm.GetStringProperty("quest_service", Engine::Settings::Get("questService"));
}

void QuestClient::GetQuests(const std::string& playerUrn, const GameVariables& parameters,
                            QuestResponseCallback callback) const
{
    // Holds the callback but not this client, so the answer does not depend on the client's life.
    const auto onAnswer = [callback = std::move(callback)](int status, const std::string& body) {
        if (status == Engine::Http::STATUS_OK) {
            callback(QuestsIn(DecodeTable(body)));
        } else {
            Engine::Log::Error("{}: Failed getting quests: {}", status, body);
        }
    };
    mHttp.Post(GetQuestUrl(playerUrn), Engine::ToText(GetFormattedRequest(parameters)), onAnswer,
               {{"Content-Type", "application/json"}});
}

Json QuestClient::GetFormattedRequest(const GameVariables& gameVariables) const
{
    // Starts as an object, so that a call without variables sends {} and not null.
    Json state = Json::object();
    for (const auto& [name, value] : gameVariables) {
        // A variable without a value is sent as null, not left out.
        state[name] = value ? Json(*value) : Json();
    }
    return {{"maxResults", MAX_RESULTS}, {"gameName", gameName}, {"platform", platform},
            {"questType", questType},    {"locale", locale},     {"state", std::move(state)}};
}

std::string QuestClient::GetQuestUrl(const std::string& playerUrn) const
{
    // The endpoint has to end in a slash, as none is added here.
    return questServiceEndpoint + "player/" + PathSegment(playerUrn) + "/quests";
}

} // namespace Tessarine
