#include "features/charms/CharmTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "features/charms/CharmColor.h"
#include "features/charms/CharmSetCollectionTracker.h"
#include "features/charms/CharmSetDescription.h"
#include "features/charms/CharmWidget.h"
#include "features/charms/StaticCharmList.h"
#include "features/charms/chests/CharmRewardChest.h"
#include "features/charms/chests/CharmRewardChestControlData.h"
#include "features/charms/screens/keyboard/CharmCategoryContainer.h"
#include "features/charms/screens/keyboard/CharmInputField.h"
#include "features/charms/screens/keyboard/CharmKeyboard.h"
#include "features/charms/screens/keyboard/CharmTagDisplay.h"

namespace Tessarine {

void RegisterCharmTypes(Engine::TypeRegistry& types)
{
    types.Add<CharmDescription, CharmList, CharmSetDescription, CharmSetListDescription>();
    types.Add<CharmCategoryDescription, CharmCategoryList, CharmColor, CharmColorList>();
    types.Add<CharmRewardChest, CharmChestList, CharmRewardChestControlData>();
    types.Add<CharmSetCollectionTracker, CharmWidget>();
    types.Add<CharmKeyboard, CharmInputField, CharmCategoryContainer, CategoryIcon, CharmTagDisplay>();
}

} // namespace Tessarine
