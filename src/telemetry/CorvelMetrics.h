#pragma once

#include "engine/time/DateTime.h"
#include "telemetry/Counters.h"
#include "telemetry/TelemetryFwd.h"

namespace Tessarine {

/// The second channel of telemetry: numbered events that go to the backend through the native SDK. It also keeps the
/// profile's record of the last game, which dynamic difficulty reads.
///
/// The events of a level are in CorvelMetricsLevels.cpp.
class CorvelMetrics : public Engine::Tracked {
public:
    /// An event's parameters in the SDK's form. Index 1 is LogEvent's own; the others run from 2 to 10.
    class CorvelParameters : public Engine::OrderedMap<std::string, std::string> {
    public:
        static constexpr int KEY_TYPE = 15;

        void AddParameterString(int index, const std::string& value, int type = KEY_TYPE);
        void AddParameterInt(int index, int value, int type = KEY_TYPE);
        void AddParameterObject(int index, const Engine::Json& value, int type = KEY_TYPE);
    };

    static CorvelMetrics& Instance();

    /// Subscribes to the game's events, for the rest of the run.
    void Initialize();

    /// Dropped when the player does not share usage.
    void LogEvent(int eventNumber, CorvelParameters parameters) const;

    /// These three send nothing unless the player is logged in.
    void LogSocialRequest(const std::string& item, int count) const;
    void LogSocialAccept(const std::string& item, int count, const std::string& senderId) const;
    void LogSocialInvite(int count) const;

    void LogWUB2VideoEvent(const std::string& source, const std::string& subtype, const std::string& eventType) const;
    void LogFennixEvent(const std::optional<std::string>& lastLevel, bool success, const std::string& adId) const;

    /// The SDK's own standard events, for which the SDK weighs the player's consent.
    void LogGameCompletedLevelUp(int duration, int sessionTime, int gamesPlayed) const;
    void LogTutorialComplete() const;

private:
    enum class EndLevelType { Quit, Lost, Won };

    /// What has happened since the level was entered, by the name or key of the item.
    struct Tallies {
        IncrementCounter goalProgress;
        IncrementCounter limitStatus;
        IncrementCounter boostsUsed;
        IncrementCounter boostsFinished;
        IncrementCounter primaryCurrenciesUsed;
        IncrementCounter primaryCurrenciesBought;
        IncrementCounter virtualCurrenciesUsed;
        IncrementCounter virtualCurrenciesGained;
        IncrementCounter currenciesGround;
    };

    /// Parameters 2 to 4: the device, a second name for it, and the player if logged in.
    static CorvelParameters Identity(const std::string& deviceId);
    void HandlePlayerUsedCharms(const Events::PlayerUsedCharms& event);
    void LogCharmEvent(const Events::PlayerUsedCharms& event, CorvelParameters parameters) const;
    void LogCharmEventDetails(const std::string& charm, int position, CorvelParameters parameters) const;

    void SubscribeToLevels();
    void HandleGameplayEnter(LevelDescription* level);
    void HandleBoardBeginGame();
    void HandleBoostSpent(const Events::BoostSpent& event);
    void HandleIngredientDropped(const Events::IngredientDropped& event);
    void HandleCraftingStarted(const Events::CraftingStarted& event);
    void HandleCraftingFinished(const Events::CraftingFinished& event);
    void HandleLootAwarded(const Events::LootAwarded& event);
    void HandleOnMTXSuccess(IOffer* offer);
    void HandleOnInventoryChanged(const IInventoryItem* item, int quantity);
    void HandleNetworkDataLoaded(const Events::NetworkDataLoaded&);
    void HandleGameWon();
    void HandleGameLost(LossDescription*);
    void HandleOnScoreFinalized(bool won, int score, int stars);
    void HandleLossIsFinal(const Events::LossIsFinal&);
    void HandlePlayerQuitLevel(const Events::PlayerQuitLevel&);
    void CaptureGoals();
    void CaptureLimits();

    void LogLevelStartEvent1();
    void LogLevelStartEvent2();
    void RecordLevelStart();
    void LogLevelEnd(EndLevelType type);
    void RecordLevelEnd(EndLevelType type, int seconds) const;
    void LogLevelEndEvent1(EndLevelType type, int seconds) const;
    void LogLevelEndEvent2() const;
    void LogPlayerHealthEvent() const;
    const char* OutcomeName(EndLevelType type) const;

    const LevelDescription* levelDescription = nullptr;
    /// The level is one of the saga that the player has yet to win.
    bool canLevelUp = false;
    Engine::DateTime startDateTime;
    DeltaTracker gameLength;
    int currentGold = 0;
    Tallies tallies;
};

} // namespace Tessarine
