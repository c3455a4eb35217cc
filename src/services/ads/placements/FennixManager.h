#pragma once

#include "app/IInitialize.h"
#include "engine/core/Event.h"
#include "engine/core/JsonFwd.h"
#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"
#include "services/ads/client/GameVariables.h"

namespace Tessarine {

class InventoryItem;
class LevelDescription;

/// The game's side of the ad server: it asks for the ads of a moment of the game, a placement, and either shows one or
/// hands its data to the caller. Offline and in automatic play nothing is asked, and callbacks run inside the call.
class FennixManager : public Engine::Component, public IInitialize {
public:
    using GameVariables = Kestro::FennixClient::GameVariables;
    using Action = std::function<void()>;
    /// The payload lasts only for the call, and is null when there is no ad.
    using FennixAdCallback = std::function<void(const Engine::Json* payload)>;
    /// Whether the screen that an ad was asked for is still what the player sees.
    using Condition = std::function<bool()>;
    using AddPromotionParametersDelegate = Engine::Event<GameVariables&>;

    static constexpr const char* PLACEMENT_GAME_START = "GameStart";
    static constexpr const char* PLACEMENT_MAP_SHOWN = "MapShown";
    static constexpr const char* PLACEMENT_LEVEL_START = "LevelStart";
    static constexpr const char* PLACEMENT_LEVEL_END = "LevelEnd";
    static constexpr const char* PLACEMENT_END_OF_GAME_DDA = "EndOfGameDDA";
    static constexpr const char* PLACEMENT_CRAFTING = "Crafting";
    static constexpr const char* PLACEMENT_STORE = "Store";

    static constexpr const char* SSTOverrideServerKey = "FennixOverrideServer";

    static void Describe(Engine::Fields<FennixManager>& fields);

    /// False until start-up has initialised it.
    static Engine::Handle<FennixManager> Instance();

    static bool IsConnected();
    /// The code of the game's language, such as "en".
    static std::string GetLocale();
    /// The ad server of this kind of build.
    static std::string GetServerEnvironment();
    static std::string Platform() { return "android"; }

    void Initialize(Action onInitialized) override;

    /// Loads an ad, and shows it at once or keeps it for `ShowPendingPlacement`. The callback runs when it has closed
    /// or failed to load, unless a later call of either method has taken its place by then. An ad is dropped whose
    /// scene has gone meanwhile, whose condition no longer holds, or which was to show at once and is overtaken by a
    /// later call.
    void ShowPlacement(const std::string& placementName, const std::string& context, Action callback,
                       bool showAfterLoaded, Condition condition = {});
    /// Shows the ad that was kept for the placement, and calls back when it closes. Without one it calls back at once,
    /// and returns false.
    bool ShowPendingPlacement(const std::string& placementName, Action callback);

    /// Fetches the payload of the placement's first ad, which counts as viewed. The callback can outlive its caller.
    void GetAdJSON(const std::string& placementName, const std::string& context, FennixAdCallback callback);

    GameVariables ConstructParamDictionary() const;

    void SkipAdsForCheat() { cheatSkip = true; }

    void EnableBackButton(bool enable);
    void BackButtonClicked() { EnableBackButton(false); }

    /// Lets running promotions add to every request.
    AddPromotionParametersDelegate addPromotionParameters;

private:
    void OnApplicationPause(bool paused) override;
    void OnDestroy() override;

    void SetupURL();
    void OnSSTData(bool firstTime);
    void AttemptCreateSSTFennixURL();
    void CreateFennixURL(const std::string& server);

    void OnLevelStart(LevelDescription* level);
    void OnScoreFinalized(bool win, int score, int stars);

    bool AreRequestsSkipped() const;
    GameVariables VariablesFor(const std::string& context) const;
    void MarkPlacementLoaded(bool loadSuccessful);
    void OnPlacementLoaded(bool loadSuccessful);
    bool MayDraw() const;
    void DrawPlacement();
    void OnFennixClosed();
    void Dismiss();
    Engine::Routine SuspendSoundAgain();

    // In FennixManagerParameters.cpp.
    void AddIngredientCountInInventoryParameters(GameVariables& variables) const;
    void ConstructGameParameters(GameVariables& variables) const;
    void AddPromotionParameters(GameVariables& variables) const { addPromotionParameters(variables); }

    /// Reported one by one, and as a sum.
    std::vector<InventoryItem*> IngredientList;
    InventoryItem* Currency = nullptr;
    int adRequestTimeoutSeconds = 10;

    /// The number, from 1, of the map level that was started last; -1 before any.
    int lastPlayedLevel = -1;
    bool isReplay = false;
    /// When an ad was last drawn, in UTC; the earliest date for never.
    Engine::DateTime timeSinceAd;

    Action fennixDismissCallback;
    /// Counts the calls of ShowPlacement.
    int latestRequest = 0;
    std::string requestingScene;
    Condition isStillWanted;
    std::string pendingPlacementName;
    bool hasPendingPlacement = false;
    bool isDrawing = false;
    bool cheatSkip = false;
};

} // namespace Tessarine
