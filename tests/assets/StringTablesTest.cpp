// Keeps the translations in step with the English tables.

#include <map>
#include <regex>
#include <set>

#include <nlohmann/json.hpp>

#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "support/GameTest.h"

namespace Tessarine {
namespace {

using StringTables = Testing::GameTest;
using Table = std::map<std::string, std::string>;

constexpr const char* LOCALES[] = {"en-US", "fr-FR", "it-IT", "de-DE", "es-ES", "pt-BR"};

/// One language's tables, by the folder that holds them. A live event's are in its bundle.
std::map<std::string, Table> TablesOf(const std::string& locale)
{
    std::map<std::string, Table> tables;
    for (const std::string& path : Engine::Files::ListRecursive(Engine::Files::ProgramDirectory() + "/../assets")) {
        if (path.ends_with("strings/" + locale + ".json")) {
            tables[Engine::Files::DirectoryOf(path)] =
                Engine::ParseJson(Engine::Files::Read(path).value()).get<Table>();
        }
    }
    return tables;
}

/// The tokens in braces and the rich-text tags, whose order is up to each language.
std::multiset<std::string> TokensOf(const std::string& text)
{
    static const std::regex token(R"(\{[^}]*\}|<[^>]*>)");
    return {std::sregex_token_iterator(text.begin(), text.end(), token), {}};
}

void ExpectSameIdsAndTokens(const Table& english, const Table& translated)
{
    for (const auto& [id, text] : english) {
        EXPECT_TRUE(translated.contains(id)) << id << " is not translated";
    }
    for (const auto& [id, text] : translated) {
        const auto original = english.find(id);
        if (original == english.end()) {
            ADD_FAILURE() << id << " has no English text";
            continue;
        }
        EXPECT_EQ(TokensOf(text), TokensOf(original->second)) << id;
        EXPECT_EQ(text.empty(), original->second.empty()) << id;
    }
}

TEST_F(StringTables, EveryLanguageHasTheSameIdsAndTokens)
{
    BootToTitle();
    const auto english = TablesOf("en-US");
    ASSERT_FALSE(english.empty());
    for (const char* locale : LOCALES) {
        auto translated = TablesOf(locale);
        EXPECT_EQ(translated.size(), english.size()) << locale << " has tables in other folders";
        for (const auto& [folder, table] : english) {
            SCOPED_TRACE(folder + "/" + locale + ".json");
            ExpectSameIdsAndTokens(table, translated[folder]);
        }
    }
}

} // namespace
} // namespace Tessarine
