/*
 * Enters the app's components and assets in the type registry that the caller passes in.
 */
#include "app/AppTypes.h"

#include "app/ObjectPoolManager.h"
#include "app/localization/AutomatedLocalizationStringProcessor.h"
#include "app/localization/Language.h"
#include "app/platform/LODKill.h"
#include "app/platform/notifications/NotificationCategories.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

void RegisterAppTypes(Engine::TypeRegistry& types)
{
    types.Add<ObjectPoolManager>();
    types.Add<LODKill, LODKillAnimation, Content::NotificationCategory, Content::NotificationCategoryList>();
    types.Add<Language, AutomatedLocalizationStringProcessor>();
    // Gives the processor a second, shorter name in addition to its registration above, so both
    // entries lead to the same class.
    types.AddAs<AutomatedLocalizationStringProcessor>("Localize");
}

} // namespace Tessarine
