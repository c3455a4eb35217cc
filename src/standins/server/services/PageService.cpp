#include "standins/server/services/PageService.h"

#include <fmt/format.h>

namespace StandIns {
namespace {

Handler Page(std::string_view title, std::string_view text)
{
    const std::string html = fmt::format("<!doctype html><meta charset='utf-8'><title>{0}</title>"
                                         "<body style='font:20px/1.5 Quicksand,sans-serif;max-width:34em;margin:4em "
                                         "auto;background:#fff8e6;color:#6b3f4f'>"
                                         "<h1 style='color:#7a2c96'>Tessarine Vales: {0}</h1><p>{1}</p>",
                                         title, text);
    return [html](const Request&) { return Response{.body = html, .contentType = "text/html"}; };
}

} // namespace

void PageService::AddRoutes(Routes& routes)
{
    routes.Get("/legal/privacy/*",
               Page("Privacy", "The game keeps your progress, the age you stated and its usage records "
                               "in its data folder, and sends them only to the server that shows this page."));
    routes.Get("/legal/terms/*",
               Page("User agreement", "The store and the login are local stand-ins. No real money moves, "
                                      "and coins and boosts have no value outside the game."));
    routes.Get("/legal/impressum/*", Page("Impressum", "Diese Seite kommt vom lokalen Ersatzserver des Spiels."));
    routes.Get("/partners/*",
               Page("Our partners", "Vireo, Quartzel, Brightmug and Tidewell trade only in the vales. Their ads come "
                                    "from the game's own server, and sell nothing."));
    routes.Get("/help/*",
               Page("Help", "Drag a gem onto its neighbour to line up three or more of one colour. Longer lines "
                            "and corners make special gems. Reach the level's goals before your moves run out."));
}

} // namespace StandIns
