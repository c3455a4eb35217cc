/*
 * On creation, hides the vertical scroll bar of the scroll view on its object if
 * scrollBarWebGLOnly is set, and shows it otherwise.
 */
#include "app/ui/widgets/ScrollRectOptions.h"

#include "app/ui/widgets/UIUtils.h"
#include "engine/ui/controls/ScrollView.h"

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
