#pragma once

#include "engine/core/Event.h"
#include "engine/core/Json.h"
#include "engine/time/DateTime.h"
#include "telemetry/Counters.h"
#include "telemetry/TelemetryFwd.h"
#include "telemetry/WendermoorData.h"

namespace Kestro::Wendermoor {
class Wendermoor;
}

namespace Tessarine {

/// The game's telemetry reporter. It turns the game's events into records for the client, keeps the session, and
/// keeps the saved figures that the ads and the help centre read.
///
/// Each section below has a file of its own.
class WendermoorObject : public Engine::Component, public Persistence::IPersistableConsumer {
public:
    using Record = Engine::Json;
    using GiftItems = std::vector<std::pair<const IInventoryItem*, int>>;

    // The client and the session: WendermoorObject.cpp.

    WendermoorObject();
    ~WendermoorObject() override;

    static WendermoorObject& Instance();

    /// Makes the client and subscribes to the game's events, once.
    void Initialize();
    Kestro::Wendermoor::Wendermoor& GetClient();
    /// Dropped when the player does not share usage.
    void SendMetric(const std::string& type, Record record);
    void SaveQueuedData();

    void ReportSessionStart();
    /// Adds the time since the last pause or call to the session's length.
    void ComputeSessionLength();
    int SessionLengthInSec() const { return sessionLengthInSec; }
    FrameRateCounter& FrameRate() const { return *frameRateCounter; }

    // What records have in common: WendermoorSharedFields.cpp.

    void AddSharedStats(Record& record);
    static void AddSnsIdToMetrics(Record& record);
    void AddSharedGameCurrencyMetrics(Record& record);
    void AddCurrencyDetailsSharedStats(Record& record) const;

    /// Rises with every call of a run.
    static std::uint64_t UniqueIDForDevice();
    /// From 1; 0 for a level that is not on the saga map.
    static int GetLevelNumber(const LevelDescription* level);
    /// From 1, within its event or the daily challenges; 0 for a level of the saga map.
    static int GetEventLevelNumber(const LevelDescription* level);
    static int GetMaxLevel();
    static const LevelDescription* LastPlayedLevel();
    static int GetTotalGamesPlayed();
    static int GetTotalStarsEarned();

    // The saved figures: WendermoorFigures.cpp.

    /// The cloud save replaces the record, so do not keep the reference.
    WendermoorData& GetTrackedData();
    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;
    void Reset();

    int GetConsecutiveLoss() { return GetTrackedData().ConsecutiveLoss; }
    bool GetFUECompleted() { return GetTrackedData().FUECompleted; }
    bool GetRatedTheGame() { return GetTrackedData().RatedTheGame; }
    /// In real money.
    float GetTotalPurchases() { return GetTrackedData().TotalPurchases; }
    int GetTotalPurchaseCount() { return GetTrackedData().NumOfPurchases; }
    bool IsMonetized() { return GetTotalPurchases() > 0; }
    /// In coins.
    std::int64_t TotalSpend() { return GetTrackedData().TotalSpend; }
    int GetTotalPowerSpent() { return GetTrackedData().TotalPowerSpent; }

    /// Whole days; -1 for never.
    int DaysSinceInstall();
    int DaysSinceLastPurchase();
    int DaysSinceLastSpend();

    void RecordRatedTheGame();
    /// Raises the purchase figures to at least what these offers show.
    void ReportMTXRestored(const std::vector<OfferDescription*>& offers);

    // Levels: WendermoorGameplay.cpp.

    bool FailedLastGame() const { return failedLastGame; }
    /// Counts the whole run, whatever its sessions.
    int GamesSinceSessionStart() const { return gamesSinceSessionStart; }

    /// Raised after each level's record, for the promotions to add theirs.
    Engine::Event<> sendCustomGameplayEndCurrencyMetrics;

    // Purchases and currencies: WendermoorEconomy.cpp.

    /// Sends these fields and the shared ones as a currency event. Its details follow under the id returned.
    std::uint64_t SendCurrencyEvent(const Record& fields);
    void SendCurrencyDetails(std::uint64_t eventId, const std::string& itemName, const Engine::Json& amount,
                             int balance);
    /// The event and the one detail of a promotion's tokens.
    void ReportTokensCollected(const std::string& key, const std::string& itemName, int amount, int balance);
    void ReportSendGift(const std::string& giftKey, const GiftItems& items);
    void ReportReceiveGift(const std::string& giftKey, const GiftItems& items);

    // Screens, tutorials, reminders, charms, downloads and ads: WendermoorInterface.cpp.

    void ReportUIBehavior(const std::string& source, const std::string& subtype, const std::string& subtype2,
                          const std::string& eventType);
    /// An ad or an offer of the server was clicked (true) or closed.
    void ReportFennixVariables(bool success, const std::string& adId);

private:
    enum class LevelResult { Won, Lost, Quit };

    static constexpr const char* ProductId = "TessarineVales";

    void OnFirstRun() override;
    void OnUpdate() override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override { SaveQueuedData(); }

    Engine::Routine StartOnceThereIsAPlayer();
    void CreateClient();
    void HandleForceNewWendermoorSessionCheatEvent(const Events::ForceNewWendermoorSessionCheat&);
    Engine::Routine ReportSessionStartInTime();
    void AdvertiserIdTimeOut() { --AdvertiserIdTimeOutCounter; }
    void ReportSessionStartWhenExternalDependenciesInitialized();

    const LevelDescription* CurrentOrLastLevel() const;
    const char* Location() const { return inGameLevel ? "DuringLevel" : "Map"; }

    void TakeGoldBalance();
    void HandleCurrencyOnInventoryChanged(const IInventoryItem* item, int quantity);
    void CountPurchase(const IOffer& offer);
    void CountLoss();

    void SubscribeToLevels();
    void HandleGameplayEnter(LevelDescription* level);
    void HandleStartLevelLoad(const Events::LevelLoadStarted&);
    void HandleEndLevelLoad(const Events::LevelLoaded&);
    void HandleMapLoaded(const Events::MapLoaded&);
    void HandleGameWon();
    void HandleGameLost(LossDescription* reason);
    void HandleLossIsFinal(const Events::LossIsFinal&);
    void HandlePlayerQuitLevel(const Events::PlayerQuitLevel& event);
    void HandleConstellationsMetadata(const Events::ConstellationsMetadata& event);
    void ReportLevelOutcomeWhenScoringComplete(LevelResult result, const LossDescription* reason);
    void OnScoringComplete(bool won, int score, int stars);
    void ComputeGameLength();
    void FinalizeGameOver();
    void ReportGameplay(LevelResult result, const LevelDescription* level, int score, Record limits,
                        const LossDescription* reason);
    void ReportMeasurements(Record& record);
    int TimesLevelPlayedThisSession(const LevelDescription& level);

    void SubscribeToEconomy();
    void SendChange(std::uint64_t eventId, const IInventoryItem& item, int amount);
    void SendPayment(std::uint64_t eventId, const IOffer& offer);
    void SendIngredientsUsed(std::uint64_t eventId, const RecipeDescription& recipe);
    void OnMTXSuccessEvent(IOffer* offer);
    void ReportECommData(const IOffer& offer);
    void ReportGameCurrencySpend(const IOffer& offer, const Record& fields);
    void ReportGameCurrencyHaloGemsCollected();
    void ReportGameCurrencyCraftingRedeemed(const Crafting::ICraftLab& lab, const RecipeDescription& recipe);
    void HandleVirtualSpend(const Events::VirtualCurrencySpent& event);
    void HandleInventoryDrop(const Events::IngredientDropped& event);
    void HandleLootAwarded(const Events::LootAwarded& event);
    void HandleBoostSpent(const Events::BoostSpent& event);
    void HandleCraftingBuyIngredients(const Events::CraftingBuyIngredients& event);
    void HandleCraftingStarted(const Events::CraftingStarted& event);
    void HandleCraftingHurried(const Events::CraftingHurried& event);
    void HandleCraftingRedeemed(const Events::CraftingRedeemed& event);
    void HandleCraftingInstaCraft(const Events::CraftingInstaCraftUsed& event);
    void HandleConstellationComplete(const Events::ConstellationComplete& event);
    void HandleCharmAwarded(const Events::CharmAwarded& event);

    void SubscribeToInterface();
    void HandleUIBehavior(const Events::UIBehavior& event);
    void HandleFUEEventTriggered(const Events::FUEEventTriggered& event);
    void HandleFacebookLoggedIn(const Events::FacebookLoggedIn& event);
    void HandleLocalNotificationAccepted(const Events::LocalNotificationAccepted& event);
    void HandleLocalNotificationScheduled(const Events::LocalNotificationScheduled& event);
    void HandleLocalNotificationReceived(const Platform::OSNotification& notification);
    void HandlePlayerUsedCharms(const Events::PlayerUsedCharms& event);
    void ReportCharmUseDetails(std::uint64_t eventId, const std::string& charmName, int order);
    void OnBundleDownloaded(const Bundles::AssetBundleDownloadData& download);
    void SendWithSharedStats(const std::string& type, Record record);

    std::unique_ptr<Kestro::Wendermoor::Wendermoor> wendermoor;
    std::shared_ptr<WendermoorData> data;
    Engine::Handle<FrameRateCounter> frameRateCounter;
    std::string Environment;

    /// Both are made with the first shared stats; records before that carry null.
    std::optional<std::string> kestroId;
    std::optional<std::string> sessionId;
    /// In local time.
    Engine::DateTime enteredBackgroundAtTime;
    DeltaTracker sessionLength;
    int sessionLengthInSec = 0;
    /// The heartbeats for which a session's record will still wait; -1 while none waits.
    int AdvertiserIdTimeOutCounter = -1;
    bool launchedWithCraftingNote = false;
    bool craftedOrPlayedSinceSessionStart = false;

    const LevelDescription* inGameLevel = nullptr;
    DeltaTracker gameLength;
    DeltaTracker levelLoadLength;
    DeltaTracker batteryLevel;
    Engine::OrderedMap<const IInventoryItem*, int> ingredientsDropped;
    IncrementCounter levelAttemptsThisSession;
    int gamesSinceSessionStart = 0;
    bool failedLastGame = false;

    // The end of a level, from the win or loss until its record is sent.
    LevelResult levelResult = LevelResult::Won;
    const LossDescription* lossDescription = nullptr;
    /// Taken before a win turns the remaining moves into score.
    Record limitMetrics;
    const LevelDescription* finishedLevel = nullptr;
    int finalScore = 0;
};

} // namespace Tessarine
