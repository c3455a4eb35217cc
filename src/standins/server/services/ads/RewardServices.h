#pragma once

#include "standins/server/Service.h"

namespace StandIns {

class AdService;

/// Pays the rewards of a token that the ad server has given out, once.
class ClaimService : public Service {
public:
    explicit ClaimService(AdService& ads) : ads(ads) {}

    void AddRoutes(Routes& routes) override;

private:
    Response Claim(const std::string& player, const std::string& token);

    AdService& ads;
};

/// Sets every player the same sample quests, as many as are asked for.
class QuestService : public Service {
public:
    void AddRoutes(Routes& routes) override;
};

} // namespace StandIns
