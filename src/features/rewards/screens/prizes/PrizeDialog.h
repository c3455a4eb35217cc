#pragma once

#include "engine/animation/Animator.h"
#include "engine/core/Event.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace Tessarine {

class DialogSequence;
class FadeCanvasGroup;
class GiftboxController;
class SurpriseLootDescription;
class SurpriseLootTableDescription;

/// Shows a regular prize, a rare one or both, which have been granted already. The plain alternative to the eggs.
class PrizeDialog : public Engine::Component {
public:
    using Loot = SurpriseLootDescription;
    using Table = SurpriseLootTableDescription;

    static void Describe(Engine::Fields<PrizeDialog>& fields);

    /// Grants what is pending in the two tables and shows it. False when nothing is.
    static Engine::Handle<PrizeDialog> CheckAndCreate(ObjectHandle prizeDialogPrefab,
                                                      ObjectHandle grandPrizeDialogPrefab, const Table& regularTable,
                                                      const Table& rareTable,
                                                      const std::function<void()>& onRarePrizeClaimed = {});

    /// Either may be null.
    void Load(const Loot* regularLoot, const Loot* rareLoot);

    virtual void OnCloseButtonClicked();
    void CloseDialog();

    Engine::Event<PrizeDialog&> OnClosed;

protected:
    /// False when there is neither prize.
    static Engine::Handle<PrizeDialog> Show(ObjectHandle prizeDialogPrefab, ObjectHandle grandPrizeDialogPrefab,
                                            const Loot* regularLoot, const Loot* rareLoot);

private:
    /// Null when a gift box does the opening.
    Engine::Handle<Engine::Animator> LoadDisplay();

    ObjectHandle prizePrefab;
    ObjectHandle prizeContainer;
    Engine::Handle<Engine::Label> quantityText;
    Engine::Handle<Engine::Image> iconImage;
    Engine::Handle<Engine::Label> grandPrizeQuantityText;
    Engine::Handle<Engine::Image> grandPrizeIconImage;
    Engine::Handle<Engine::Label> descriptionText;
    std::string regularLootTextKey = "DailyChallengePrizeDialogDescription";
    std::string rareLootTextKey = "DailyChallengePrizeDialogGrandPrizeDescription";
    Engine::Handle<Engine::Animator> prizeAnimator;
    std::string prizeRevealAnimName;
    Engine::Handle<GiftboxController> giftboxController;
    Engine::Handle<FadeCanvasGroup> fadeCanvas;

    bool isClosing = false;
};

/// For the daily challenge's prize of the day and its grand prize.
class DailyChallengePrizeDialog : public PrizeDialog {
public:
    static void Describe(Engine::Fields<DailyChallengePrizeDialog>& fields);

    /// Claiming the grand prize also empties the stamp card.
    static Engine::Handle<PrizeDialog> CheckAndCreate(ObjectHandle prizeDialogPrefab,
                                                      ObjectHandle grandPrizeDialogPrefab);

    void OnCloseButtonClicked() override;

private:
    DialogSequence* tutorialForTemporalItem = nullptr;
};

/// For the prize of the question's stamp card.
class QuestionOfTheDayPrizeDialog : public PrizeDialog {
public:
    static Engine::Handle<QuestionOfTheDayPrizeDialog> CheckAndCreate(ObjectHandle prizeDialogPrefab,
                                                                      const Table& lootTable);
};

} // namespace Tessarine
