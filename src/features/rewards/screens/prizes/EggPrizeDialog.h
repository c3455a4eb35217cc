#pragma once

#include "features/rewards/screens/prizes/PrizeMultiplier.h"
#include "features/rewards/screens/prizes/RewardEgg.h"

namespace Engine {
class ParticleSystem;
}

namespace Tessarine {

class DialogSequence;
class FadeCanvasGroup;
class RewardMoment;
class SurpriseLootTableDescription;
struct VideoReward;

namespace Events {
/// A pending reward has been paid, and waits no longer.
struct EggPrizeGranted {};
} // namespace Events

/// Reveals a loot table's pending reward: the player picks one of nine eggs, and the other eight show decoys.
///
/// The dialog pays only a multiplier's extra. Its owner pays the prize, at the reveal or at once:
///
///     const auto dialog = EggPrizeDialog::Show(dialogPrefab, table, eggPrefab, false);
///     dialog->OnPrizeRevealed.Add(this, [dialog] { dialog->GrantPrize("DailyChallenge"); });
class EggPrizeDialog : public Engine::Component {
public:
    enum class State { PickingEgg, HatchingEggs, WaitingForClose, Closing };

    static constexpr const char* TemporalTutorialInitialState = "Map";
    static constexpr size_t EggCount = 9;

    static void Describe(Engine::Fields<EggPrizeDialog>& fields);

    /// Opens and initializes one.
    static Engine::Handle<EggPrizeDialog> Show(ObjectHandle prefab, const SurpriseLootTableDescription& table,
                                               Engine::Handle<RewardEgg> eggPrefab, bool requiresMultiplierOffer);

    void Initialize(const SurpriseLootTableDescription& table, Engine::Handle<RewardEgg> eggPrefab,
                    bool requiresMultiplierOffer);

    /// What it shows: the pending reward, or the draw that stands in for one that is missing or locked.
    const SurpriseLootDescription& Prize() const { return *surpriseLoot; }

    /// Grants that very prize and clears the pending reward, in one save. Only the first call counts.
    void GrantPrize(const std::string& location);

    ObjectHandle EggContainerForFUE() const { return eggParent; }
    ObjectHandle CloseButtonForFUE() const { return closeButton; }
    bool CanClose() const { return state == State::WaitingForClose; }

    void OnCloseButtonClicked();
    void OnBuyClick();
    void OnAdClick();

    Engine::Event<> OnPrizeRevealed;

    /// Just before it is destroyed.
    Engine::Event<EggPrizeDialog&> OnClosed;

private:
    void LoadPrize();
    void CreateEggs(Engine::Handle<RewardEgg> eggPrefab);
    void ShowPrize(bool isShown);
    void OnEggClicked(RewardEgg& egg);
    void HatchOtherEggs();
    void OnEggHatched();
    void CloseDialog();

    void RefreshMultiplierButtons();
    void StartVideo();
    void OnVideoRewardGranted(const VideoReward& reward);
    void OnVideoEnded();
    void ApplyMultiplier();

    Engine::Handle<RewardMoment> rewardMoment;
    Engine::Handle<FadeCanvasGroup> fadeCanvas;
    Engine::Handle<Engine::Label> descriptionText;
    Engine::Handle<Engine::Image> iconImage;
    Engine::Handle<EggMainPrizeController> rewardParent;
    ObjectHandle eggParent;
    ObjectHandle closeButton;
    Engine::Handle<Engine::ParticleSystem> explosionEffect;
    std::vector<ObjectHandle> eggParents;
    float secondaryHatchDelay = 0;
    Engine::Handle<Engine::Button> VideoButton;
    Engine::Handle<Engine::Button> CoinButton;
    Engine::Handle<Engine::Label> CostText;
    ObjectHandle godRayParticles;

    /// What asks the player to pick, and goes when they have.
    ObjectHandle prompt;

    State state = State::PickingEgg;
    const SurpriseLootTableDescription* lootTable = nullptr;
    const SurpriseLootDescription* surpriseLoot = nullptr;
    bool isPrizeGranted = false;
    DialogSequence* tutorialForTemporalItem = nullptr;
    std::vector<Engine::Handle<RewardEgg>> rewardEggs;
    Engine::Handle<RewardEgg> clickedEgg;

    PrizeMultiplier multiplier;
    ObjectHandle videoAdConfimationDialog;
    bool isWatchingVideo = false;

    /// The multiplier has been applied.
    bool purchaseInProgress = false;
};

} // namespace Tessarine
