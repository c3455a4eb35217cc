#pragma once

#include "app/flow/ISceneNavigator.h"
#include "engine/scene/SceneObject.h"
#include "level/dialogs/LootAwards.h"

namespace Tessarine {

class LevelNotices;

namespace Events {
struct GameOverLossSequenceCanStart;
struct GameOverWinSequenceCanStart;
struct LootAwarded;
} // namespace Events

namespace Meta {
enum class LevelType;
}

/// Leads from the moment a game is won or lost to the dialog, or the scene, that follows it.
class LevelEnding : public Engine::Component {
public:
    static void Describe(Engine::Fields<LevelEnding>& fields);

    /// On to the offer of more moves, a cinematic, the map or the post-game dialog.
    void FinishLevelSequence();
    void LastHurrahSpeedUp(bool isOn);

    // Either takes the place of the post-game dialog.
    Cinematic CinematicToShow = Cinematic::None;
    bool SkipToWorldMap = false;

    /// The player has bought more moves.
    Engine::Event<> OnPlayResumed;

private:
    void OnEnable() override;
    void OnDisable() override;

    void HandleOnInGameCurrencyReward(const Events::LootAwarded& loot);
    void HandleGameOverWinSequenceCanStart(const Events::GameOverWinSequenceCanStart& win);
    void HandleGameOverLossSequenceCanStart(const Events::GameOverLossSequenceCanStart& loss);
    Engine::Routine FinishLevelCoroutine();
    bool CanOfferMoreMoves() const;
    void OfferMoreMoves();
    void HandlePOLDialogClosed(bool offerAccepted);
    Engine::Routine LeaveLevel();
    bool HasAnyReward() const;
    ObjectHandle SetupGameOverDialogPrefab(Meta::LevelType levelType, bool anyReward) const;
    void ShowGameOver();

    Engine::Handle<LevelNotices> notices;
    ObjectHandle BonusLabel;
    ObjectHandle LastHurrahHurryAnim;
    ObjectHandle PointOfLossDialogPrefab;
    ObjectHandle WinPostGameDialogPrefab;
    ObjectHandle WinPostGameDialogPrefabNoRewards;
    ObjectHandle LosePostGameDialogPrefab;
    ObjectHandle LosePostGameDialogPrefabNoRewards;
    ObjectHandle DailyChallengeWinPostGameDialogPrefab;
    ObjectHandle DailyChallengeWinPostGameDialogPrefabNoRewards;

    LevelDescription* level = nullptr;
    LootAwards lootAwards;
    bool GameIsOver = false;
    bool GameIsWin = false;
    bool isFastForwardShown = false;
    LossDescription* LossReasonDescription = nullptr;
    std::string GameOverTitle;
};

} // namespace Tessarine
