/*
 * Enlarges a target object once by a factor, remembers the size it had before, and gives that size
 * back on destruction.
 */
#include "ui/widgets/input/UIButtonHitbox.h"

namespace Tessarine {

void UIButtonHitbox::Describe(Engine::Fields<UIButtonHitbox>& fields)
{
    fields.Add("AutoAcquireTransform", &UIButtonHitbox::AutoAcquireTransform);
    fields.Add("TargetTransform", &UIButtonHitbox::TargetTransform);
    fields.Add("ScaleTo", &UIButtonHitbox::ScaleTo);
}

void UIButtonHitbox::OnFirstRun()
{
    if (!TargetTransform && AutoAcquireTransform) {
        TargetTransform = Owner();
    }
    if (TargetTransform) {
        originalSize = TargetTransform->Size();
        TargetTransform->SetSize(*originalSize * ScaleTo);
    }
}

void UIButtonHitbox::OnDestroy()
{
    // An empty `originalSize` means that OnFirstRun resized nothing, so there is nothing to give
    // back.
    if (TargetTransform && originalSize) {
        TargetTransform->SetSize(*originalSize);
    }
}

} // namespace Tessarine
