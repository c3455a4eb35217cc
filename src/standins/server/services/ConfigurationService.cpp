/*
 * Serves configuration files over GET, from the published folder or else from the shipped
 * defaults. The routes turn the path into one or two candidate names, and Serve returns the first
 * that it finds; only the tunables then have their placeholders filled in. Publish writes into the
 * folder that Serve tries first.
 */
#include "standins/server/services/ConfigurationService.h"

#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/time/Clock.h"
#include "engine/util/Text.h"

namespace StandIns {

namespace Files = Engine::Files;

namespace {

/// Names the promotions of the setting, and gives them an end that moves on with the calendar.
std::string FillInPromotions(const std::string& tunables)
{
    // The day in the pattern is a fixed "01", so on 15 March this becomes 1 May. The end is thus
    // at least four weeks away.
    const Engine::DateTime later = Engine::Clock::UtcNow().AddMonths(2);
    // The promotions go in first, because the setting may itself contain {monthAfterNext}, which
    // the next step then fills in.
    const std::string named =
        Engine::Text::Replace(tunables, "{promotions}", Engine::Settings::Get("server.promotions"));
    return Engine::Text::Replace(named, "{monthAfterNext}", later.ToString("yyyy-MM-01"));
}

} // namespace

ConfigurationService::ConfigurationService(const std::string& dataDirectory)
    : publishedDirectory(Files::Combine(dataDirectory, "configuration"))
{
}

void ConfigurationService::AddRoutes(Routes& routes)
{
    routes.Get("/sst/sst-v2-*", [this](const Request& get) {
        Response response = Serve({Files::FileName(get.path), "tunables.json"});
        response.body = FillInPromotions(response.body);
        return response;
    });
    routes.Get("/sst/yarm-*", [this](const Request& get) {
        return Serve({Files::FileName(get.path), "throttles.json"});
    });
    routes.Get("/sst/test/*", [this](const Request& get) { return Serve({"test/" + get.captures[0]}); });
    routes.Get("/v2/*.json", [this](const Request& get) { return Serve({get.captures[0] + ".json"}); });
}

void ConfigurationService::Publish(const std::string& name, std::string_view contents) const
{
    Files::Write(Files::Combine(publishedDirectory, name), contents);
}

Response ConfigurationService::Serve(std::initializer_list<std::string> names) const
{
    const std::string defaults =
        Files::Combine(Files::DirectoryOf(Files::ProgramDirectory()), "assets/services/server");
    Response response;
    // The folder counts for more than the name: a published "tunables.json" wins over a default
    // file with the exact name.
    for (const std::string& directory : {publishedDirectory, defaults}) {
        for (const std::string& file : names) {
            response = Response::File(directory, file);
            if (response.status == Response::OK) {
                return response;
            }
        }
    }
    // If no file was found, this is the failure of the last attempt.
    return response;
}

} // namespace StandIns
