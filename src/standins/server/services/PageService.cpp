#include "standins/server/services/PageService.h"

#include <fmt/format.h>

namespace StandIns {
namespace {

constexpr std::string_view HELP = R"(
Drag a gem onto its neighbour to line up three or more of one colour, and reach the goals at the top before your moves
run out. Hold a goal to light up what it asks for. Hold a strange gem or obstacle to have it explained.
<h2>Special gems</h2><ul>
<li>Four in a row make a <b>Flame Gem</b>, which blasts its neighbours.
<li>An L or a T makes a <b>Star Gem</b>, which clears its row and column.
<li>Five in a row make a <b>Hypercube</b>, which takes every gem of the colour that you swap it with.
<li>Swap two special gems with each other for something bigger.</ul>
<h2>Boosts</h2><p>They sit on the wheel below the board, and never cost a move. Drag the wheel to see more, and hold a
boost to read what it does. You may call one super boost in each level.
<h2>Lives and coins</h2><p>A level that you lose or leave costs a life. Lives come back with time, or from friends.
Coins come from levels, constellations and eggs, and buy moves, lives and chests.
<h2>Constellations</h2><p>The stars that you win light up the night sky. Each ring brings a gift, and each of the first
six constellations a super boost.
<h2>Chests and charms</h2><p>A won level may leave a chest, which opens with time or with keys and holds a charm. Five
charms of a set earn you its sixth.
<h2>Crafting</h2><p>Corvus brews the Halo Gems that you collect into boosts, treats and keys. His workshop opens from
the map, and in the middle of a level.
<h2>Every day</h2><p>Pip lays an egg for a treat, Corvus sets a challenge, and Paloma asks a question. Five stamps from
either of those two make a prize.
<h2>Friends</h2><p>Connect to see your friends on the map, compare scores, and send each other lives and treats.
<h2>Your progress</h2><p>It is saved as you play, and backed up whenever there is a network.)";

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
    routes.Get("/help/*", Page("Help", HELP));
}

} // namespace StandIns
