/*
 * Fills the engine's shared type registry by passing it to one registration function per area of
 * the game. Each area lists its own classes, so this code depends on the areas and not on what
 * they contain.
 */
#include "shell/GameTypes.h"

#include "app/AppTypes.h"
#include "audio/AudioTypes.h"
#include "board/animation/BoardAnimationTypes.h"
#include "board/elements/BoardElementTypes.h"
#include "board/model/BoardModelTypes.h"
#include "board/view/BoardViewTypes.h"
#include "content/ContentTypes.h"
#include "content/bundles/BundleTypes.h"
#include "devtools/DevToolsTypes.h"
#include "engine/reflect/TypeRegistry.h"
#include "features/charms/CharmTypes.h"
#include "features/constellations/ConstellationTypes.h"
#include "features/crafting/CraftingTypes.h"
#include "features/rewards/RewardTypes.h"
#include "level/LevelTypes.h"
#include "map/MapTypes.h"
#include "profile/ProfileTypes.h"
#include "sdk/SdkTypes.h"
#include "services/ServicesTypes.h"
#include "shell/ShellTypes.h"
#include "social/SocialTypes.h"
#include "store/StoreTypes.h"
#include "telemetry/TelemetryTypes.h"
#include "tutorial/TutorialTypes.h"
#include "ui/UiTypes.h"

namespace Tessarine {

void RegisterGameTypes()
{
    Engine::TypeRegistry& types = Engine::TypeRegistry::Instance();
    // A new area needs its header above and a call here, or its classes stay unknown to data. The
    // calls are explicit because a linker may drop self-registering static objects from a library
    // when nothing refers to them.
    RegisterAppTypes(types);
    RegisterShellTypes(types);
    RegisterUiTypes(types);
    RegisterAudioTypes(types);
    RegisterBoardAnimationTypes(types);
    // Qualified because this function is declared in `View`, while the others are found without a
    // qualifier.
    View::RegisterBoardElementTypes(types);
    RegisterBoardModelTypes(types);
    RegisterBoardViewTypes(types);
    RegisterBundleTypes(types);
    RegisterContentTypes(types);
    RegisterLevelTypes(types);
    RegisterMapTypes(types);
    RegisterTutorialTypes(types);
    RegisterProfileTypes(types);
    RegisterCharmTypes(types);
    RegisterConstellationTypes(types);
    RegisterCraftingTypes(types);
    RegisterRewardTypes(types);
    RegisterDevToolsTypes(types);
    RegisterSdkTypes(types);
    RegisterServicesTypes(types);
    RegisterSocialTypes(types);
    RegisterStoreTypes(types);
    RegisterTelemetryTypes(types);
}

} // namespace Tessarine
