/*
 * Turns the store's catalogue file into JSON for the web. Catalog lists the products with an
 * address for each, and Product answers for the one whose key ends the path. Both read the file
 * anew at each request and build their prices through WebProduct, so the two agree.
 */
#include "standins/server/services/WebCatalogService.h"

#include <fmt/format.h>

#include "engine/core/Json.h"
#include "engine/io/Files.h"

namespace StandIns {
namespace {

using Engine::Json;

std::string Listing(const std::string& currency, const std::string& amount)
{
    static const std::map<std::string, std::string> signs{{"USD", "$"}, {"EUR", "€"}, {"GBP", "£"}, {"BRL", "R$"}};
    return signs.contains(currency) ? signs.at(currency) + amount : amount + " " + currency;
}

Json ItemsOnSale()
{
    // Without the file the shop is empty: Catalog lists nothing, and Product answers that nothing
    // was found.
    const std::string path = Engine::Files::ProgramDirectory() + "/../assets/store/StoreCatalog.json";
    return Engine::ParseJson(Engine::Files::Read(path).value_or("[]"));
}

Json WebProduct(const Json& item, const std::string& folderUrl)
{
    // The key is appended to the folder as it is, so `folderUrl` has to end with a slash. An item
    // needs an English title, or at() throws.
    const std::string key = item.at("offer");
    Json product{{"key", key}, {"title", item.at("title").at("en")}, {"canonical_url", folderUrl + key}};
    for (const auto& price : item.at("prices").items()) {
        // Two decimals in every currency, so 5 becomes "5.00". The listing is made from this same
        // text.
        const std::string amount = fmt::format("{:.2f}", price.value().get<double>());
        product["listing"][price.key()] = Listing(price.key(), amount);
        product["price"][price.key()] = amount;
    }
    return product;
}

Response Catalog(const Request& get)
{
    const std::string host = get.headers.contains("host") ? get.headers.at("host") : "localhost";
    // The first capture, the part after "/store/", is carried over into the addresses of the
    // products.
    const std::string folderUrl = fmt::format("http://{}/store/{}/og/mtx/", host, get.captures[0]);
    Json products = Json::array();
    for (const Json& item : ItemsOnSale()) {
        products.push_back(WebProduct(item, folderUrl));
    }
    return Response::Json({{"version", 1}, {"payload", products}});
}

/// What the social network shows of a product before it is paid: its title in the language asked for, and its price.
Response Product(const Request& get)
{
    for (const Json& item : ItemsOnSale()) {
        if (item.at("offer") == get.captures[1]) {
            const Json& titles = item.at("title");
            // A language without a title falls back to English. The folder can stay empty here,
            // because only the listing is taken from the product.
            return Response::Json({{"title", titles.value(get.Query("language"), titles.at("en"))},
                                   {"listing", WebProduct(item, "")["listing"]}});
        }
    }
    return Response::Error(Response::NOT_FOUND);
}

} // namespace

void WebCatalogService::AddRoutes(Routes& routes)
{
    routes.Get("/store/*/og/mtx/*", Product);
    routes.Get("/store/*/og/mtx/catalog.json", Catalog);
}

} // namespace StandIns
