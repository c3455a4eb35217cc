/*
 * Supplies the player's id and the device's GUID it falls back on. The GUID sits in one static
 * string shared by all ID objects and is fetched from the platform when that string is empty.
 * StringValue copies it into a record that has no id yet, and goes through SetID so that the
 * record is marked dirty.
 */
#include "profile/save/ID.h"

#include "shell/platform/StaticOrreryPlatform.h"

namespace Tessarine::Persistence {

namespace {

std::string& CachedGUID()
{
    static std::string generatedGUID;
    return generatedGUID;
}

} // namespace

void ID::Describe(Engine::Fields<ID>& fields)
{
    fields.Add("timesIDChanged", &ID::timesIDChanged);
    fields.Property("StringValue", &ID::playerID, [](ID& id, std::string value) { id.playerID = std::move(value); });
    // Reading this member fills the shared cache, so a stored GUID is used in place of the
    // platform's.
    fields.Property("GeneratedID", &ID::GeneratedID, [](ID&, std::string value) { CachedGUID() = std::move(value); });
    fields.Property("IsSocial", &ID::IsSocial);
}

std::string ID::GetGeneratedGUID()
{
    if (CachedGUID().empty()) {
        CachedGUID() = OrreryPlatform::StaticOrreryPlatform::Get().GetGeneratedGUID();
    }
    return CachedGUID();
}

void ID::ForgetGeneratedGUID()
{
    CachedGUID().clear();
}

std::string ID::GetLocalUID()
{
    return OrreryPlatform::StaticOrreryPlatform::Get().GetLocalUID();
}

std::string ID::StringValue()
{
    if (playerID.empty()) {
        SetID(GetGeneratedGUID());
    }
    return playerID;
}

void ID::SetID(const std::string& id)
{
    playerID = id;
    OnDataChanged();
}

} // namespace Tessarine::Persistence
