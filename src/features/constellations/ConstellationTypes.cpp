/*
 * Adds the constellation feature's assets and components to the registry that the caller passes
 * in. Gathering them in one function means that a new type needs its header included here and its
 * name added to one of the calls, while callers stay as they are. The function keeps no state of
 * its own.
 */
#include "features/constellations/ConstellationTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/constellations/Constellations.h"
#include "features/constellations/screens/ConstellationFUE.h"
#include "features/constellations/screens/ConstellationsScene.h"
#include "features/constellations/screens/ConstellationsStarCounterDisplay.h"
#include "features/constellations/screens/dialogs/ConstellationCompleteDialog.h"
#include "features/constellations/screens/dialogs/ConstellationNotices.h"
#include "features/constellations/screens/dialogs/ConstellationRewardItemCell.h"
#include "features/constellations/screens/dialogs/SubConstellationCompleteDialog.h"
#include "features/constellations/screens/editing/SubConstellationEditController.h"
#include "features/constellations/screens/panel/ConstellationButtons.h"
#include "features/constellations/screens/panel/ConstellationsHUD.h"
#include "features/constellations/screens/panel/ConstellationsHeader.h"
#include "features/constellations/screens/picture/ConstellationController.h"
#include "features/constellations/screens/picture/ConstellationLoader.h"
#include "features/constellations/screens/picture/StarConnection.h"
#include "features/constellations/screens/picture/SubConstellationEditorStar.h"
#include "features/constellations/screens/prototype/UIConstellation.h"
#include "features/constellations/screens/prototype/UIConstellationElements.h"

namespace Tessarine {

void RegisterConstellationTypes(Engine::TypeRegistry& types)
{
    // The asset types: a constellation and the two lists. RewardPack and BigStar are absent
    // because they are plain values inside a constellation, and the saved record is absent because
    // it is a persistable and not an asset.
    types.Add<ConstellationDescription, ConstellationList, UnlockableItemList>();

    types.Add<ConstellationsSceneInitializer, SkyParallax, ConstellationFUE, Ui::ConstellationsStarCounterDisplay>();
    types.Add<ConstellationsHUD, ConstellationsHeader, ConstellationButton, ConstellationShowHideButton>();
    types.Add<ConstellationLoader, ConstellationController, SubConstellationController, SubConstellationStar,
              SubConstellationEditorStar, StarConnection>();
    // The qualifiers differ because the two preview dialogs live directly in Tessarine, and the
    // other four types in its Ui namespace.
    types.Add<Ui::ConstellationCompleteDialog, Ui::SubConstellationCompleteDialog, Ui::IntroduceConstellationDialog,
              Ui::ConstellationRewardItemCell, ConstellationRewardPreviewDialog, SubConstellationRewardPreviewDialog>();
    // Added with no condition, so the editing types are registered wherever the rest are.
    types.Add<ConstellationEditor, SubConstellationEditController>();

    using namespace Proto::Constellations;
    // The using directive above affects name lookup only from its own place onward, so the
    // prototype's names cannot clash with those in the earlier calls.
    types.Add<UIConstellation, UIConstellationLine, UIConstellationStar, CelebrationPrefab>();
}

} // namespace Tessarine
