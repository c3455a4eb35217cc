#pragma once

#include "app/localization/AutomatedLocalizationStringProcessor.h"
#include "content/maps/ContentList.h"
#include "content/maps/GenericContentMap.h"
#include "content/maps/IContentItem.h"
#include "social/SocialTrackedData.h"

namespace Engine {
class Sprite;
}

namespace Tessarine {

class IInventoryItem;
class InventoryItem;

enum class OpenGraphObjectPlatform { Canvas, Android, iOS };
enum class OpenGraphObjectEnvironment { Integration, Nightly, Stage, Live, Deprecated };
enum class GiftRestrictionType { None, TimeSpan, LifeTime, Custom };

/// The key and the names that gifts and their objects on the network share.
class NamedSocialItem : public Engine::Asset, public IContentItem, public IStringExporter {
public:
    static void Describe(Engine::Fields<NamedSocialItem>& fields);

    const std::string& Key() const override { return key.empty() ? Name() : key; }
    std::string NameSingular() const;
    std::string NamePlural() const;
    std::string GenerateSingularStringID() const { return Name() + "_Name_Singular"; }
    std::string GeneratePluralStringID() const { return Name() + "_Name_Plural"; }

    /// As the network knows it, in English.
    std::string SingularName;
    std::string PluralName;

private:
    std::string key;
};

/// The id of an object in one environment.
struct OpenGraphObjectInfo {
    static void Describe(Engine::Fields<OpenGraphObjectInfo>& fields);

    std::vector<OpenGraphObjectPlatform> platforms;
    OpenGraphObjectEnvironment environment = OpenGraphObjectEnvironment::Integration;
    std::string objectId;
};

/// What names a gift in a request on the network.
class OpenGraphObjectDescription : public NamedSocialItem {
public:
    static void Describe(Engine::Fields<OpenGraphObjectDescription>& fields);

    std::optional<std::string> GetObjectId(OpenGraphObjectEnvironment environment,
                                           OpenGraphObjectPlatform platform) const;

private:
    std::vector<OpenGraphObjectInfo> objectInfo;
};

/// The period of a restriction. Its minutes and seconds do not count.
struct ResetTimeSpan {
    static void Describe(Engine::Fields<ResetTimeSpan>& fields);

    int months = 0;
    int days = 0;
    int hours = 0;
    int minutes = 0;
    int seconds = 0;
};

/// Something that friends can give each other, and how often. A limit below 1 is no limit.
class GiftDescription : public NamedSocialItem {
public:
    struct Items {
        static void Describe(Engine::Fields<Items>& fields);

        InventoryItem* item = nullptr;
        int quantity = 0;
    };

    static void Describe(Engine::Fields<GiftDescription>& fields);

    /// The items as telemetry takes them.
    std::vector<std::pair<const IInventoryItem*, int>> Contents() const;
    int GetLimitPerPeriod(RequestType type) const;
    int GetLimitPerFriend(RequestType type) const;

    /// Calls the hook of a custom restriction, which answers in MethodResult.
    void Execute() const;
    std::optional<std::string> GetOpenGraphObjectId() const;
    static OpenGraphObjectEnvironment GetOpenGraphObjectEnvironment();

    /// What accepting one grants.
    std::vector<Items> GiftItems;

    /// Below 1 for never.
    int ExpirationInDays = 0;
    GiftRestrictionType Restriction = GiftRestrictionType::None;
    int GiftAmountPerFriend = 0;
    int GiftAmountPerPeriod = 0;
    int RequestAmountPerFriend = 0;
    int RequestAmountPerPeriod = 0;
    ResetTimeSpan resetTimeSpan;
    Engine::Sprite* SupplementalSprite = nullptr;
    Engine::Handle<Engine::Component> TargetObject;
    std::string MethodName;
    bool MethodResult = false;

private:
    OpenGraphObjectDescription* openGraphObject = nullptr;
};

/// The asset that lists the gifts.
class GiftItemList : public ContentList<GiftDescription> {};

/// The gifts.
class GiftItems : public GenericContentMap<GiftItems, GiftItemList, GiftDescription> {
public:
    static constexpr std::string_view ResourceFile = "AllGifts_List";

    static inline const Slot BronzeTreat{"BronzeTreat"};
    static inline const Slot CharmMessage{"CharmMessage"};
    static inline const Slot Favorite{"Favorite"};
    static inline const Slot Life{"Life"};
};

/// The asset that lists the gifts' objects.
class OpenGraphObjectList : public ContentList<OpenGraphObjectDescription> {};

/// The gifts' objects on the network.
class OpenGraphObjectItems
    : public GenericContentMap<OpenGraphObjectItems, OpenGraphObjectList, OpenGraphObjectDescription> {
public:
    static constexpr std::string_view ResourceFile = "AllOpenGraphObjects_List";

    static inline const Slot og_charm_message{"og_charm_message"};
    static inline const Slot og_life{"og_life"};
    static inline const Slot og_treat{"og_treat"};
};

} // namespace Tessarine
