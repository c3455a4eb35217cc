#pragma once

#include <functional>
#include <string>

#include "app/GameFwd.h"
#include "engine/scene/SceneObject.h"
#include "profile/ui/RewardDialogManager.h"
#include "shell/hud/ConstellationsHost.h"
#include "shell/hud/CraftingHost.h"
#include "shell/hud/InterstitialQueue.h"

namespace Engine {
class Camera;
class CanvasGroup;
class CanvasScaler;
class TextAsset;
} // namespace Engine

namespace Tessarine {

class LevelHUD;
class LoadingScreen;
class Promotion;
class RecipeDescription;
class ScreenFade;

/// The root of the interface, which outlives every scene. It holds the anchors that screens and dialogs are placed
/// under, carries out scene changes, blocks input, and hosts the screens that belong to no one scene.
class Hud : public Engine::Component {
public:
    /// Nothing leads back to TitleSequence, not even a return to the title.
    enum class State { TitleSequence, Map, Level };

    static void Describe(Engine::Fields<Hud>& fields);

    /// False until start-up has made it.
    static Engine::Handle<Hud> Instance();

    bool UserIsInGame() const { return currentState == State::Level; }
    bool UserIsInTitleSequence() const { return currentState == State::TitleSequence; }
    bool FinishedLoadingTitleScreenSequence() const { return finishedLoadingTitleScreenSequence; }

    /// Pauses the back key and covers everything below the dialogs. A flag, not a count: the last caller wins.
    void BlockUI(bool block);
    void EnableMainInput(bool enable);

    // Scene changes. Each blocks the UI and covers the screen until the new scene reports that it is ready.

    /// If the level has no file, or it cannot be loaded, the player is told and goes to the map.
    void ChangeScenes(const std::string& sceneName, const LevelDescription* level, bool withSimpleFade);
    void ChangeScenes(const std::string& sceneName, bool withSimpleFade, bool isBoardLevel);
    void DoTitleScreenSequence();
    void DoCinematicLoadingOutro();

    /// Gives the life back, leads to the map, and tells the player there that the level cannot be played.
    void AbandonLevel();

    // The level and the map.

    /// Play then begins by itself once the board is there.
    void ShowedPregameDialog() { alreadyShowedPregame = true; }
    void RegisterMapHud(ObjectHandle mapHud);
    void UpdateCraftingVisibility();
    /// False outside a level.
    ObjectHandle GetLevelHUDObject() const { return LevelHUDObject; }
    Engine::Handle<LevelHUD> GetLevelHUD() const;
    ObjectHandle ShowPregameDialog(LevelDescription* level);
    /// Where collected halo gems fly; false before the first level.
    ObjectHandle GetCraftingGemTarget() const { return craftingGemTarget; }

    // The crafting panel.

    CraftingHost::PanelHandle GetCrafting() const { return crafting.Get(); }
    void GetOrCreateCrafting(CraftingHost::ReadyCallback onReady) { crafting.GetOrCreate(std::move(onReady)); }
    void EnableCrafting(bool enable) { crafting.Enable(enable); }

    // The constellations' panel.

    Engine::Handle<ConstellationsHUD> GetConstellations() const { return constellations.Panel(); }
    Engine::Handle<ConstellationsHUD> GetOrCreateConstellations() { return constellations.GetOrCreate(); }
    void EnableConstellations(bool enable) { constellations.Enable(enable); }
    void ShowConstellationsMapButton() { constellations.ShowMapButton(); }
    void HideConstellationsMapButton() { constellations.HideMapButton(); }
    void UpdateConstellationsButtonMapVisibility() { constellations.UpdateMapButtonVisibility(); }
    ObjectHandle GetConstellationsPrefab() const { return ConstellationsPrefab; }

    // The templates of screens that the map opens.

    ObjectHandle GetCharmsHubPrefab() const { return CharmsHubPrefab; }
    ObjectHandle GetDailyHubPrefab() const { return DailyHubPrefab; }
    ObjectHandle GetMessageCenterPrefab() const { return MessageCenterPrefab; }
    ObjectHandle GetNotConnectedPrefab() const { return NotConnectedPrefab; }
    ObjectHandle GetInviteFriendsPrefab() const { return InviteFriendsPrefab; }
    ObjectHandle GetProfileDialogPrefab() const { return ProfileDialogPrefab; }
    ObjectHandle GetFriendProfileDialogPrefab() const { return friendProfileDialogPrefab; }
    /// The settings dialog that suits the platform.
    ObjectHandle GetMapSettingsDialogPrefab() const;

    /// Closes all dialogs and removes the level's and the map's screens.
    void Close();

    // Dialogs that many screens open.

    void ShowCoinStore(const std::string& source, bool openOnCoinTab);
    void ShowChestStore(const std::string& source) { ShowCoinStore(source, false); }
    /// At the point of loss, a refill starts the level again.
    void ShowOutOfLivesDialog(bool isPointOfLoss);
    /// Shows the promotion's picture once those before it have closed; without a template, in the usual one.
    void ShowInterstitial(std::shared_ptr<Promotion> promotion, ObjectHandle promotionPrefab = {});

    /// Announces the dialog of an unlocked boost, which counts as showing from now until it closes.
    void InitializeSingleBoostDisplay();
    void ShowSingleBoostUnlockDialog(const RecipeDescription* recipe);
    bool IsShowingBoostUnlockDialog() const { return singleBoostUnlockDialogCount > 0; }

    ObjectHandle FriendSelectorDialogPrefab;
    Engine::Handle<Engine::Camera> UICamera;
    Engine::Handle<Engine::CanvasScaler> referenceScaler;

    // The anchors, from the bottom up. Each covers the screen.
    ObjectHandle LimitedScalingAnchor;
    ObjectHandle BoostWheelParent;
    ObjectHandle CraftingParent;
    ObjectHandle CraftingDisabledParent;
    ObjectHandle ConstellationsParent;
    ObjectHandle ScalingAnchor;
    ObjectHandle EndOfLevelInputBlocker;
    ObjectHandle ModalDialogAnchor;
    ObjectHandle TooltipAnchors;
    ObjectHandle ErrorDialogAnchor;

protected:
    void OnCreate() override;
    void OnFirstRun() override;
    void OnApplicationPause(bool paused) override;

private:
    void CreateOrreryUIEventSystem();
    void CreateOverlays();
    void RegisterListeners();
    void HandleMapUnloadEvent();
    void HandleLevelUnloadEvent();
    void HandleCinematicLoadEvent();

    void LoadLevelJson(const LevelDescription& level);
    void OnLevelJsonLoaded(const std::string& conceptID, Engine::Handle<Engine::TextAsset> levelJson);
    Engine::Routine FadeToBlack(std::string sceneName, bool isBoardLevel);
    Engine::Routine FadeFromBlack();
    Engine::Routine WaitUntilLevelJSONIsLoaded();
    Engine::Routine DoLevelLoadSequence();
    Engine::Routine DoMapLoadSequence();
    Engine::Routine TitleScreenSequence();
    void DoLoadingScreenOutro();

    void SetupViewBoard();
    void ProcessPreGame();
    void HideLevelObjects();
    void HideMapObjects();

    void OnSingleBoostUnlockDialogLoaded(const std::string& conceptID, ObjectHandle prefab);
    void DisplaySingleBoostUnlockDialog();

    ObjectHandle LoadingScreenPrefab;
    ObjectHandle SimpleFadeLoadingPrefab;
    ObjectHandle TestPrefab;
    ObjectHandle AchievementToasterPrefab;
    ObjectHandle LevelHUDPrefab;
    ObjectHandle ConstellationsPrefab;
    ObjectHandle PregameDialogPrefab;
    ObjectHandle PregameDialogForDailyChallengePrefab;
    ObjectHandle CoinStorePrefab;
    ObjectHandle OutOfLivesDialogPrefab;
    ObjectHandle InterstitialPrefab;
    std::string SingleBoostUnlockConceptID;
    ObjectHandle SingleBoostUnlockDialogPrefab;
    ObjectHandle CharmsHubPrefab;
    ObjectHandle DailyHubPrefab;
    ObjectHandle MessageCenterPrefab;
    ObjectHandle NotConnectedPrefab;
    ObjectHandle InviteFriendsPrefab;
    ObjectHandle ProfileDialogPrefab;
    ObjectHandle friendProfileDialogPrefab;
    ObjectHandle MapSettingsDialogPrefab;
    ObjectHandle MapSettingsDialogPrefabWebGL;
    Engine::Handle<Engine::CanvasGroup> scalingCanvasGroup;
    Engine::Handle<Engine::CanvasGroup> limitedScalingCanvasGroup;
    float simpleFadeTransitionTime = 0.4f;

    RewardDialogManager rewardDialogManager;
    InterstitialQueue interstitials;
    CraftingHost crafting;
    ConstellationsHost constellations;
    ObjectHandle CurrentDialog;
    ObjectHandle LevelHUDObject;
    ObjectHandle craftingGemTarget;
    Engine::Handle<LoadingScreen> loadingScreen;
    Engine::Handle<ScreenFade> simpleFade;
    Engine::RoutineHandle fadeToBlack;
    Engine::RoutineHandle fadeFromBlack;
    State currentState = State::TitleSequence;
    const RecipeDescription* singleBoostRecipeToShow = nullptr;
    int singleBoostUnlockDialogCount = 0;
    bool hasBoostDisplayBeenInitialized = false;
    bool useSimpleFade = false;
    bool isLevelAbandoned = false;
    bool alreadyShowedPregame = false;
    bool finishedLoadingTitleScreenSequence = false;
};

} // namespace Tessarine
