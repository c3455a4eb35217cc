/*
 * Keeps a label in step with the player's balance of one inventory item. After the first run,
 * changes reach it through the inventory's event, and newly loaded network data makes it read the
 * balance again. For a collect animation, the caller turns updates off before the balance changes,
 * then plays the animation, which turns them back on.
 */
#include "store/widgets/CurrencyWidget.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "content/items/InventoryItem.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"
#include "store/widgets/WidgetSupport.h"

namespace Tessarine {

void CurrencyWidget::Describe(Engine::Fields<CurrencyWidget>& fields)
{
    fields.Add("staticIcon", &CurrencyWidget::staticIcon);
    fields.Add("Currency", &CurrencyWidget::Currency);
    fields.Add("QuantityLabel", &CurrencyWidget::QuantityLabel);
    fields.Add("CurrencyIcon", &CurrencyWidget::CurrencyIcon);
    fields.Add("AddButton", &CurrencyWidget::AddButton);
    fields.Add("CollectionAnimator", &CurrencyWidget::CollectionAnimator);
    fields.Method("OnClick", &CurrencyWidget::OnClick);
}

Engine::Handle<CurrencyWidget> CurrencyWidget::LastInstance()
{
    return NewestWidget<CurrencyWidget>();
}

void CurrencyWidget::OnFirstRun()
{
    // LastInstance picks from this list, so a widget cannot be found before its first run.
    LiveWidgets<CurrencyWidget>().emplace_back(this);
    if (!staticIcon) {
        CurrencyIcon->SetSprite(Engine::Handle<Engine::Sprite>(Currency->SpriteSupplemental()));
    }
    SetCurrencyTextToCurrent();
    Inventory().OnInventoryChanged.Add(this, &CurrencyWidget::HandleOnInventoryChanged);
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(
        this, [this](auto&) { SetCurrencyTextToCurrent(); });
    updatesDisabled = false;
}

void CurrencyWidget::HandleOnInventoryChanged(const IInventoryItem* item, int quantity)
{
    // The item is matched by address, so Currency must be the very object the inventory reports.
    if (!updatesDisabled && item == Currency) {
        SetCurrencyText(quantity);
    }
}

void CurrencyWidget::SetCurrencyText(int value)
{
    QuantityLabel->SetText(App::Localizer().FormatNumber(value));
}

void CurrencyWidget::SetCurrencyTextToCurrent()
{
    SetCurrencyText(Inventory().QuantityInInventory(Currency));
}

void CurrencyWidget::DisableUpdates(bool disable)
{
    updatesDisabled = disable;
    // Changes missed in the meantime are caught up in one step: if 100 grew to 150, the label goes
    // straight to 150.
    if (!disable) {
        SetCurrencyTextToCurrent();
    }
}

void CurrencyWidget::EnableAddButton(bool enable)
{
    AddButton->SetActive(enable);
}

void CurrencyWidget::OnClick()
{
    Hud::Instance()->ShowCoinStore("Map Coin HUD", true);
}

void CurrencyWidget::PlayCollectAnimation()
{
    if (IsActiveAndEnabled()) {
        StartRoutine(Collect());
    } else {
        // No animation will run to lift the freeze, so it is lifted here; otherwise the label
        // would keep the old balance.
        DisableUpdates(false);
    }
}

Engine::Routine CurrencyWidget::Collect()
{
    co_await PlayCollectState(CollectionAnimator);
    DisableUpdates(false);
}

} // namespace Tessarine
