/*
 * Runs a server offer against the local clock and saves it. A load tries the persisted offer first
 * and asks the server only when none is saved; a new ad is checked, saved and started by RunFor.
 * The expiry is held both in expiryDate and, as text, in persistedData. An offer is valid only
 * while the first lies ahead and the second is not empty, so emptying the record ends it early.
 */
#include "store/serveroffers/LimitedTimeOffer.h"

#include "engine/core/Log.h"
#include "engine/time/Clock.h"

namespace Tessarine {
namespace {

using Engine::Clock;
using Engine::DateTime;
using Engine::TimeSpan;

/// Anything longer is a mistake, and would hold the placement for good.
constexpr TimeSpan LONGEST_OFFER = TimeSpan::FromTicks(366 * TimeSpan::TICKS_PER_DAY);

bool IsSensibleLength(TimeSpan length)
{
    return length > TimeSpan::Zero() && length <= LONGEST_OFFER;
}

} // namespace

void LimitedTimeOffer::LoadPromotionData(const std::string& placementName)
{
    if (!AttemptLoadFromPersistence()) {
        Promotion::LoadPromotionData(placementName);
    }
}

bool LimitedTimeOffer::AttemptLoadFromPersistence()
{
    if (persistedData->expiryDate.empty()) {
        return false;
    }
    AdoptSavedOffer();
    KeepWithinLength();
    if (IsOfferValid()) {
        LoadPictures();
    } else {
        ClearOffer();
        PromotionReady(false, nullptr);
    }
    // True even for an offer that has run out: the owner was told that nothing is ready, and this
    // load does not go on to the server.
    return true;
}

void LimitedTimeOffer::AdoptSavedOffer()
{
    const std::optional<DateTime> saved = DateTime::Parse(persistedData->expiryDate);
    if (!saved) {
        Engine::Log::Warning(
            "Ignoring DateTime parse exception and considering expiry didn't changed: expire[{0}]\nException: {1}",
            persistedData->expiryDate, "not a date");
    } else if (*saved != expiryDate && IsSensibleLength(*saved - Clock::LocalNow())) {
        // Only a new date that lies ahead by at most 366 days gets here; a past one leaves the old
        // expiry as it was.
        expiryDate = *saved;
        adID = persistedData->adID;
        offerKey = persistedData->key;
        timerNotShown = persistedData->untimed;
    }
}

void LimitedTimeOffer::KeepWithinLength()
{
    const std::optional<TimeSpan> length = TimeSpan::Parse(persistedData->offerLength);
    // With a length of 2 hours and a clock put back by 3, an offer with 1 hour left seems to have
    // 4, and starts again at 2.
    if (length && GetTimeRemaining() > *length) {
        RunFor(*length);
    }
}

void LimitedTimeOffer::RunFor(TimeSpan length)
{
    expiryDate = Clock::LocalNow() + length;
    persistedData->expiryDate = expiryDate.ToString();
    // Announced last, when the new expiry and the fields set by OnAdJSONLoaded are all in place.
    persistedData->OnDataChanged();
}

void LimitedTimeOffer::OnAdJSONLoaded(const Engine::Json* table)
{
    const auto member = [table](const char* key) { return table ? TryGetString(key, *table).value_or("") : ""; };
    const TimeSpan length = TimeSpan::Parse(member("offerLength")).value_or(TimeSpan::Zero());
    // A null table makes each member empty and the length zero, so it returns here and the table
    // can be dereferenced below.
    if (!IsSensibleLength(length) || member("adURL").empty() || member("key").empty() || member("id").empty()) {
        PromotionReady(false, nullptr);
        return;
    }
    persistedData->iconURL = member("iconURL");
    persistedData->interstitialURL = member("adURL");
    persistedData->untimed = timerNotShown = TryGetBool("untimed", *table);
    persistedData->key = offerKey = member("key");
    persistedData->adID = adID = member("id");
    persistedData->offerLength = length.ToString();
    RunFor(length);
    LoadPictures();
}

void LimitedTimeOffer::ReportEventToMetrics(const std::string& eventType)
{
    const TimeSpan remaining = std::max(GetTimeRemaining(), TimeSpan::Zero());
    // Cuts off the fraction, so 61.8 seconds count as 61.
    const TimeSpan wholeSeconds =
        TimeSpan::FromTicks(remaining.Ticks() - remaining.Ticks() % TimeSpan::TICKS_PER_SECOND);
    const bool isUnlimited = timerNotShown && remaining > TimeSpan::Zero();
    ReportFromMap("LimitedTimeOffer", isUnlimited ? "unlimited" : wholeSeconds.ToString(), eventType);
}

void LimitedTimeOffer::HandleInterstitialClosed()
{
    // Time may run out while the interstitial is open. An offer that is still valid is kept for
    // another visit.
    if (!IsOfferValid()) {
        WipeOfferData();
    }
    Promotion::HandleInterstitialClosed();
}

void LimitedTimeOffer::WipeOfferData()
{
    ServerOffer::WipeOfferData();
    timerNotShown = false;
    expiryDate = DateTime::MinValue();
}

TimeSpan LimitedTimeOffer::GetTimeRemaining() const
{
    return expiryDate - Clock::LocalNow();
}

bool LimitedTimeOffer::IsOfferValid() const
{
    return expiryDate > Clock::LocalNow() && !persistedData->expiryDate.empty();
}

bool LimitedTimeOffer::IsOfferUntimed() const
{
    return persistedData->untimed;
}

} // namespace Tessarine
