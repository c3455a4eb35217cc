/*
 * Sets the vertical scrollbar's visibility once, on creation, from a flag that defaults to hiding
 * it. Without a scroll view on the same object it does nothing.
 */
#include "ui/widgets/ScrollRectOptions.h"

#include "engine/ui/controls/ScrollView.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

void ScrollRectOptions::Describe(Engine::Fields<ScrollRectOptions>& fields)
{
    fields.Add("scrollBarWebGLOnly", &ScrollRectOptions::scrollBarWebGLOnly);
}

void ScrollRectOptions::OnCreate()
{
    if (const auto scrollView = Owner().Find<Engine::ScrollView>()) {
        UIUtils::SafeSetActive(scrollView->VerticalScrollbar(), !scrollBarWebGLOnly);
    }
}

} // namespace Tessarine
