#include "level/boosts/SingleBoostUnlockDialog.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "content/items/InventoryItem.h"
#include "engine/animation/Animator.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace Tessarine {

void SingleBoostUnlockDialog::Describe(Engine::Fields<SingleBoostUnlockDialog>& fields)
{
    using Self = SingleBoostUnlockDialog;
    fields.Base<Dialog>();
    fields.Add("dialogTitle", &Self::dialogTitle);
    fields.Add("giftAnimator", &Self::giftAnimator);
    fields.Add("itemIcon", &Self::itemIcon);
    fields.Add("itemName", &Self::itemName);
    fields.Add("itemDescription", &Self::itemDescription);
    fields.Method("HandleOpenButtonClick", &Self::HandleOpenButtonClick);
    fields.Method("HandleCloseButtonClick", &Self::HandleCloseButtonClick);
}

void SingleBoostUnlockDialog::OnFirstRun()
{
    dialogTitle->SetText(App::Localizer().GetLocalizedString("BoostUnlocked"));
}

void SingleBoostUnlockDialog::SetItem(const InventoryItem& item)
{
    itemIcon->SetSprite(item.SpriteSupplemental());
    itemName->SetText(item.NameSingular());
    itemDescription->SetText(item.TextDescription());
}

void SingleBoostUnlockDialog::HandleOpenButtonClick()
{
    if (!std::exchange(open, true)) {
        giftAnimator->Play("Closed_to_Open");
    }
}

void SingleBoostUnlockDialog::HandleCloseButtonClick()
{
    AnnounceClosed();
    Close();
}

void SingleBoostUnlockDialog::AnnounceClosed()
{
    closed(*this);
    closed.Clear();
}

} // namespace Tessarine
