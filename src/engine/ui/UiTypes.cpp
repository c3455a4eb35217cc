/*
 * Enters the UI component classes in the type registry, grouped as canvas-level parts, graphics,
 * controls and layout.
 */
#include "engine/ui/UiTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/ui/Afterimage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputCover.h"
#include "engine/ui/Label.h"
#include "engine/ui/Mask.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Deliberate.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/layout/Fitters.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LineLayout.h"

namespace Engine {

// Control is not registered itself: it has no public constructor, and derived classes such as
// Button and Slider take in its described fields through Base. A new component with its own
// Describe needs its header above and a place in one of these lists.
void RegisterUiTypes(TypeRegistry& types)
{
    types.Add<Canvas, CanvasGroup, CanvasScaler, InputCover, Mask>();
    types.Add<Afterimage, HitArea, Image, ImageGradient, Label, RawImage>();
    types.Add<Button, Deliberate, InputField, Scrollbar, ScrollView, Slider, Toggle>();
    types.Add<AspectFitter, ColumnLayout, GridLayout, LayoutElement, RowLayout, SizeFitter>();
}

} // namespace Engine
