#pragma once

#include "sdk/tracking/events/QorEvent.h"

namespace Tessarine::Tracking {

/// Goods or money have changed hands.
class QorTransactionEvent : public QorEvent {
public:
    struct Code {
        static constexpr char GAIN[] = "gain";
        static constexpr char DRAIN[] = "drain";
        static constexpr char TRANSFER[] = "transfer";
        static constexpr char EXCHANGE[] = "exchange";
        static constexpr char ENTITLEMENT[] = "entitlement";
    };

    struct Type {
        static constexpr char COMMISSION[] = "commission";
        static constexpr char ENGAGEMENT_REWARD[] = "engagement_reward";
        static constexpr char ITEM_PURCHASE[] = "item_purchase";
        static constexpr char CURRENCY_PURCHASE[] = "currency_purchase";
        static constexpr char SELL_BACK[] = "sell_back";
        static constexpr char BONUS[] = "bonus";
        static constexpr char ADVERTISEMENT_REWARD[] = "advertisement_reward";
        static constexpr char ADMIN_ACTION[] = "admin_action";
        static constexpr char PREORDER_REWARD[] = "preorder_reward";
        static constexpr char AUCTION_SALE[] = "auction_sale";
        static constexpr char CURRENCY_EXCHANGE[] = "currency_exchange";
        static constexpr char TRANSFER_FROM_PREVIOUS_TITLE[] = "transfer_from_previous_title";
        static constexpr char RUSH[] = "rush";
        static constexpr char UPGRADE[] = "upgrade";
        static constexpr char BOOST[] = "boost";
        static constexpr char ENTITLEMENT_PURCHASE[] = "entitlement_purchase";
        static constexpr char ENTRY_PURCHASE[] = "entry_purchase";
        static constexpr char ESCROW[] = "escrow";
        static constexpr char UNESCROW[] = "unescrow";
        static constexpr char BUY_NOW[] = "buy_now";
        static constexpr char EXPIRED[] = "expired";
        static constexpr char GIFT[] = "gift";
        static constexpr char GIFT_REDEEMED[] = "gift_redeemed";
        static constexpr char PACK_OPEN[] = "pack_open";
        static constexpr char RECOVERY_ATTEMPT[] = "recovery_attempt";
        static constexpr char RECOVERY[] = "recovery";
        static constexpr char TRADE[] = "trade";
        static constexpr char PURCHASE[] = "purchase";
        static constexpr char SANDBOX_PURCHASE[] = "sandbox_purchase";
        static constexpr char RESTORE[] = "restore";
        static constexpr char AUTO_PACK_OPEN[] = "auto_pack_open";
        static constexpr char REAL_MONEY_AUTO_PACK_OPEN[] = "real_money_auto_pack_open";
        static constexpr char REAL_MONEY_PACK_OPEN[] = "real_money_pack_open";
    };

    struct RevenueModel {
        static constexpr char BASE_GAME[] = "base_game";
        static constexpr char PDLC[] = "pdlc";
        static constexpr char MTX[] = "mtx";
        static constexpr char SUBSCRIPTION[] = "subscription";
        static constexpr char BUNDLE[] = "bundle";
        static constexpr char VIRTUAL[] = "virtual";
    };

    struct Status {
        static constexpr char COMPLETE[] = "complete";
        static constexpr char ERROR_STATUS[] = "error";
        static constexpr char INPROGRESS[] = "inprogress";
        static constexpr char INITIATED[] = "initiated";
        static constexpr char CANCELED[] = "canceled";
        static constexpr char RECEIPT_CONSUMED[] = "receipt_consumed";
        static constexpr char RESTORED[] = "restored";
    };

    struct AssetBalance {
        static constexpr char PREMIUM[] = "premium";
        static constexpr char GRIND[] = "grind";
        static constexpr char REAL[] = "real";
        static constexpr char CATEGORY[] = "category";
        static constexpr char NAME[] = "name";
        static constexpr char ID[] = "id";
        static constexpr char QUANTITY[] = "quantity";
        static constexpr char QUANTITY_INT[] = "quantity_int";
        static constexpr char DURABLE[] = "durable";
        static constexpr char CONSUMABLE[] = "consumable";
        static constexpr char PACK[] = "pack";
        static constexpr char ID_TYPE[] = "id_type";
        static constexpr char GUID[] = "guid";
        static constexpr char FP_ID[] = "fp_id";
        static constexpr char OFFER_ID[] = "offer_id";
    };

    QorTransactionEvent(const Text& code, const Text& type, const Text& revenueModel, const Text& status,
                        const TextMap& party1Id = {}, const Json& party1Balances = {})
        : QorEvent("transaction")
    {
        addRequiredParameterAsString("code", code);
        addRequiredParameterAsString("type", type);
        addRequiredParameterAsString("revenue_model", revenueModel);
        addRequiredParameterAsString("status", status);
        addParameterAsStringMap("party1id", party1Id);
        addParameterAsJsonNode("bal1", party1Balances);
    }

    void setSource(const Text& value) { addParameterAsString("source", value); }
    void setParty2Id(const TextMap& value) { addParameterAsStringMap("party2id", value); }
    void setAssetIn(const Json& value) { addParameterAsJsonNode("asset_in", value); }
    void setAssetOut(const Json& value) { addParameterAsJsonNode("asset_out", value); }
    void setParty2Balances(const Json& value) { addParameterAsJsonNode("bal2", value); }
    void setMetadata(const Json& value) { addParameterAsJsonNode("meta", value); }
    void setTransactionId(const Text& value) { addParameterAsString("txid", value); }
    void setSubType(const Text& value) { addParameterAsString("sub_type", value); }
};

/// What the player owns.
class QorInventoryEvent : public QorEvent {
public:
    struct Assets {
        static constexpr char PREMIUM[] = "premium";
        static constexpr char GRIND[] = "grind";
        static constexpr char CATEGORY[] = "category";
        static constexpr char NAME[] = "name";
        static constexpr char ID[] = "id";
        static constexpr char QUANTITY[] = "quantity";
        static constexpr char DURABLE[] = "durable";
        static constexpr char CONSUMABLE[] = "consumable";
        static constexpr char PACK[] = "pack";
        static constexpr char ID_TYPE[] = "id_type";
        static constexpr char GUID[] = "guid";
        static constexpr char FP_ID[] = "fp_id";
        static constexpr char OFFER_ID[] = "offer_id";
    };

    explicit QorInventoryEvent(const Json& assets) : QorEvent("inventory")
    {
        addParameterAsJsonNode("assets", assets, KEPT);
    }

    void setPlayerIds(const TextMap& value) { addParameterAsStringMap("playerid", value, KEPT); }
};

/// The right to an item was given, changed or taken.
class QorEntitlementEvent : public QorEvent {
public:
    struct Status {
        static constexpr char GRANT[] = "grant";
        static constexpr char UPDATE[] = "update";
        static constexpr char DISABLE[] = "disable";
    };

    QorEntitlementEvent(const Text& tag, const Text& grantDate, const Text& status, int64_t useCount, const Text& type,
                        int64_t entitlementId, int64_t version, const Text& dateCreated, const Text& dateModified)
        : QorEvent("entitlement")
    {
        addRequiredParameterAsString("tag", tag);
        addRequiredParameterAsString("grant_date", grantDate);
        addRequiredParameterAsString("status", status);
        addParameterAsLong("use_count", useCount, KEPT);
        addRequiredParameterAsString("type", type);
        addParameterAsLong("entitlement_id", entitlementId, KEPT);
        addParameterAsLong("version", version, KEPT);
        addRequiredParameterAsString("date_created", dateCreated);
        addRequiredParameterAsString("date_modified", dateModified);
    }

    void setExternalType(const Text& value) { addParameterAsString("external_type", value); }
    void setExternalId(int64_t value) { addParameterAsLong("external_id", value, KEPT); }
    void setManagedLifecycle(bool value) { addParameterAsBool("managed_lifecycle", value, KEPT); }
    void setConsumable(bool value) { addParameterAsBool("consumable", value, KEPT); }
    void setVelmaPermissions(int64_t value) { addParameterAsLong("velma_permissions", value, KEPT); }
    void setDeviceId(const Text& value) { addParameterAsString("device_id", value); }
    void setProductId(const Text& value) { addParameterAsString("product_id", value); }
    void setProjectId(int64_t value) { addParameterAsLong("project_id", value); }
    void setTerminationDate(const Text& value) { addParameterAsString("termination_date", value); }
    void setReasonCode(const Text& value) { addParameterAsString("reason_code", value); }
    void setPersona(int64_t value) { addParameterAsLong("persona", value); }
    void setSource(const Text& value) { addParameterAsString("source", value); }
    void setGroupId(int64_t value) { addParameterAsLong("group_id", value); }
    void setGroupName(const Text& value) { addParameterAsString("group_name", value); }
    void setProductCatalog(const Text& value) { addParameterAsString("product_catalog", value); }
    void setCreatedBy(const Text& value) { addParameterAsString("created_by", value); }
    void setModifiedBy(const Text& value) { addParameterAsString("modified_by", value); }
};

/// A step in a download.
class QorDownloadEvent : public QorEvent {
public:
    struct ItemPlatform {
        static constexpr char PC[] = "pc";
        static constexpr char MAC[] = "mac";
        static constexpr char WEB[] = "web";
    };

    struct Status {
        static constexpr char START[] = "start";
        static constexpr char FINISH[] = "finish";
        static constexpr char ERROR_STATUS[] = "error";
        static constexpr char PAUSE[] = "pause";
        static constexpr char CANCEL[] = "cancel";
    };

    struct StatusCode {
        static constexpr char AUTOMATIC[] = "automatic";
        static constexpr char MANUAL[] = "manual";
        static constexpr char NETWORK[] = "network";
        static constexpr char LOGOUT[] = "logout";
        static constexpr char EXIT[] = "exit";
    };

    struct ItemType {
        static constexpr char OFFER_ID[] = "offer_id";
        static constexpr char PROJECTID[] = "projectid";
        static constexpr char SELLID[] = "sellid";
    };

    QorDownloadEvent(const Text& itemId, const Text& itemType, const Text& itemPlatform, const Text& status)
        : QorEvent("download")
    {
        addRequiredParameterAsString("item_id", itemId);
        addRequiredParameterAsString("item_type", itemType);
        addRequiredParameterAsString("item_platform", itemPlatform);
        addRequiredParameterAsString("status", status);
    }

    void setDuration(uint32_t value) { addParameterAsUInt("dur", value); }
    void setPercent(float value) { addParameterAsFloat("percent", value); }
    void setDownloadId(int64_t value) { addParameterAsLong("download_id", value); }
};

} // namespace Tessarine::Tracking
