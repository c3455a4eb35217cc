#include "standins/social/SampleAccounts.h"

#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "engine/render/art/Bitmap.h"
#include "engine/render/art/Picture.h"
#include "engine/render/art/SvgSprites.h"
#include "engine/time/Clock.h"

namespace StandIns {
namespace {

using Engine::Json;
namespace Files = Engine::Files;

constexpr int PORTRAIT_PIXELS = 256;
constexpr const char* PORTRAITS_FILE = "Portraits.sprites.svg";

std::optional<std::string> ReadAsset(const std::string& name)
{
    return Files::Read(Files::Combine(Files::DirectoryOf(Files::ProgramDirectory()), "assets/social/server/" + name));
}

/// The intro is won by everyone; "scores" and the digits of "stars" go on from level 1.
Json LevelProgressOf(const Json& player)
{
    const Json& scores = player.at("scores");
    const auto stars = player.at("stars").get<std::string>();
    Json results = Json::object();
    for (std::size_t index = 0; index < scores.size(); ++index) {
        results[fmt::format("Level_{:03}", index + 1)] = {{"HighScore", scores[index]},
                                                          {"StarsEarned", stars.at(index) - '0'}};
    }
    return {{"HighestLevelCompleted", scores.size()}, {"ScoreData", results}};
}

Json SocialDataOf(const Json& player)
{
    return {{"usedBoost", {{player.at("boost").get<std::string>(), 1}}},
            {"DaysSinceInstall", player.at("days")},
            {"SentGiftsCurrentMonth", {{"Life", player.at("gifts")}}},
            {"CurrentMonth", Engine::Clock::UtcNow().Month()},
            {"CharmTag", player.at("tag")}};
}

} // namespace

const Json& SampleAccounts::All()
{
    static const Json accounts = Engine::ParseJson(ReadAsset("SampleAccounts.json").value_or("[]"));
    return accounts;
}

Json SampleAccounts::Find(const std::string& id)
{
    for (const Json& account : All()) {
        if (account.at("id") == id) {
            return account;
        }
    }
    return {{"id", id}, {"first_name", "Guest"}};
}

std::optional<Json> SampleAccounts::CloudDocumentOf(const std::string& id)
{
    const Json account = Find(id);
    if (!account.contains("player")) {
        return std::nullopt;
    }
    const Json blobs{{"LevelProgressData", Engine::ToText(LevelProgressOf(account["player"]))},
                     {"SocialData", Engine::ToText(SocialDataOf(account["player"]))}};
    return Json{{"dataVersion", 1}, {"appVersion", "1.0.0"}, {"dataBlobs", blobs}};
}

std::optional<std::string> SampleAccounts::PortraitOf(const std::string& id)
{
    if (const auto drawn = portraits.find(id); drawn != portraits.end()) {
        return drawn->second;
    }
    const std::string name = Find(id).value("portrait", "");
    for (const Engine::SvgSprite& sprite : Engine::ReadSvgSprites(PORTRAITS_FILE, ReadAsset(PORTRAITS_FILE).value())) {
        if (sprite.name == name) {
            return portraits[id] = sprite.picture->Rasterise(PORTRAIT_PIXELS, PORTRAIT_PIXELS).EncodePng();
        }
    }
    return std::nullopt;
}

} // namespace StandIns
