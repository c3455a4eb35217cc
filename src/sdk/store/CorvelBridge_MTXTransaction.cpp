/*
 * Turns a transaction's additional info into a dictionary, fetched and parsed anew on each call.
 */
#include "sdk/store/CorvelBridge_MTXTransaction.h"

#include "engine/core/Json.h"

namespace Tessarine {

Engine::Json CorvelBridge_MTXTransaction::GetAdditionalInfoDictionary() const
{
    return MarshalUtility::ParseDictionary(GetAdditionalInfo());
}

} // namespace Tessarine
