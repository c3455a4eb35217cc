/*
 * Makes the content description classes and their list types known to the type registry, in one
 * call that names them group by group.
 */
#include "content/ContentTypes.h"

#include "content/descriptors/Descriptors.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LevelDescription.h"
#include "content/levels/LimitDescription.h"
#include "content/maps/Counters.h"
#include "content/maps/Currencies.h"
#include "content/maps/Languages.h"
#include "content/maps/LossDescriptions.h"
#include "content/maps/ReferencedItems.h"
#include "content/maps/SpawnInjectorSequences.h"
#include "content/maps/SpawnPalettes.h"
#include "content/maps/Stats.h"
#include "content/maps/TemporalItems.h"
#include "content/maps/UpgradeItems.h"
#include "content/meta/AchievementDescription.h"
#include "content/meta/AutoMatchDescription.h"
#include "content/meta/DeviceCapsList.h"
#include "content/meta/GradientColorList.h"
#include "content/meta/MatchScoreDescription.h"
#include "content/meta/MetagameDescription.h"
#include "content/meta/PayoutCurve.h"
#include "content/meta/QuestionDescription.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

// The types are given as template arguments, so each class has to be complete here, which is why
// the headers above are included and forward declarations would not do. A new content class that
// data should be able to name needs its header and an entry in one of these groups.
void RegisterContentTypes(Engine::TypeRegistry& types)
{
    types.Add<Descriptor, Content::DescriptorList>();
    types.Add<CounterDescription, CounterList, StatDescription, StatList>();
    types.Add<InventoryItem, UnlockableInventoryItem, InventoryItemList, UpgradeItem, UpgradeItemList>();
    types.Add<TemporalItem, TemporalMultiplierItem, TemporalItemList, LanguageList>();
    // For spawning, the lists alone are registered at this place, whereas most other groups name
    // the entries together with their list.
    types.Add<SpawnPaletteList, SpawnPaletteSequenceList, SpawnInjectorSequenceList>();
    types.Add<GoalDescription, LimitDescription, LossDescription, LossDescriptionList>();
    types.Add<LevelDescription, CampaignDescription, CampaignList>();
    types.Add<MetagameDescription, DeviceCapsList, PayoutCurve, AchievementDescription, AchievementList>();
    types.Add<QuestionDescription, QuestionListDescription, QuestionScheduleDescription>();
    types.Add<AutoMatchDescription, MatchScoreDescription, GradientColorList>();
}

} // namespace Tessarine
