#include "app/AppTypes.h"

#include "app/ObjectPoolManager.h"
#include "app/TzvApp.h"
#include "app/flow/HomeMenu.h"
#include "app/localization/AutomatedLocalizationStringProcessor.h"
#include "app/localization/Language.h"
#include "app/platform/LODKill.h"
#include "app/platform/notifications/NotificationCategories.h"
#include "app/startup/CleanupMemory.h"
#include "app/startup/HockeyAppInitializer.h"
#include "app/startup/SceneTrampoline.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

void RegisterAppTypes(Engine::TypeRegistry& types)
{
    types.Add<TzvApp, SceneTrampoline, HockeyAppInitializer, CrashReporter, CleanupMemory, ObjectPoolManager>();
    types.Add<HomeMenu, HomeMenuLoader, SendMainMenuLoadedMessage>();
    types.Add<LODKill, LODKillAnimation, Content::NotificationCategory, Content::NotificationCategoryList>();
    types.Add<Language, AutomatedLocalizationStringProcessor>();
    types.AddAs<AutomatedLocalizationStringProcessor>("Localize");
}

} // namespace Tessarine
