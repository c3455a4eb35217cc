#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"
#include "ui/dialogs/Dialog.h"

namespace Engine {
class Label;
}

namespace Tessarine {

class ConstellationDescription;
class EggPrizeDialog;
class RewardEgg;
struct RewardPack;

namespace Ui {

class ConstellationRewardItemCell;

/// Shows what a full ring pays, and then the prize of its silver egg. It pays nothing itself.
class SubConstellationCompleteDialog : public Dialog {
public:
    static void Describe(Engine::Fields<SubConstellationCompleteDialog>& fields);

    /// A cell for each item of the pack, those of one key together, and one for its egg.
    static void PopulateRewards(ConstellationRewardItemCell& rewardCellPrefab,
                                Engine::Handle<RewardEgg> rewardEggPrefab, ObjectHandle rewardCellsParent,
                                const RewardPack& rewardPack);

    /// The texts are localised already. Draws the egg's prize, unless one is waiting.
    void Initialize(const ConstellationDescription& description, int index, std::string_view title,
                    std::string_view body);

    bool HasValidSubconstellationRewardData() const;
    const RewardPack& GetRewardPack() const;
    bool HasRewardEgg() const;

    void OnDismissClicked();
    void OnCloseClick() override { OnDismissClicked(); }
    void Close() override;

    /// Raised once, after the egg's dialog if there is one.
    Engine::Event<> OnDismiss;

private:
    void OnDestroy() override;
    void OpenPrizeDialogAndImmediatelyGrantReward();
    void OnPrizeDialogClose(EggPrizeDialog& /*dialog*/) { Close(); }

    Engine::Handle<Engine::Label> titleText;
    Engine::Handle<Engine::Label> bodyText;
    Engine::Handle<Engine::Label> starCountText;
    ObjectHandle rewardCellsParent;
    Engine::Handle<ConstellationRewardItemCell> rewardCellPrefab;
    ObjectHandle rewardDialogPrefab;
    Engine::Handle<RewardEgg> rewardEggPrefab;

    const ConstellationDescription* constellationDescription = nullptr;
    int subConstellationIndex = 0;
    ObjectHandle prizeDialog;
};

} // namespace Ui
} // namespace Tessarine
