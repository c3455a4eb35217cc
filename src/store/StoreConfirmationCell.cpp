/*
 * Fills one cell of a confirmation with an item's icon and an amount, written as a time for
 * temporal items and as a plain number for the rest.
 */
#include "store/StoreConfirmationCell.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "content/items/ItemInterfaces.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace Tessarine {

void StoreConfirmationCell::Describe(Engine::Fields<StoreConfirmationCell>& fields)
{
    fields.Add("_itemImage", &StoreConfirmationCell::itemImage);
    fields.Add("_countText", &StoreConfirmationCell::countText);
}

void StoreConfirmationCell::Initialize(const IIconItem& iconItem, int count)
{
    itemImage->SetSprite(Engine::Handle<Engine::Sprite>(iconItem.GetIcon()));
    if (const auto* timed = dynamic_cast<const ITemporalItem*>(&iconItem)) {
        // The count multiplies the default duration: 3 of a 30-minute item read as 90 minutes.
        countText->SetText(App::Localizer().GetTimeString(timed->DefaultInitialDuration() * count, 2, false, true));
    } else {
        countText->SetText(std::to_string(count));
    }
}

} // namespace Tessarine
