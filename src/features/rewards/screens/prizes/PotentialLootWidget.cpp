/*
 * Fills a parent object with one cell for each loot that the table currently shows. The widget
 * builds the row on its first run and again whenever the daily prize resets, and each cell then
 * copies what it needs from its loot into its labels and images.
 */
#include "features/rewards/screens/prizes/PotentialLootWidget.h"

#include "features/rewards/daily/DailyChallengesManager.h"
#include "features/rewards/loot/SurpriseLootTableDescription.h"
#include "features/rewards/screens/prizes/RareRewardBanner.h"

namespace Tessarine {

void SurpriseLootCell::Describe(Engine::Fields<SurpriseLootCell>& fields)
{
    fields.Add("quantityText", &SurpriseLootCell::quantityText);
    fields.Add("quantityTexttext", &SurpriseLootCell::quantityTexttext);
    fields.Add("iconImage", &SurpriseLootCell::iconImage);
    fields.Add("backgroundImage", &SurpriseLootCell::backgroundImage);
}

void SurpriseLootCell::Load(const SurpriseLootDescription& loot, bool showBackground)
{
    // Both labels get the same number, so a prefab may use either, both or neither.
    for (const auto& label : {quantityText, quantityTexttext}) {
        if (label) {
            label->SetText(std::to_string(loot.ItemQuantity));
        }
    }
    iconImage->SetSprite(loot.SupplementalSprite);
    if (backgroundImage) {
        backgroundImage->SetEnabled(showBackground);
    }
    // The spawner is optional, and a cell without one simply shows no rare banner.
    if (const auto spawner = Owner().Find<RareRewardBannerSpawner>()) {
        spawner->SetReward(loot);
    }
}

void PotentialLootWidget::Describe(Engine::Fields<PotentialLootWidget>& fields)
{
    fields.Add("lootTable", &PotentialLootWidget::lootTable);
    fields.Add("prizePreviewParent", &PotentialLootWidget::prizePreviewParent);
    fields.Add("prizePreviewCell", &PotentialLootWidget::prizePreviewCell);
    fields.Add("showCellBackgrounds", &PotentialLootWidget::showCellBackgrounds);
}

void PotentialLootWidget::OnFirstRun()
{
    Refresh();
    DailyChallengesManager::OnResetPrize().Add(this, &PotentialLootWidget::Refresh);
}

void PotentialLootWidget::Refresh()
{
    // Clearing first makes Refresh repeatable, since a second call would otherwise add its cells
    // beside the old ones. Anything else placed under this parent goes too.
    for (const auto& child : prizePreviewParent->Children()) {
        DestroyNow(child);
    }
    for (const SurpriseLootDescription* loot : lootTable->GetPersistedVisibleLoot(true)) {
        Instantiate(prizePreviewCell, prizePreviewParent)->Load(*loot, showCellBackgrounds);
    }
}

} // namespace Tessarine
