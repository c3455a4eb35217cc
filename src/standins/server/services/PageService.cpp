/*
 * Builds small HTML pages from translated strings. Each route is bound to the ids of a title and
 * its texts when it is registered; the handler that Page returns then takes the language from the
 * address, reads the strings file and joins the texts. The file is read at every request, so a
 * changed string shows without a restart.
 */
#include "standins/server/services/PageService.h"

#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "engine/util/Text.h"
#include "standins/server/Strings.h"

#include <fmt/format.h>

namespace StandIns {

namespace Files = Engine::Files;
using Engine::Json;

namespace {

/// Every address names its language in a part of two small letters, such as "/legal/terms/BR/pt/". The help centre's
/// names Brazil instead of its language.
std::string LanguageOf(const std::string& path)
{
    // The first fitting part wins. In "/legal/terms/BR/pt/" the part "BR" is passed over for its
    // capitals, and "pt" is taken; an address with no such part gets English.
    for (const std::string& part : Engine::Text::Split(path, '/')) {
        if (part.size() == 2 && part == Engine::Text::ToLower(part)) {
            return part == "br" ? "pt" : part;
        }
    }
    return "en";
}

/// A heading and one text after another, by their ids.
Handler Page(std::string title, std::vector<std::string> texts)
{
    // The title and the ids are captured by copy, because the handler is called long after Page
    // has returned.
    return [title, texts](const Request& request) {
        const std::string directory =
            Files::Combine(Files::DirectoryOf(Files::ProgramDirectory()), "assets/services/server/pages");
        const std::string file = StringsFileFor(directory, LanguageOf(request.path));
        // Without a file the strings are an empty object, and the page shows the bare ids instead
        // of failing.
        const Json strings = Engine::ParseJson(Files::Read(file).value_or("{}"));
        std::string body;
        for (const std::string& id : texts) {
            // The texts go into the page as they are, so a string has to be valid HTML. A missing
            // one shows its id.
            body += strings.value(id, id);
        }
        // The page's language is the name of the strings file that was chosen, which can differ
        // from the language in the address. The title is used twice, as {1}.
        std::string html = fmt::format("<!doctype html><html lang='{0}'><meta charset='utf-8'><title>{1}</title>"
                                       "<body style='font:20px/1.5 Quicksand,sans-serif;max-width:34em;margin:4em "
                                       "auto;background:#fff8e6;color:#6b3f4f'>"
                                       "<h1 style='color:#7a2c96'>{1}</h1>{2}",
                                       Files::Stem(file), strings.value(title, title), body);
        return Response{.body = std::move(html), .contentType = "text/html"};
    };
}

} // namespace

void PageService::AddRoutes(Routes& routes)
{
    routes.Get("/legal/privacy/*", Page("PrivacyPageTitle", {"PrivacyPageText"}));
    routes.Get("/legal/terms/*", Page("TermsPageTitle", {"TermsPageText"}));
    routes.Get("/legal/impressum/*", Page("ImpressumPageTitle", {"ImpressumPageText"}));
    routes.Get("/partners/*", Page("PartnersPageTitle", {"PartnersPageText"}));
    routes.Get("/help/*", Page("HelpPageTitle", {"HelpPagePlay", "HelpPageGems", "HelpPageBoosts", "HelpPageLives",
                                                 "HelpPageConstellations", "HelpPageCharms", "HelpPageCrafting",
                                                 "HelpPageDaily", "HelpPageFriends", "HelpPageProgress"}));
}

} // namespace StandIns
