/*
 * Checks that a page follows the country and language in its address, by comparing each page with
 * the English one from the same address. Help addresses carry only a language, so there the
 * country has to be derived from it.
 */
#include "standins/server/services/PageService.h"

#include "engine/util/Text.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

using namespace StandIns;

TEST(PageService, AnswersInTheLanguageOfTheAddress)
{
    Routes routes;
    PageService().AddRoutes(routes);
    const auto pageAt = [&](const std::string& path) { return routes.Answer({.method = "GET", .path = path}).body; };

    // {0} takes the country and {1} the language.
    const char* addresses[] = {"/legal/privacy/{0}/{1}/",   "/legal/terms/{0}/{1}/",
                               "/legal/impressum/{0}/{1}/", "/help/{1}/kestro/tessarine-lumens/5",
                               "/partners/{1}/vireo",       "/help/staging/{1}/kestro/tessarine-lumens/5"};
    const std::pair<const char*, const char*> languages[] = {
        {"DE", "de"}, {"FR", "fr"}, {"IT", "it"}, {"ES", "es"}, {"BR", "pt"}};
    for (const char* address : addresses) {
        const std::string english = pageAt(Engine::Text::Format(address, "US", "en"));
        EXPECT_THAT(english, testing::HasSubstr("lang='en-US'"));
        for (const auto& [country, language] : languages) {
            const std::string path = Engine::Text::Format(address, country, language);
            const std::string locale = fmt::format("{}-{}", language, country);
            const std::string page = pageAt(path);
            EXPECT_THAT(page, testing::HasSubstr("lang='" + locale + "'")) << path;
            // With its locale replaced, a page that only changed its lang attribute would equal
            // the English one. The text itself must differ.
            EXPECT_NE(Engine::Text::Replace(page, locale, "en-US"), english) << path;
        }
    }
    EXPECT_EQ(pageAt("/help/br/kestro"), pageAt("/help/pt/kestro")) << "what a phone in Brazil asks for";
    // A language without pages of its own gets the English ones.
    EXPECT_EQ(pageAt("/help/ja/kestro"), pageAt("/help/en/kestro"));
}
