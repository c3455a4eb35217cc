/*
 * On its first run, fills a layout group with a cell for each thing won: the loot awards of the
 * game-over dialog, then promotion loot offered by listeners to an event, then the metagame's
 * ingredients. Every path that makes a cell also raises cellCount, which then decides whether the
 * title shows and how a grid is laid out. All three sources must therefore have run before that
 * count is read.
 */
#include "level/widgets/CollectedIngredientsWidget.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "content/items/InventoryItem.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/util/OrderedMap.h"
#include "level/dialogs/GameOverDialog.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "store/StoreEvents.h"
#include "ui/widgets/CollectionCell.h"

namespace Tessarine {

namespace {

constexpr int COLUMNS_FOR_ONE_CELL = 5;

} // namespace

void CollectedIngredientsWidget::Describe(Engine::Fields<CollectedIngredientsWidget>& fields)
{
    fields.Add("CollectedTitle", &CollectedIngredientsWidget::CollectedTitle);
    fields.Add("layoutGroup", &CollectedIngredientsWidget::layoutGroup);
    fields.Add("collectionCellPrefab", &CollectedIngredientsWidget::collectionCellPrefab);
}

void CollectedIngredientsWidget::OnFirstRun()
{
    AddLootAwards();
    AddPromotionLoot();
    AddIngredients();

    CollectedTitle->Owner().SetActive(cellCount > 0);
    if (const auto grid = layoutGroup.As<Engine::GridLayout>(); grid && cellCount == 1) {
        grid->FixColumns(COLUMNS_FOR_ONE_CELL);
    }
}

void CollectedIngredientsWidget::AddLootAwards()
{
    const auto dialog = Owner().Find<GameOverDialog>();
    if (!dialog) {
        return;
    }
    for (const auto& [item, count] : dialog->GetLootAwards()) {
        // An award with no quantity gets no cell, so it cannot keep the title visible on its own.
        if (count > 0) {
            AddCell(*item, count);
        }
    }
}

void CollectedIngredientsWidget::AddPromotionLoot()
{
    const auto dialog = Owner().Find<GameOverDialog>();
    if (!dialog) {
        return;
    }
    // A listener calls this for each sprite it wants shown. The cell starts at the statistic's
    // present value and follows it from then on, while cells from AddCell keep a fixed count.
    const auto addCell = [this](Engine::Sprite* sprite, const IStatistic* statistic) {
        Meta::IPlayerStats& stats = Profile().GetStats();
        const auto cell = Instantiate(collectionCellPrefab, layoutGroup->Owner());
        cell->SetSpriteAndQuantity(sprite, stats.Value(statistic));
        stats.OnStatChanged(statistic).Add(cell.Get(), &CollectionCell::UpdateDisplayFromStatChanged);
        ++cellCount;
    };
    App::EventManager().SendEvent(Events::PromotionLootRequested{dialog->Won(), addCell});
}

void CollectedIngredientsWidget::AddIngredients()
{
    // Duplicates are tallied by pointer: A, B, A gives two cells, A with 2 and B with 1.
    Engine::OrderedMap<const InventoryItem*, int> counts;
    for (const InventoryItem* ingredient : Metagame().CollectedIngredients()) {
        ++counts[ingredient];
    }
    for (const auto& [ingredient, count] : counts) {
        AddCell(*ingredient, count);
    }
}

void CollectedIngredientsWidget::AddCell(const IInventoryItem& item, int count)
{
    Instantiate(collectionCellPrefab, layoutGroup->Owner())->SetItemAndQuantity(item, count);
    ++cellCount;
}

} // namespace Tessarine
