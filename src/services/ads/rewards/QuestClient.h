#pragma once

#include "app/debug/OrreryLog.h"
#include "app/net/OrreryHttp.h"
#include "services/ads/client/GameVariables.h"
#include "services/config/YARMClient.h"

#include <deque>

namespace Tessarine {

/// A task that the quest service sets, with the token that pays for it.
struct Quest {
    static Quest fromJson(const Engine::Json& questDefinition);

    std::optional<std::string> Id;
    std::optional<Engine::OrderedMap<std::string, std::string>> Rewards;
    std::optional<std::string> ClaimToken;
};

/// The client of the quest service. The game has no quests at present, and makes none.
class QuestClient {
public:
    static constexpr int MAX_RESULTS = 3;

    using GameVariables = Kestro::FennixClient::GameVariables;
    using QuestResponseCallback = std::function<void(const std::deque<Quest>&)>;

    /// The service's address is that of the configuration which an earlier run has cached, or else the setting's.
    QuestClient(std::string product, std::string platform, std::string language, Kestro::Utilities::IHttp& httpClient);

    /// A failure is logged, and the callback is not called.
    void GetQuests(const std::string& playerUrn, const GameVariables& parameters, QuestResponseCallback callback) const;

    Engine::Json GetFormattedRequest(const GameVariables& gameVariables) const;
    std::string GetQuestUrl(const std::string& playerUrn) const;

private:
    Kestro::Utilities::IHttp& mHttp;
    std::string gameName;
    std::string platform;
    std::string locale;
    std::string questType = "quests";
    OrreryLog log;
    YARMClient yarm;
    std::string questServiceEndpoint;
};

} // namespace Tessarine
