/*
 * Hands the component types of the dialogs, the widgets and the back key to the engine's type
 * registry, in one function that is called with the registry to fill.
 */
#include "ui/UiTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "ui/BackButton.h"
#include "ui/ScreenFade.h"
#include "ui/dialogs/Dialog.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/Checkmark.h"
#include "ui/widgets/CollectionCell.h"
#include "ui/widgets/RewardMoment.h"
#include "ui/widgets/SceneHelpers.h"
#include "ui/widgets/ScrollRectOptions.h"
#include "ui/widgets/TabSparkle.h"
#include "ui/widgets/Tabs.h"
#include "ui/widgets/TimerDisplay.h"
#include "ui/widgets/gradients/MultiStateUIGradient.h"
#include "ui/widgets/input/DetectOutsideClick.h"
#include "ui/widgets/input/LongPressDetector.h"
#include "ui/widgets/input/PointerRelays.h"
#include "ui/widgets/input/UIButtonHitbox.h"
#include "ui/widgets/masks/ImageAlphaSplitTextureSetter.h"
#include "ui/widgets/masks/MaskController.h"
#include "ui/widgets/motion/AnimatorHelpers.h"
#include "ui/widgets/motion/FadeCanvasGroup.h"
#include "ui/widgets/motion/GlidingPlace.h"
#include "ui/widgets/motion/UITween.h"
#include "ui/widgets/motion/VerticalSlider.h"

namespace Tessarine {

// To add a type, include its header above and name it in one of the calls. One header can bring
// several types, as Dialog.h does with Dialog, OpenDialog, DialogPart and FadeWhileCovered.
// DialogDestructionNotifier is not in the list: DialogManager::ShowDialog adds it from code.
void RegisterUiTypes(Engine::TypeRegistry& types)
{
    types.Add<Meta::BackButton, Meta::BackButtonMonitor, ScreenFade>();
    types.Add<DialogManager, Dialog, OpenDialog, DialogPart, FadeWhileCovered, GenericDialog, GenericYesNoDialog>();
    types.Add<LeavingPicture, HasLeft>();
    // Ui and UI are two namespaces that differ only in case. TabSparkle and LongPressDetector
    // belong to the first, TimerDisplay and UITween to the second, so the prefix must be copied
    // with care.
    types.Add<Checkmark, CollectionCell, ScrollRectOptions, TabContainer, TabItem, Ui::TabSparkle, UI::TimerDisplay>();
    types.Add<MultiStateUIGradient, DetectOutsideClick, RewardMoment>();
    types.Add<DragHandlerHelper, DragNotifier, PointerEventHandlerHelper, UIButtonDelegate, UIButtonHitbox>();
    types.Add<Ui::LongPressDetector, ImageAlphaSplitTextureSetter, MaskController>();
    types.Add<AnimationRandomOffset, AnimatorIgnoreTimeScale, DestroyAnimationEventHandler>();
    types.Add<FadeCanvasGroup, GlidingPlace, UI::UITween, VerticalSlider>();
    types.Add<DelayActivate, EditorOnlyObject, InstantiateOnAwake, SceneObjectMonitor, SelfDestruct>();
    types.Add<ConvertToUI, Replay, SortingLayerExposed>();
}

} // namespace Tessarine
