#pragma once

#include "standins/server/Database.h"
#include "standins/server/Service.h"
#include "standins/server/services/ads/PosterPainter.h"

#include <atomic>

namespace StandIns {

/// The ad and offer server. It chooses among the ads of "ads.json", serves their pictures, and notes views and clicks.
///
/// That file, and a picture in "pictures/", is read at every request from the folder "ads" of the server's data,
/// or else comes from assets/services/server/ads. docs/ads.md has the format.
class AdService : public Service {
public:
    explicit AdService(const std::string& dataDirectory);

    void AddRoutes(Routes& routes) override;

    /// Puts a file in the folder.
    void Publish(const std::string& name, std::string_view contents) const;

    /// Spends a token that was given to this player with a reward ad, and tells its rewards. Null for any other.
    Engine::Json Redeem(const std::string& player, const std::string& token);

    /// While false, every placement is empty.
    std::atomic<bool> hasAds = true;

private:
    /// One request of a placement.
    struct Visit;

    Engine::Json Catalogue() const;
    Response Choose(const Request& request);
    bool IsDue(const Engine::Json& ad, const Visit& visit);
    Engine::Json Offer(const Engine::Json& ad, const Visit& visit);
    std::string TokenFor(const std::string& player, const std::string& adId, const Engine::Json& reward);
    /// The ad was offered to the player, who has not claimed its reward.
    bool IsRewardWaiting(const std::string& player, const std::string& adId);
    /// Nothing for never.
    std::optional<double> MinutesSince(std::string_view whichViews, const Database::Values& values);
    Response Track(const Request& request);
    Response Picture(const Request& request);

    std::string publishedDirectory;
    Database database;
    PosterPainter painter;
};

} // namespace StandIns
