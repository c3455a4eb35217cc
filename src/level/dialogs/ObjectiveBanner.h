#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"
#include "store/promotions/EventPromotionIconAvailableDisplay.h"
#include "ui/dialogs/GenericDialog.h"

namespace Engine {
class Animator;
class Label;
} // namespace Engine

namespace Tessarine {

class IOffer;
class LevelDescription;
class ObjectiveAnimation;
class ObjectiveStatusWidget;
class OfferDescription;
struct VideoReward;

/// The pregame dialog: what a level asks for, the stars earned on it so far, an offer of extra moves, and Play.
class ObjectiveBanner : public Engine::Component {
public:
    static constexpr const char* SstKeyExtraMovesAtGameStartEnabled = "ExtraMovesAtGameStartSwitch";
    static constexpr const char* SstKeyExtraMovesAtGameStartCoins = "ExtraMovesAtGameStartCoinsEnabled";
    static constexpr const char* SstKeyExtraMovesAtGameStartAds = "ExtraMovesAtGameStartAdsEnabled";

    static void Describe(Engine::Fields<ObjectiveBanner>& fields);

    static ObjectHandle Create(ObjectHandle prefab, LevelDescription& level, const std::string& levelNickName);

    /// The one that is open, if any: a new one closes the old.
    static Engine::Handle<ObjectiveBanner> Instance();

    /// A promotion answers with the icon of a level whose reward is still to be earned.
    static EventPromotionIconAvailableDisplay::GetPromotionLevelStartRewardAvailableDelegate&
    GetPromotionLevelStartRewardAvailable();

    /// Enters the level or, over a board that is already there, lets it begin.
    void OnPlayClick();
    void OnBackClick();
    void OnBuyClick();
    void OnAdClick();
    void CloseWithoutNavigation();

    Engine::Event<> onBackClickCallback;
    Engine::Event<> onPlayClickCallback;

private:
    using LabelHandle = Engine::Handle<Engine::Label>;

    void OnFirstRun() override;
    void OnDestroy() override;

    void OfferExtraMoves();
    void OfferMovesForCoins();
    void OfferMovesForVideo();
    void RefreshVideoButton();
    void HandleVideoAdConfimationDialogResult(GenericYesNoDialog::DialogResult result);
    void OnVideoRewardGranted(const VideoReward& reward);
    void ShowLevel();
    void ShowLeaderBoard();
    void OnOfferSuccessful(IOffer* offer);
    Engine::Routine DestroyAfterAnimation(bool playLevel);
    void StartLevel();

    LabelHandle title;
    /// The asset's name, outside release builds.
    LabelHandle levelTitle;
    LabelHandle levelNumber;
    LabelHandle description;
    Engine::Handle<Engine::Animator> animator;
    /// A template has one or the other.
    Engine::Handle<ObjectiveStatusWidget> objectivesWidget;
    Engine::Handle<ObjectiveAnimation> objectiveAnimation;
    ObjectHandle difficultyLabel;
    EventPromotionIconAvailableDisplay promotionEventDisplay;
    ObjectHandle LeaderBoardWidget;

    bool requiresExtraMovesFeature = false;
    OfferDescription* playWithCoinsOffer = nullptr;
    ObjectHandle CoinButton;
    LabelHandle CostText;
    LabelHandle extraMovesCoinsText;
    ObjectHandle VideoButton;
    LabelHandle extraMovesVideoAdText;

    LevelDescription* levelDescription = nullptr;
    std::string levelNickname;
    int extraMoves = 1;
    bool purchaseInProgress = false;
    /// Play or Back has been accepted, and no other press counts.
    bool isLeaving = false;
};

} // namespace Tessarine
