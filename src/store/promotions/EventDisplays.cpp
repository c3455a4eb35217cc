/*
 * Shows a running event's icon and token counts. StatCounterDisplay follows a profile statistic
 * that its owner sets, while PromotionTokenCounter and EventIcon ask static hooks once, as they
 * are created. A hook must therefore be answered before the component appears, since a later
 * answer changes nothing on it. With no answer the icon stays as the template has it and the token
 * count stays zero.
 */
#include "store/promotions/EventDisplays.h"

#include "content/items/StatDescription.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/util/Numbers.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "store/promotions/EventPromotionIconAvailableDisplay.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {
namespace {

Meta::IPlayerStats& PlayerStats()
{
    return Profile().GetStats();
}

int StarsJustWon()
{
    const Meta::IMetagame& metagame = Metagame();
    return metagame.justWon() ? metagame.latestWinStars() : 0;
}

} // namespace

void StatCounterDisplay::Describe(Engine::Fields<StatCounterDisplay>& fields)
{
    fields.Add("numberText", &StatCounterDisplay::numberText);
    fields.Add("displayAnimator", &StatCounterDisplay::displayAnimator);
    fields.Add("autoUpdateWithStatChanges", &StatCounterDisplay::autoUpdateWithStatChanges);
}

void StatCounterDisplay::SetStat(const IStatistic* statistic)
{
    // The handler leaves the old statistic before it joins the new one, so setting the same
    // statistic twice still leaves one handler. Without autoUpdateWithStatChanges the label waits
    // for a caller to update it.
    PlayerStats().OnStatChanged(std::exchange(trackingProfileStat, statistic)).RemoveAll(this);
    if (autoUpdateWithStatChanges) {
        PlayerStats().OnStatChanged(statistic).Add(this, &StatCounterDisplay::OnStatChanged);
        UpdateTextToStatValue();
    }
}

void StatCounterDisplay::OnStatChanged(const IStatistic* /*statistic*/, int value)
{
    UpdateText(value);
    if (displayAnimator) {
        displayAnimator->SetTrigger("Update");
        displayAnimator->Play("Ping");
    }
}

void StatCounterDisplay::UpdateText(int value)
{
    numberText->SetText(std::to_string(value));
}

void StatCounterDisplay::UpdateTextToStatValue()
{
    UpdateText(PlayerStats().Value(trackingProfileStat));
}

void StatCounterDisplay::UpdateTextToValueBeforeSession()
{
    const Meta::IPlayerStats& stats = PlayerStats();
    // Both tracked statistics must be set by now. With a total of 50, of which the session brought
    // 8, this shows 42.
    UpdateText(Engine::Numbers::WrapSub(stats.Value(trackingProfileStat), stats.Value(trackingGameSessionStat)));
}

void PromotionTokenCounter::Describe(Engine::Fields<PromotionTokenCounter>& fields)
{
    fields.Add("counterLabel", &PromotionTokenCounter::counterLabel);
    fields.Add("counterImage", &PromotionTokenCounter::counterImage);
    fields.Add("hiddenWithoutTokens", &PromotionTokenCounter::hiddenWithoutTokens);
    fields.Add("totalStat", &PromotionTokenCounter::totalStat);
    fields.Add("lastGift", &PromotionTokenCounter::lastGift);
}

Engine::Query<const IStatistic*>& PromotionTokenCounter::GetPromotionCounter()
{
    static Engine::Query<const IStatistic*> hook;
    return hook;
}

Engine::Query<Engine::Sprite*>& PromotionTokenCounter::GetPromotionIcon()
{
    static Engine::Query<Engine::Sprite*> hook;
    return hook;
}

void PromotionTokenCounter::OnCreate()
{
    if (const auto statistic = GetPromotionCounter()(); statistic && counterLabel) {
        // Divides the stars' multiplication out again: 12 tokens after a win with 3 stars give 4,
        // and ShowMultiplier(3) then shows 12. Without a fresh win the stars are 0, and the max
        // makes the divisor 1.
        counterValue = PlayerStats().Value(*statistic) / std::max(1, StarsJustWon());
        ShowMultiplier(1);
    }
    if (const auto icon = GetPromotionIcon()(); icon && counterImage) {
        counterImage->SetSprite(Engine::Handle<Engine::Sprite>(*icon));
    }
    UIUtils::SafeSetActive(hiddenWithoutTokens, counterValue > 0 && PlayerStats().Value(totalStat) < lastGift);
}

void PromotionTokenCounter::ShowMultiplier(int multiplier)
{
    // Multiplies the stored count and not the number on show, so calls do not build on each other:
    // from 4, a 2 and then a 3 show 8 and then 12.
    const int displayTotal = multiplier * counterValue;
    counterLabel->SetText(std::to_string(displayTotal));
}

void EventIcon::Describe(Engine::Fields<EventIcon>& fields)
{
    fields.Add("iconType", &EventIcon::iconType);
}

Engine::Query<Engine::Sprite*>& EventIcon::GetPromotionIcon()
{
    static Engine::Query<Engine::Sprite*> hook;
    return hook;
}

Engine::Query<Engine::Sprite*>& EventIcon::GetPromotionIconHighlighter()
{
    static Engine::Query<Engine::Sprite*> hook;
    return hook;
}

void EventIcon::OnCreate()
{
    const auto& hook = iconType == IconType::EVENT_ICON ? GetPromotionIcon() : GetPromotionIconHighlighter();
    // No answer and a null answer come to the same here, and ShowEventSprite ignores null.
    SetEventSprite(hook().value_or(nullptr));
}

void EventIcon::SetEventSprite(Engine::Sprite* sprite)
{
    ShowEventSprite(Owner(), sprite);
}

} // namespace Tessarine
