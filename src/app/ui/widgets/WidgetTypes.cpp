/*
 * Puts the reusable widget components into the type registry that the caller passes in. They range
 * from tabs, timers and gradients to pointer input, masks, motion and small scene helpers. The
 * function makes no objects and keeps nothing itself, so its whole effect is on the registry. Each
 * type must be complete at this point, which is why the headers are included rather than forward
 * declared.
 */
#include "app/ui/widgets/WidgetTypes.h"

#include "app/ui/widgets/Checkmark.h"
#include "app/ui/widgets/CollectionCell.h"
#include "app/ui/widgets/SceneHelpers.h"
#include "app/ui/widgets/ScrollRectOptions.h"
#include "app/ui/widgets/TabSparkle.h"
#include "app/ui/widgets/Tabs.h"
#include "app/ui/widgets/TimerDisplay.h"
#include "app/ui/widgets/gradients/BackgroundGradients.h"
#include "app/ui/widgets/gradients/MultiStateUIGradient.h"
#include "app/ui/widgets/input/LongPressDetector.h"
#include "app/ui/widgets/input/PointerRelays.h"
#include "app/ui/widgets/input/UIButtonHitbox.h"
#include "app/ui/widgets/masks/ImageAlphaSplitTextureSetter.h"
#include "app/ui/widgets/masks/MaskController.h"
#include "app/ui/widgets/motion/AnimatorHelpers.h"
#include "app/ui/widgets/motion/FadeCanvasGroup.h"
#include "app/ui/widgets/motion/UITween.h"
#include "app/ui/widgets/motion/VerticalSlider.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

void RegisterWidgetTypes(Engine::TypeRegistry& types)
{
    // Ui::TabSparkle and UI::TimerDisplay sit in two namespaces that differ only in case, so the
    // qualifier has to match the header exactly.
    types.Add<Checkmark, CollectionCell, ScrollRectOptions, TabContainer, TabItem, Ui::TabSparkle, UI::TimerDisplay>();
    types.Add<BackgroundGradientController, BackgroundGradientRenderer, MultiStateUIGradient, TutorialLevelGradient>();
    types.Add<DragHandlerHelper, DragNotifier, PointerEventHandlerHelper, UIButtonDelegate, UIButtonHitbox>();
    types.Add<Ui::LongPressDetector, ImageAlphaSplitTextureSetter, MaskController>();
    types.Add<AnimationRandomOffset, AnimatorIgnoreTimeScale, DestroyAnimationEventHandler>();
    types.Add<FadeCanvasGroup, UI::UITween, VerticalSlider>();
    // These act on scene objects in general rather than on one kind of control.
    types.Add<DelayActivate, EditorOnlyObject, InstantiateOnAwake, SceneObjectMonitor, SelfDestruct>();
    types.Add<ConvertToUI, Replay, SortingLayerExposed>();
}

} // namespace Tessarine
