/*
 * Keeps the player's lives and gives them back over time. Lives are inventory stock of two kinds,
 * while lifeStartTime and lifeTimeSpan tell when the next one is due. LifeCheck turns elapsed time
 * into lives through GainLife, SpendLife takes one for the pending level, and
 * RefundLifeForLevelExit gives it back. The start is held here and in the profile, so a new one
 * goes through StartLifePeriod to keep the two equal.
 */
#include "profile/meta/Metagame.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "app/platform/IPlatform.h"
#include "app/platform/TimeOfDayClock.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/InventoryItems.h"
#include "content/maps/TemporalItems.h"
#include "content/maps/UpgradeItems.h"
#include "profile/files/FileTransaction.h"
#include "profile/player/LifeSettlement.h"
#include "services/tunables/ServerSideTunablesManager.h"

namespace Tessarine::Meta {

using Engine::DateTime;
using Engine::TimeSpan;

namespace {

/// Far more than anyone wins and buys at once. What would last longer was won while the clock was ahead.
constexpr TimeSpan LONGEST_INFINITE_LIVES(30 * TimeSpan::TICKS_PER_DAY);

} // namespace

void Metagame::SetupLives()
{
    // LifeCheck below needs the span. A saved start that does not parse begins a new period now.
    ReadLifeTimeSpan();
    lifeStartTime = DateTime::Parse(profile.LifeStartTime()).value_or(Now());
    PlayerInventory().OnInventoryItemUpgraded.Add(this, &Metagame::HandleInventoryItemUpgraded);

    TimeSpan unused;
    LifeCheck(unused);
}

DateTime Metagame::Now() const
{
    return platform.TimeOfDayClock().CurrentTime();
}

void Metagame::ReadLifeTimeSpan()
{
    SetMinutesPerLife(ServerSideTunablesManager::Instance().GetIntProperty("minutesPerLife", MinutesPerLife()));
}

void Metagame::StartLifePeriod(DateTime start)
{
    lifeStartTime = start;
    profile.SetLifeStartTime(start.ToString());
}

/// Another device may have spent a life since. By the old start it would come back at once.
void Metagame::FollowLifePeriodFromCloud()
{
    lifeStartTime = DateTime::Parse(profile.LifeStartTime()).value_or(lifeStartTime);
}

int Metagame::MaxLives() const
{
    return MaxLivesWithoutUpgrades() + PlayerInventory().QuantityInInventory(UpgradeItems::HeartUpgrade());
}

int Metagame::CurrentLives() const
{
    return PlayerInventory().QuantityInInventory(InventoryItems::Life()) +
           PlayerInventory().QuantityInInventory(InventoryItems::BonusLife());
}

int Metagame::GetLives(bool forUserDisplay) const
{
    // The life for the level in play has already left the inventory, yet the player still sees it:
    // 4 left of 5 shows as 5. The cap keeps a full stock from showing as 6.
    const int lifeInPlay = forUserDisplay && LevelInPlayRequiresLives() ? 1 : 0;
    return std::min(MaxLives(), CurrentLives() + lifeInPlay);
}

bool Metagame::LevelInPlayRequiresLives() const
{
    return gameState.Level() && gameState.Level()->RequiresLives;
}

// With a span of 30 minutes, a start at 10:00 and 1 life of 5, a check at 11:10 gains 2 lives,
// moves the start to 11:00 and reports 20 minutes to the next.
int Metagame::LifeCheck(TimeSpan& timeUntilNextLife, bool forUserDisplay)
{
    const int before = CurrentLives();
    const DateTime now = Now();
    profile.GetTemporals().SetLatestExpiration(TemporalItems::InfiniteLives(), LONGEST_INFINITE_LIVES);
    // After the clock is set back, the start may lie ahead of now. A start of 12:00 seen at 10:00
    // would turn a 30 minute wait into two and a half hours.
    StartLifePeriod(std::min(lifeStartTime, now));
    int grown = 0;
    for (; now - lifeStartTime >= lifeTimeSpan && before + grown < MaxLives(); ++grown) {
        ReadLifeTimeSpan();
        // The period moves on first, because gaining the lives saves both.
        StartLifePeriod(lifeStartTime + lifeTimeSpan);
    }
    if (grown > 0) {
        GainLife(grown);
    }
    timeUntilNextLife = lifeStartTime + lifeTimeSpan - now;
    if (CurrentLives() != before) {
        OnLivesUpdated(CurrentLives());
    }
    return forUserDisplay ? GetLives(true) : CurrentLives();
}

void Metagame::LifeCheckTillFull(TimeSpan& timeUntilLivesFull)
{
    TimeSpan timeUntilNextLife;
    const int missing = MaxLives() - LifeCheck(timeUntilNextLife);
    // With 2 lives missing, 20 minutes to the next and a span of 30, this gives 20 + 30 * 1 = 50
    // minutes.
    timeUntilLivesFull = missing > 0 ? timeUntilNextLife + lifeTimeSpan * (missing - 1) : TimeSpan::Zero();
}

// Fills ordinary lives before bonus ones. With room for 5 ordinary lives, 4 of them held, and 2
// heart upgrades, a gain of 3 adds 1 ordinary and 2 bonus lives. What fits in neither is dropped.
int Metagame::GainLife(int lifeCount)
{
    IPlayerInventory& inventory = PlayerInventory();
    const auto add = [&](const InventoryItem* item, int count, int most) {
        const int added = std::min(count, most - inventory.QuantityInInventory(item));
        return added > 0 ? inventory.AddInventory(item, added) : 0;
    };
    // Each kind is a save of its own, and a kill between the two must not lose what has grown back.
    const Persistence::FileTransaction transaction;
    const int usual = add(InventoryItems::Life(), lifeCount, MaxLivesWithoutUpgrades());
    const int heartUpgrades = inventory.QuantityInInventory(UpgradeItems::HeartUpgrade());
    return usual + add(InventoryItems::BonusLife(), lifeCount - usual, heartUpgrades);
}

void Metagame::SpendLife(const std::function<void()>& onSuccess, const std::function<void()>& onFail)
{
    const LevelDescription* level = App::SceneNavigator().PendingLevel();
    // Remembered for RefundLifeForLevelExit, which must not return a life that was never taken,
    // even if the infinite lives have run out by then.
    infiniteLivesActiveThisGame = profile.GetTemporals().IsActive(TemporalItems::InfiniteLives());
    if (infiniteLivesActiveThisGame || (level && !level->RequiresLives)) {
        if (onSuccess) {
            onSuccess();
        }
        return;
    }
    // LifeCheck does not move the start on while lives are full. Without a new period, the time
    // already gone by would bring this life back at the next check.
    if (LivesFull()) {
        ReadLifeTimeSpan();
        StartLifePeriod(Now());
    }
    const bool hasBonusLife = PlayerInventory().CanSpendInventory(InventoryItems::BonusLife());
    PlayerInventory().SpendInventory(hasBonusLife ? InventoryItems::BonusLife() : InventoryItems::Life(), onSuccess,
                                     onFail);
}

// Event progress is returned whether or not the level cost a life.
void Metagame::RefundLifeForLevelExit()
{
    profile.ReturnEventProgress(*activeCampaign);
    // A level whose file could not be read is left before it ever had a game.
    const LevelDescription* level = gameState.Level() ? gameState.Level() : App::SceneNavigator().CurrentLevel();
    if (level && level->RequiresLives && !infiniteLivesActiveThisGame) {
        GainLife(1);
    }
}

void Metagame::HandleInventoryItemUpgraded(const IInventoryItem* item)
{
    if (item == UpgradeItems::HeartUpgrade()) {
        RefillLives();
    }
}

void Metagame::HandleTemporalItemActivated(const Events::TemporalItemActivated& event)
{
    if (event.temporalItem == TemporalItems::InfiniteLives()) {
        RefillLives();
    }
}

} // namespace Tessarine::Meta
