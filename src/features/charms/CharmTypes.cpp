/*
 * Adds the charm feature's types to the TypeRegistry that the caller passes in, grouped by their
 * part of the feature: content assets, chests, widgets, the keyboard, the hub, the treasure chest
 * screens and the store. Nothing is kept here; the one function makes a run of Add calls. A type
 * is named as a template argument, so its declaration must come from the headers above.
 */
#include "features/charms/CharmTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "features/charms/CharmColor.h"
#include "features/charms/CharmSetCollectionTracker.h"
#include "features/charms/CharmSetDescription.h"
#include "features/charms/CharmWidget.h"
#include "features/charms/StaticCharmList.h"
#include "features/charms/chests/CharmRewardChest.h"
#include "features/charms/chests/CharmRewardChestControlData.h"
#include "features/charms/chests/StoreChestManager.h"
#include "features/charms/screens/chests/CharmPrizeReward.h"
#include "features/charms/screens/chests/FirstChestScript.h"
#include "features/charms/screens/chests/TreasureChest.h"
#include "features/charms/screens/chests/TreasureChestLiveHubWidget.h"
#include "features/charms/screens/chests/TreasureChestLock.h"
#include "features/charms/screens/chests/TreasureChestRewardScreen.h"
#include "features/charms/screens/chests/TreasureChestSpawner.h"
#include "features/charms/screens/collection/CharmsHubPage.h"
#include "features/charms/screens/collection/CharmsInventory.h"
#include "features/charms/screens/collection/CharmsTooltip.h"
#include "features/charms/screens/keyboard/CharmCategoryContainer.h"
#include "features/charms/screens/keyboard/CharmInputField.h"
#include "features/charms/screens/keyboard/CharmKeyboard.h"
#include "features/charms/screens/keyboard/CharmTagDisplay.h"
#include "features/charms/screens/store/StoreChestCell.h"
#include "features/charms/screens/store/StoreChestsPage.h"

namespace Tessarine {

void RegisterCharmTypes(Engine::TypeRegistry& types)
{
    // A list is registered beside its items, because it is an asset in its own right:
    // CharmSetListDescription, for one, has its own Describe with the setList field.
    types.Add<CharmDescription, CharmList, CharmSetDescription, CharmSetListDescription>();
    types.Add<CharmCategoryDescription, CharmCategoryList, CharmColor, CharmColorList>();
    types.Add<CharmRewardChest, CharmChestList, CharmRewardChestControlData>();
    // Both are scene components, and their private fields reach the engine through the static
    // Describe that each declares.
    types.Add<CharmSetCollectionTracker, CharmWidget>();
    types.Add<CharmKeyboard, CharmInputField, CharmCategoryContainer, CategoryIcon, CharmTagDisplay>();
    types.Add<CharmsHubPageContentController, CharmsInventory, CharmsInventoryContainer, CharmsInventoryTabButton>();
    types.Add<CharmsSetWidget, CharmsTooltip, CharmsTooltipController>();
    types.Add<CharmsHubWidget, CharmsLiveHubBadgeChecker, CharmsNavButtonLockChecker>();
    types.Add<TreasureChest, TreasureChestLock, TreasureChestSpawner, CharmPrizeReward, FirstChestScript>();
    types.Add<TreasureChestRewardPanel, TreasureChestRewardDialog, TreasureChestLiveHubWidget>();
    types.Add<EmptyTreasureChestPanel, EmtpyTreasureChestInfoDialog>();
    types.Add<StoreChestManager, StoreChestsPage, StoreChestCell>();
}

} // namespace Tessarine
