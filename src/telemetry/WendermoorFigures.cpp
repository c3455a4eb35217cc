/*
 * Keeps the saved figures behind the usage reports: install, purchase and spend dates, purchase
 * totals, gold spent and the loss streak. GetTrackedData loads them on first use, and the other
 * methods reach them through it. The recording methods change the figures and then call
 * OnDataChanged. Gold spending is found by comparing each new quantity with the stored
 * CurrencyAmount, so that balance has to be taken again whenever the data or the inventory is
 * replaced.
 */
#include "content/maps/Counters.h"
#include "content/maps/Currencies.h"
#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"
#include "profile/IPlayerProfile.h"
#include "profile/IPlayerStats.h"
#include "profile/save/GamePersistableManager.h"
#include "store/OfferDescription.h"
#include "store/purchase/IMTX.h"
#include "telemetry/Reporting.h"
#include "telemetry/WendermoorObject.h"

// The reporter's saved figures. They change whether or not the player shares usage.

namespace Tessarine {

using Engine::Numbers::WrapAdd;

namespace {

// Text that does not parse as a date gives -1, which keeps "no date" apart from 0 days.
int DaysSince(const std::string& dateText)
{
    const std::optional<Engine::DateTime> date = Engine::DateTime::Parse(dateText);
    return date ? (Engine::Clock::UtcNow() - *date).Days() : -1;
}

/// 0 for an offer that the store does not know.
float PriceOf(const IOffer& offer)
{
    // The floor of 0 keeps a negative answer from lowering the sums in CountPurchase and
    // ReportMTXRestored.
    return std::max(0.0f, MTX::GetManager().TryGetMTXItemPrice(offer.Key()));
}

} // namespace

WendermoorData& WendermoorObject::GetTrackedData()
{
    if (!data) {
        data = Persistence::GamePersistableManager::GetPersistable<WendermoorData>(this);
        // No quantity of 0 or more is below -1, so the first gold change after loading only sets
        // the balance. With -1 stored, a change to 50 counts no spend and stores 50.
        data->CurrencyAmount = -1;
    }
    if (data->DateOfInstallationString.empty()) {
        data->DateOfInstallationString = Engine::Clock::UtcNow().ToString();
        data->OnDataChanged();
    }
    return *data;
}

/// Hears of the inventory as well: coins that a merge has taken away were not spent here.
void WendermoorObject::OnNetworkDataLoaded(const Persistence::PersistableType& type,
                                           const std::shared_ptr<Persistence::IPersistable>& newData)
{
    if (type == WendermoorData::Type()) {
        // A failed cast leaves data null, and the next GetTrackedData call then loads it again.
        data = std::dynamic_pointer_cast<WendermoorData>(newData);
    }
    TakeGoldBalance();
}

void WendermoorObject::Reset()
{
    GetTrackedData().Reset();
    TakeGoldBalance();
}

int WendermoorObject::DaysSinceInstall()
{
    return DaysSince(GetTrackedData().DateOfInstallationString);
}

int WendermoorObject::DaysSinceLastPurchase()
{
    return DaysSince(GetTrackedData().LastPurchaseDateString);
}

int WendermoorObject::DaysSinceLastSpend()
{
    return DaysSince(GetTrackedData().LastSpendDateString);
}

void WendermoorObject::RecordRatedTheGame()
{
    WendermoorData& figures = GetTrackedData();
    figures.RatedTheGame = true;
    figures.OnDataChanged();
}

void WendermoorObject::TakeGoldBalance()
{
    GetTrackedData().CurrencyAmount = Inventory().QuantityInInventory(Currencies::Gold());
}

// The quantity is the new total, not the change. A drop from 120 to 90 adds 30 to TotalSpend and
// stamps the date; a rise only moves the balance.
void WendermoorObject::HandleCurrencyOnInventoryChanged(const IInventoryItem* item, int quantity)
{
    if (item != Currencies::Gold()) {
        return;
    }
    WendermoorData& figures = GetTrackedData();
    if (quantity < figures.CurrencyAmount) {
        // Widening to 64 bits before subtracting keeps the difference from overflowing an int.
        figures.TotalSpend = WrapAdd(figures.TotalSpend, std::int64_t{figures.CurrencyAmount} - quantity);
        figures.LastSpendDateString = Engine::Clock::UtcNow().ToString();
    }
    figures.CurrencyAmount = quantity;
    figures.OnDataChanged();
}

void WendermoorObject::CountLoss()
{
    WendermoorData& figures = GetTrackedData();
    figures.ConsecutiveLoss = WrapAdd(figures.ConsecutiveLoss, 1);
    figures.OnDataChanged();
}

void WendermoorObject::CountPurchase(const IOffer& offer)
{
    WendermoorData& figures = GetTrackedData();
    figures.LastPurchaseDateString = Engine::Clock::UtcNow().ToString();
    figures.NumOfPurchases = WrapAdd(figures.NumOfPurchases, 1);
    figures.TotalPurchases += PriceOf(offer);
    figures.OnDataChanged();
    Profile().GetCounters().Increment(Counters::Purchases());
}

void WendermoorObject::ReportMTXRestored(const std::vector<OfferDescription*>& offers)
{
    if (offers.empty()) {
        return;
    }
    float sum = 0;
    for (const OfferDescription* offer : offers) {
        sum += PriceOf(*offer);
    }
    const int count = static_cast<int>(offers.size());
    WendermoorData& figures = GetTrackedData();
    // Takes the larger value instead of adding, so restoring the same offers twice does not count
    // them twice. With 5 purchases stored, restoring 3 leaves 5; with 1 stored, it gives 3.
    figures.NumOfPurchases = std::max(figures.NumOfPurchases, count);
    figures.TotalPurchases = std::max(figures.TotalPurchases, sum);
    figures.OnDataChanged();

    Meta::IPlayerCounters& counters = Profile().GetCounters();
    // The counter can only be topped up by a difference: at 1 with 3 restored, it goes up by 2. A
    // counter without a value counts as 0.
    if (const int missing = count - counters.GetProfileValue(Counters::Purchases()).value_or(0); missing > 0) {
        counters.Increment(Counters::Purchases(), missing);
    }
}

} // namespace Tessarine
