/*
 * Supplies a reward sprite for levels that the player has not yet completed for the active event.
 * Activate registers the same handler with the objective banner and the level nodes, and
 * Deactivate takes it away from both. Each then refreshes the nodes already in the scene.
 */
#include "store/promotions/map/ShowEventRewardsOnLevelEntryDialogPromotion.h"

#include "engine/render/Sprite.h"
#include "level/dialogs/ObjectiveBanner.h"
#include "map/islands/LevelNode.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"

namespace Tessarine {
namespace {

using Self = ShowEventRewardsOnLevelEntryDialogPromotion;

/// A promotion can come or go while an island shows.
void RefreshLevelNodes()
{
    // Inactive nodes are included, or those hidden just now would keep an outdated mark when they
    // show again.
    for (const auto& node : Engine::Stage().FindAllInChildren<Map::LevelNode>(Engine::Inactive::Include)) {
        node->ShowPromotionReward();
    }
}

} // namespace

void ShowEventRewardsOnLevelEntryDialogPromotion::Describe(Engine::Fields<Self>& fields)
{
    fields.Add("EventRewardAvailableSprite", &Self::EventRewardAvailableSprite);
}

void ShowEventRewardsOnLevelEntryDialogPromotion::Activate(const std::string& name)
{
    // Stored before the handlers are added, since GetRewardAvailable needs the name to look up
    // completion.
    eventName = name;
    ObjectiveBanner::GetPromotionLevelStartRewardAvailable().Add(this, &Self::GetRewardAvailable);
    Map::LevelNode::GetPromotionLevelRewardAvailable().Add(this, &Self::GetRewardAvailable);
    RefreshLevelNodes();
}

void ShowEventRewardsOnLevelEntryDialogPromotion::Deactivate()
{
    ObjectiveBanner::GetPromotionLevelStartRewardAvailable().RemoveAll(this);
    Map::LevelNode::GetPromotionLevelRewardAvailable().RemoveAll(this);
    // Comes after the removal, so the nodes refresh without this promotion's answer.
    RefreshLevelNodes();
}

Engine::Sprite* ShowEventRewardsOnLevelEntryDialogPromotion::GetRewardAvailable(const LevelDescription* level) const
{
    // A null level gives no sprite and skips the lookup.
    const bool isToBeEarned = level && !Metagame().HasCompletedLevelForEvent(eventName, level);
    return isToBeEarned ? EventRewardAvailableSprite : nullptr;
}

} // namespace Tessarine
