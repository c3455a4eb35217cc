/*
 * Shows the map's entry to the daily hub while at least one of its pages is unlocked, and lets a
 * lesson choose the page it opens on. Initialize publishes the button through a global handle,
 * which the lesson script uses to reach the widget.
 */
#include "features/rewards/screens/hub/DailyHubButton.h"

#include "features/rewards/screens/DailyFeatures.h"
#include "features/rewards/screens/hub/LiveHubWidget.h"
#include "shell/hud/Hud.h"

namespace Tessarine {

namespace {
constinit Engine::Handle<DailyHubButton> instance;
}

void DailyHubButton::Describe(Engine::Fields<DailyHubButton>& fields)
{
    fields.Base<MapHUDButton>();
    fields.Add("widget", &DailyHubButton::widget);
}

Engine::Handle<DailyHubButton> DailyHubButton::Instance()
{
    return instance;
}

void DailyHubButton::Initialize(Map::MapHUDClickHandler handler)
{
    MapHUDButton::Initialize(std::move(handler));
    instance = this;
    widget->SetPrefab(Hud::Instance()->GetDailyHubPrefab());
    // An unlock can open the first page while the map is showing.
    Inventory().OnInventoryItemUnlocked.Add(this, [this](auto) { UpdateVisibility(); });
    UpdateVisibility();
}

void DailyHubButton::OpenHub() const
{
    widget->HandleClick();
}

void DailyHubButton::UpdateVisibility()
{
    Owner().SetActive(DailyFeatures::IsChickenUnlocked() || DailyFeatures::IsChallengeUnlocked() ||
                      DailyFeatures::IsQuestionUnlocked());
}

void DailyHubLessonScript::Describe(Engine::Fields<DailyHubLessonScript>& fields)
{
    fields.Add("page", &DailyHubLessonScript::page);
}

void DailyHubLessonScript::OnCreate()
{
    // Without a button there is nothing to override, and widget stays empty for OnDestroy.
    if (const auto button = DailyHubButton::Instance()) {
        widget = button->widget;
        widget->SetFueOverrideIndex(page);
    }
}

void DailyHubLessonScript::OnDestroy()
{
    // The widget may be gone before the lesson ends; otherwise the override must be lifted, or it
    // would outlast the lesson.
    if (widget) {
        widget->SetFueOverrideIndex(LiveHubWidget::NO_OVERRIDE);
    }
}

} // namespace Tessarine
