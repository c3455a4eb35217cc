/*
 * Turns a catalog item's additional info into a dictionary, fetched and parsed anew on each call.
 */
#include "sdk/store/CorvelBridge_MTXCatalogItem.h"

#include "engine/core/Json.h"

namespace Tessarine {

Engine::Json CorvelBridge_MTXCatalogItem::GetAdditionalInfoDictionary() const
{
    return MarshalUtility::ParseDictionary(GetAdditionalInfo());
}

} // namespace Tessarine
