/*
 * Fills the download error dialog with one of two sets of texts and takes it away with an
 * animation. Whoever shows it is to call SetAsPreloadDialog, since nothing else here sets the
 * labels.
 */
#include "shell/loading/AssetErrorDialog.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Label.h"

namespace Tessarine {

namespace {

// Position in the animator's clip list, counted from 0, so the closing clip must stay third there.
constexpr std::size_t CLOSING_CLIP = 2;

} // namespace

void AssetErrorDialog::Describe(Engine::Fields<AssetErrorDialog>& fields)
{
    fields.Add("titleText", &AssetErrorDialog::titleText);
    fields.Add("contentText", &AssetErrorDialog::contentText);
    fields.Add("insetText", &AssetErrorDialog::insetText);
    fields.Method("OnCloseClick", &AssetErrorDialog::OnCloseClick);
    fields.Method("Close", &AssetErrorDialog::Close);
}

void AssetErrorDialog::SetAsPreloadDialog(bool isPreload)
{
    const ILocalizer& localizer = App::Localizer();
    localizer.UpdateTextWithLocalizedString(*titleText, isPreload ? preloadTitleLocID : standardTitleLocID);
    localizer.UpdateTextWithLocalizedString(*contentText, isPreload ? preloadContentLocID : standardContentLocID);
    // Both inset ids currently hold the same key, so this label reads alike in either case.
    localizer.UpdateTextWithLocalizedString(*insetText, isPreload ? preloadInsetLocID : standardInsetLocID);
}

void AssetErrorDialog::Close()
{
    const auto animator = Owner().Find<Engine::Animator>();
    animator->SetTrigger("Pop");
    // The delay equals the clip's length, so the object lasts until the animation has played.
    Engine::Destroy(Owner(), animator->Clips().at(CLOSING_CLIP).length);
}

} // namespace Tessarine
