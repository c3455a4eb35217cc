#include "store/widgets/CurrencyWidget.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "app/ui/Hud.h"
#include "content/items/InventoryItem.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "profile/IPlayerProfile.h"
#include "store/widgets/CollectAnimation.h"

namespace Tessarine {
namespace {

std::vector<Engine::Handle<CurrencyWidget>>& Instances()
{
    static std::vector<Engine::Handle<CurrencyWidget>> instances;
    std::erase(instances, nullptr);
    return instances;
}

} // namespace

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
    return Instances().empty() ? nullptr : Instances().back();
}

void CurrencyWidget::OnFirstRun()
{
    Instances().emplace_back(this);
    if (!staticIcon) {
        CurrencyIcon->SetSprite(Engine::Handle<Engine::Sprite>(Currency->SpriteSupplemental()));
    }
    SetCurrencyTextToCurrent();
    App::LocalPlayer().Profile().GetInventory().OnInventoryChanged.Add(this, &CurrencyWidget::HandleOnInventoryChanged);
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(
        this, [this](auto&) { SetCurrencyTextToCurrent(); });
    updatesDisabled = false;
}

void CurrencyWidget::HandleOnInventoryChanged(const IInventoryItem* item, int quantity)
{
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
    SetCurrencyText(App::LocalPlayer().Profile().GetInventory().QuantityInInventory(Currency));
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
        SetCurrencyTextToCurrent();
        updatesDisabled = false;
    }
}

Engine::Routine CurrencyWidget::Collect()
{
    co_await PlayCollectState(CollectionAnimator);
    SetCurrencyTextToCurrent();
    updatesDisabled = false;
}

} // namespace Tessarine
