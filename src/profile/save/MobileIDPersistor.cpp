/*
 * Answers the player's id from the saved ID record if its file can be read, and otherwise from a
 * GUID in the platform's registry.
 */
#include "profile/save/MobileIDPersistor.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "engine/crypto/Crypto.h"
#include "engine/io/Files.h"
#include "profile/save/ID.h"
#include "profile/save/LocalPersistor.h"

namespace Tessarine {

namespace {
constexpr const char* GUID_REGISTRY_KEY = "deviceGUID";
}

std::string MobileIDPersistor::GetLocalUID()
{
    const auto saved = Persistence::LocalPersistor(Engine::Files::DataDirectory()).Load(Persistence::ID::Type()).record;
    return saved ? static_cast<Persistence::ID&>(*saved).StringValue() : GetGeneratedGUID();
}

std::string MobileIDPersistor::GetGeneratedGUID()
{
    std::string guid = App::PlugIns().GetValueFromRegistry(GUID_REGISTRY_KEY, "", false);
    // A new GUID is stored before it is returned, so that later calls find the same one instead of
    // making another.
    if (guid.empty()) {
        guid = Engine::Crypto::NewGuid();
        App::PlugIns().SaveValueToRegistry(GUID_REGISTRY_KEY, guid, false);
    }
    return guid;
}

} // namespace Tessarine
