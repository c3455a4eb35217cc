/*
 * Describes gifts and their network objects to the engine's field system, and answers what a send
 * needs to know about a gift. A request type picks one of four amounts through LimitFor(). The id
 * of a gift's object is found in two steps: the app's environment is turned into one of the
 * network's, then the linked object is searched for an entry that fits it. Nothing here changes a
 * gift; even Execute() only sends a message and leaves the answer to be read elsewhere.
 */
#include "social/gifts/GiftDescription.h"

#include "app/AppEnvironment.h"
#include "content/items/InventoryItem.h"
#include "engine/render/Sprite.h"
#include "social/SocialHelpers.h"

namespace Tessarine {
namespace {

// Types other than Gift and Ask get 0, which counts as no limit, so a CharmMessage is not held
// back by amounts.
int LimitFor(RequestType type, int forGifts, int forAsks)
{
    if (type == RequestType::Gift) {
        return forGifts;
    }
    return type == RequestType::Ask ? forAsks : 0;
}

} // namespace

void NamedSocialItem::Describe(Engine::Fields<NamedSocialItem>& fields)
{
    // May stay empty, as Key() then falls back to Name().
    fields.Add("_Key", &NamedSocialItem::key);
    fields.Add("SingularName", &NamedSocialItem::SingularName);
    fields.Add("PluralName", &NamedSocialItem::PluralName);
}

std::string NamedSocialItem::NameSingular() const
{
    // The id is built from Name(), not Key(): an asset named "Life" looks up "Life_Name_Singular"
    // whatever its key is.
    return Localized(GenerateSingularStringID());
}

std::string NamedSocialItem::NamePlural() const
{
    return Localized(GeneratePluralStringID());
}

void OpenGraphObjectInfo::Describe(Engine::Fields<OpenGraphObjectInfo>& fields)
{
    fields.Add("platforms", &OpenGraphObjectInfo::platforms);
    fields.Add("environment", &OpenGraphObjectInfo::environment);
    fields.Add("objectId", &OpenGraphObjectInfo::objectId);
}

void OpenGraphObjectDescription::Describe(Engine::Fields<OpenGraphObjectDescription>& fields)
{
    fields.Base<NamedSocialItem>();
    fields.Add("objectInfo", &OpenGraphObjectDescription::objectInfo);
}

std::optional<std::string> OpenGraphObjectDescription::GetObjectId(OpenGraphObjectEnvironment environment,
                                                                   OpenGraphObjectPlatform platform) const
{
    // The first entry that fits both wins. With one entry for Live on iOS and a second for Live on
    // Android, a search for Live and Android passes over the first and returns the id of the
    // second.
    for (const OpenGraphObjectInfo& info : objectInfo) {
        if (info.environment == environment && std::ranges::count(info.platforms, platform) > 0) {
            return info.objectId;
        }
    }
    return std::nullopt;
}

void ResetTimeSpan::Describe(Engine::Fields<ResetTimeSpan>& fields)
{
    fields.Add("months", &ResetTimeSpan::months);
    fields.Add("days", &ResetTimeSpan::days);
    fields.Add("hours", &ResetTimeSpan::hours);
    fields.Add("minutes", &ResetTimeSpan::minutes);
    fields.Add("seconds", &ResetTimeSpan::seconds);
}

void GiftDescription::Items::Describe(Engine::Fields<Items>& fields)
{
    fields.Add("item", &Items::item);
    fields.Add("quantity", &Items::quantity);
}

void GiftDescription::Describe(Engine::Fields<GiftDescription>& fields)
{
    fields.Base<NamedSocialItem>();
    fields.Add("openGraphObject", &GiftDescription::openGraphObject);
    fields.Add("GiftItems", &GiftDescription::GiftItems);
    fields.Add("ExpirationInDays", &GiftDescription::ExpirationInDays);
    fields.Add("Restriction", &GiftDescription::Restriction);
    fields.Add("GiftAmountPerFriend", &GiftDescription::GiftAmountPerFriend);
    fields.Add("GiftAmountPerPeriod", &GiftDescription::GiftAmountPerPeriod);
    fields.Add("RequestAmountPerFriend", &GiftDescription::RequestAmountPerFriend);
    fields.Add("RequestAmountPerPeriod", &GiftDescription::RequestAmountPerPeriod);
    fields.Add("_ResetTimeSpan", &GiftDescription::resetTimeSpan);
    fields.Add("SupplementalSprite", &GiftDescription::SupplementalSprite);
    fields.Add("TargetObject", &GiftDescription::TargetObject);
    fields.Add("MethodName", &GiftDescription::MethodName);
    fields.Add("MethodResult", &GiftDescription::MethodResult);
}

std::vector<std::pair<const IInventoryItem*, int>> GiftDescription::Contents() const
{
    // Keeps the order and any repeats of GiftItems. The pointers are borrowed from the gift and
    // are not owned by the result.
    std::vector<std::pair<const IInventoryItem*, int>> contents;
    for (const Items& entry : GiftItems) {
        contents.emplace_back(entry.item, entry.quantity);
    }
    return contents;
}

int GiftDescription::GetLimitPerPeriod(RequestType type) const
{
    return LimitFor(type, GiftAmountPerPeriod, RequestAmountPerPeriod);
}

int GiftDescription::GetLimitPerFriend(RequestType type) const
{
    return LimitFor(type, GiftAmountPerFriend, RequestAmountPerFriend);
}

void GiftDescription::Execute() const
{
    // Without a target or a method name nothing is sent, and MethodResult keeps the value it had.
    if (TargetObject && !MethodName.empty()) {
        TargetObject->Owner().Send(MethodName);
    }
}

std::optional<std::string> GiftDescription::GetOpenGraphObjectId() const
{
    if (!openGraphObject) {
        return std::nullopt;
    }
    // The platform is fixed, so entries that list only Canvas or iOS are not found from here.
    return openGraphObject->GetObjectId(GetOpenGraphObjectEnvironment(), OpenGraphObjectPlatform::Android);
}

OpenGraphObjectEnvironment GiftDescription::GetOpenGraphObjectEnvironment()
{
    switch (AppEnvironment::GetEnvironmentType()) {
    case AppEnvironment::EnvironmentType::Nightly:
        return OpenGraphObjectEnvironment::Nightly;
    case AppEnvironment::EnvironmentType::Live:
        return OpenGraphObjectEnvironment::Live;
    // Environments other than Nightly and Live share the Stage objects. Integration and Deprecated
    // are never returned, so entries for them are not used by GetOpenGraphObjectId().
    default:
        return OpenGraphObjectEnvironment::Stage;
    }
}

} // namespace Tessarine
