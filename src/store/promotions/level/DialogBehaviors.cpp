/*
 * Brings an event's rewards, dialogs and icons to the end of a level by answering requests, not by
 * changing the dialogs itself. One behaviour listens for the loot request and replies through the
 * callback it carries. The other two put functions into static hooks of LevelHUD,
 * PromotionTokenCounter and EventIcon, which hand out prefabs, a stat or sprites. Those functions
 * read the behaviour's fields at the time of the call, so whatever Activate adds has to be removed
 * in Deactivate before the behaviour goes away.
 */
#include "store/promotions/level/DialogBehaviors.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "content/items/StatDescription.h"
#include "content/levels/LevelDescription.h"
#include "engine/render/Sprite.h"
#include "level/hud/LevelHUD.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "store/StoreEvents.h"
#include "store/promotions/EventDisplays.h"

namespace Tessarine {

void ShowCollectedPromotionGemsBehavior::Describe(Engine::Fields<ShowCollectedPromotionGemsBehavior>& fields)
{
    fields.Add("collectedRewardSprite", &ShowCollectedPromotionGemsBehavior::collectedRewardSprite);
    fields.Add("collectedRewardStat", &ShowCollectedPromotionGemsBehavior::collectedRewardStat);
    fields.Add("showOnLoss", &ShowCollectedPromotionGemsBehavior::showOnLoss);
}

void ShowCollectedPromotionGemsBehavior::Activate(const std::string& /*eventName*/)
{
    App::EventManager().RegisterListenerForEvent<Events::PromotionLootRequested>(
        this, &ShowCollectedPromotionGemsBehavior::OnLootRequested);
}

void ShowCollectedPromotionGemsBehavior::Deactivate()
{
    App::EventManager().UnregisterListenerForEvent<Events::PromotionLootRequested>(
        this, &ShowCollectedPromotionGemsBehavior::OnLootRequested);
}

void ShowCollectedPromotionGemsBehavior::OnLootRequested(const Events::PromotionLootRequested& request)
{
    // Read anew for each request, so the answer follows the stat as it stands when the dialog
    // asks, including what IncrementCounterOnVictory has added to it if both use the same stat.
    const bool hasCollected = Profile().GetStats().Value(collectedRewardStat) > 0;
    // A win qualifies by itself, a loss only with showOnLoss. With nothing collected the request
    // stays unanswered, so no entry with a zero is offered.
    if ((request.IsWin || showOnLoss) && hasCollected && request.ResponseCallback) {
        request.ResponseCallback(collectedRewardSprite, collectedRewardStat);
    }
}

void ReplacePostGameDialogBehavior::Describe(Engine::Fields<ReplacePostGameDialogBehavior>& fields)
{
    using Self = ReplacePostGameDialogBehavior;
    fields.Add("WinPostGameDialogPrefab", &Self::WinPostGameDialogPrefab);
    fields.Add("WinPostGameDialogPrefabNoRewards", &Self::WinPostGameDialogPrefabNoRewards);
    fields.Add("LosePostGameDialogPrefab", &Self::LosePostGameDialogPrefab);
    fields.Add("LosePostGameDialogPrefabNoRewards", &Self::LosePostGameDialogPrefabNoRewards);
    fields.Add("LosePostGameDialogPrefabEventIslandNoRewards", &Self::LosePostGameDialogPrefabEventIslandNoRewards);
    fields.Add("LosePostGameDialogPrefabEventIslandRewards", &Self::LosePostGameDialogPrefabEventIslandRewards);
    fields.Add("DailyChallengeWinPostGameDialogPrefab", &Self::DailyChallengeWinPostGameDialogPrefab);
    fields.Add("DailyChallengeWinPostGameDialogPrefabNoRewards", &Self::DailyChallengeWinPostGameDialogPrefabNoRewards);
    fields.Add("PointOfLossDialogPrefab", &Self::PointOfLossDialogPrefab);
}

void ReplacePostGameDialogBehavior::Activate(const std::string& /*eventName*/)
{
    // This dialog does not depend on the level or its result, so one prefab serves all cases and
    // no selection method is needed.
    LevelHUD::GetPromotionPointOfLossDialog().Add(this, [this] { return PointOfLossDialogPrefab; });
    LevelHUD::GetPromotionPostGameDialog().Add(this, &ReplacePostGameDialogBehavior::GetPostGameDialog);
}

void ReplacePostGameDialogBehavior::Deactivate()
{
    LevelHUD::GetPromotionPointOfLossDialog().RemoveAll(this);
    LevelHUD::GetPromotionPostGameDialog().RemoveAll(this);
}

// Chooses by the result first, then by the kind of level or loss, and last by whether there are
// rewards. A prefab that was not set is returned as an empty handle; no other prefab of the event
// takes its place.
ReplacePostGameDialogBehavior::Template ReplacePostGameDialogBehavior::GetPostGameDialog(LevelType levelType, bool won,
                                                                                         bool lossResetsCampaign,
                                                                                         bool anyRewards) const
{
    // Has to be tested before the general win, which would catch daily challenges too. A lost
    // daily challenge has no prefab of its own and follows the rules for losses.
    if (won && levelType == LevelType::DailyChallenge) {
        return anyRewards ? DailyChallengeWinPostGameDialogPrefab : DailyChallengeWinPostGameDialogPrefabNoRewards;
    }
    if (won) {
        return anyRewards ? WinPostGameDialogPrefab : WinPostGameDialogPrefabNoRewards;
    }
    // Only losses get this far, so the flag has no effect on a win. A loss with lossResetsCampaign
    // and no rewards, for example, gives LosePostGameDialogPrefabEventIslandNoRewards.
    if (lossResetsCampaign) {
        return anyRewards ? LosePostGameDialogPrefabEventIslandRewards : LosePostGameDialogPrefabEventIslandNoRewards;
    }
    return anyRewards ? LosePostGameDialogPrefab : LosePostGameDialogPrefabNoRewards;
}

void PopulatePromotionDialogCounter::Describe(Engine::Fields<PopulatePromotionDialogCounter>& fields)
{
    fields.Add("promotionTokenStat", &PopulatePromotionDialogCounter::promotionTokenStat);
    fields.Add("promotionTokenSprite", &PopulatePromotionDialogCounter::promotionTokenSprite);
    fields.Add("promotionTokenHighlighterSprite", &PopulatePromotionDialogCounter::promotionTokenHighlighterSprite);
}

void PopulatePromotionDialogCounter::Activate(const std::string& /*eventName*/)
{
    PromotionTokenCounter::GetPromotionCounter().Add(this, [this] { return promotionTokenStat; });
    PromotionTokenCounter::GetPromotionIcon().Add(this, [this] { return promotionTokenSprite; });
    // The icon shows the same sprite as the token counter, so the two match. Only the icon has a
    // highlighter.
    EventIcon::GetPromotionIcon().Add(this, [this] { return promotionTokenSprite; });
    EventIcon::GetPromotionIconHighlighter().Add(this, [this] { return promotionTokenHighlighterSprite; });
}

void PopulatePromotionDialogCounter::Deactivate()
{
    // Each hook keeps its own subscriptions, so all four need a removal here, and a fifth in
    // Activate would need another.
    PromotionTokenCounter::GetPromotionCounter().RemoveAll(this);
    PromotionTokenCounter::GetPromotionIcon().RemoveAll(this);
    EventIcon::GetPromotionIcon().RemoveAll(this);
    EventIcon::GetPromotionIconHighlighter().RemoveAll(this);
}

} // namespace Tessarine
