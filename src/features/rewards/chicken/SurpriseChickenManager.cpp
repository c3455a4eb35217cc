/*
 * Runs the cycle of the free treat, whose count lies in the saved record and whose wait is a timed
 * item of the profile. When the wait expires, a treat is granted and the count of feeds starts
 * again from zero; when the last free treat is used, the time is noted and a new wait begins. A
 * check every second keeps that wait within its period. Initialize must come before the methods
 * that use the record, since few of them test for it.
 */
#include "features/rewards/chicken/SurpriseChickenManager.h"

#include "app/App.h"
#include "app/IHeartbeatProvider.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "content/maps/InventoryItems.h"
#include "content/maps/TemporalItems.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/crafting/Recipes.h"
#include "features/rewards/screens/chicken/SurpriseChickenDialog.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/GamePersistableManager.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {
namespace {

Meta::IPlayerTemporals& Temporals()
{
    return Profile().GetTemporals();
}

// Read anew on each call, so a changed duration counts from the next use.
Engine::TimeSpan Period()
{
    return Engine::TimeSpan::FromMinutes(TemporalItems::FreeChickenTreat()->DefaultDurationInMinutes);
}

} // namespace

SurpriseChickenManager& SurpriseChickenManager::Instance()
{
    static SurpriseChickenManager instance;
    return instance;
}

void SurpriseChickenManager::Initialize()
{
    // Comes first because the handlers added below, and the check at the end, use the record.
    persistentData = Persistence::GamePersistableManager::GetPersistable<SurpriseChickenData>(this);
    Temporals().OnTemporalExpired.Add(this, &SurpriseChickenManager::OnTemporalExpired);
    ServerSideTunablesManager::Instance().changed.Add(this, &SurpriseChickenManager::UpdateFreeFeedTimeForSST);
    Inventory().OnInventoryItemUnlocked.Add(this, [](const IUnlockableItem*) { UnlockTreats(); });
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(this, [](auto&) { UnlockTreats(); });
    // Covers a chicken that was unlocked before the listeners were added.
    UnlockTreats();
    App::Heartbeat().OnHeartbeatPerSecond.Add(this, &SurpriseChickenManager::KeepWaitWithinPeriod);
    if (IsFreeTreatDue()) {
        // This tests again whether the treat is due, so it must run before a new wait is started.
        HandleFreeFeedTimeComplete();
        StartFreeFeedTime();
    }
}

/// In an older save the chicken is there, but nothing of the treats, which had no lock.
void SurpriseChickenManager::UnlockTreats()
{
    if (!IsLocked()) {
        Inventory().Unlock(Recipes::BronzeTreat());
    }
}

void SurpriseChickenManager::OnNetworkDataLoaded(const Persistence::PersistableType&,
                                                 const std::shared_ptr<Persistence::IPersistable>& newData)
{
    // The whole record is replaced, so do not hold on to the old pointer. The event then lets
    // listeners take up the new count.
    persistentData = std::static_pointer_cast<SurpriseChickenData>(newData);
    OnFreeTreatsChanged();
}

bool SurpriseChickenManager::IsLocked()
{
    return !Inventory().IsUnlocked(ConstellationUnlockables::SurpriseChickenFeatureUnlock());
}

bool SurpriseChickenManager::WantsBadge() const
{
    const auto tutorial = FUEHelper::Instance();
    return (tutorial && tutorial->HasActivatedChicken()) || (!IsLocked() && HasFreeTreats());
}

bool SurpriseChickenManager::HasFreeTreats() const
{
    // Works without a record too. During the tutorial it is true even with a count of 0.
    return FUEHelper::IsTutorialShowing() || (persistentData && persistentData->numFreeTreats > 0);
}

void SurpriseChickenManager::UseFreeTreat()
{
    // With none left the count stays 0, which SetFreeTreatCount takes as no change, so the wait
    // does not start over.
    SetFreeTreatCount(std::max(0, persistentData->numFreeTreats - 1));
}

void SurpriseChickenManager::AddFreeTreats(int count)
{
    // Treats beyond freeTreatLimit are dropped.
    SetFreeTreatCount(std::min(persistentData->numFreeTreats + count, freeTreatLimit));
}

void SurpriseChickenManager::SetFreeTreatCount(int count)
{
    if (std::exchange(persistentData->numFreeTreats, count) == count) {
        return;
    }
    persistentData->OnDataChanged();
    // Going from 2 to 1 starts no wait; going from 1 to 0 does.
    if (count == 0) {
        persistentData->NoteFreeFeed(Engine::Clock::UtcNow());
        StartFreeFeedTime();
    }
    OnFreeTreatsChanged();
}

Engine::TimeSpan SurpriseChickenManager::GetTimeToNextFreeTreat()
{
    return Temporals().TimeRemaining(TemporalItems::FreeChickenTreat());
}

Engine::DateTime SurpriseChickenManager::GetNextFreeTreatTime()
{
    return Temporals().GetExpiryTime(TemporalItems::FreeChickenTreat());
}

void SurpriseChickenManager::SetTimesFed(int count)
{
    persistentData->numTimesFed = count;
    persistentData->OnDataChanged();
}

int SurpriseChickenManager::GetInventoryTreats()
{
    return Inventory().QuantityInInventory(InventoryItems::BronzeTreat()) +
           Inventory().QuantityInInventory(InventoryItems::BronzeTreatGifted());
}

bool SurpriseChickenManager::CanSpendTreats()
{
    return Inventory().CanSpendInventory(InventoryItems::BronzeTreat()) ||
           Inventory().CanSpendInventory(InventoryItems::BronzeTreatGifted());
}

int SurpriseChickenManager::GetTotalTreats() const
{
    // While the chicken is locked, treats already in the inventory are not counted, and the record
    // is not read.
    return IsLocked() ? 0 : GetInventoryTreats() + persistentData->numFreeTreats;
}

void SurpriseChickenManager::ResetPersistentData()
{
    persistentData->Reset();
    OnFreeTreatsChanged();
}

void SurpriseChickenManager::CheatSetTimesFed(int count)
{
    SetTimesFed(count);
    // The dialog may not be there, and then only the record changes.
    if (const auto page = SurpriseChickenDialog::Instance()) {
        page->RefreshStateUI();
    }
}

void SurpriseChickenManager::StartFreeFeedTime()
{
    Temporals().SetEarliestExpiration(TemporalItems::FreeChickenTreat(), Period());
}

bool SurpriseChickenManager::IsFreeTreatDue() const
{
    // A free treat still in hand blocks the next grant, so waits that run out do not pile treats
    // up.
    return GetTimeToNextFreeTreat() == Engine::TimeSpan::Zero() && persistentData->numFreeTreats == 0;
}

void SurpriseChickenManager::HandleFreeFeedTimeComplete()
{
    if (IsFreeTreatDue()) {
        AddFreeTreats(1);
        // The feeds are counted from the latest grant, so this belongs with the new treat and is
        // skipped when none is due.
        SetTimesFed(0);
    }
}

void SurpriseChickenManager::OnTemporalExpired(const ITemporalItem* item)
{
    // The event reports other timed items too, which are ignored here.
    if (item == TemporalItems::FreeChickenTreat()) {
        HandleFreeFeedTimeComplete();
    }
}

// Works out the longest wait still allowed from the last feed. With a period of 60 minutes, a feed
// 45 minutes ago allows 15 more; one 70 minutes ago gives -10, raised to 0; one dated 5 minutes
// ahead gives 65, cut to 60. With a free treat in hand or no known feed, the limit is the whole
// period.
void SurpriseChickenManager::KeepWaitWithinPeriod()
{
    Engine::TimeSpan longestWait = Period();
    const Engine::DateTime lastFeed = persistentData->LastFreeFeed();
    if (!HasFreeTreats() && lastFeed != Engine::DateTime::MinValue()) {
        const Engine::TimeSpan left = lastFeed + Period() - Engine::Clock::UtcNow();
        longestWait = std::clamp(left, Engine::TimeSpan::Zero(), Period());
    }
    Temporals().SetLatestExpiration(TemporalItems::FreeChickenTreat(), longestWait);
}

void SurpriseChickenManager::UpdateFreeFeedTimeForSST()
{
    // Applies a shortened period to the wait already running, instead of only to the next one.
    KeepWaitWithinPeriod();
    OnFreeTreatsChanged();
}

void SurpriseChickenManager::OnFreeTreatsChanged() const
{
    App::EventManager().SendEvent(Events::SurpriseChickenFreeTreatsUpdated{persistentData->numFreeTreats});
}

} // namespace Tessarine
