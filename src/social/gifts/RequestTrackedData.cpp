/*
 * Keeps the record of requests: what is pending, what is settled, and how much was sent or asked
 * for per gift. Counters live in one set per gift, are bounded by a period that Initialize()
 * checks, and are changed by Count(), which moves the friend's count and the total together.
 * Merge() joins a local and a server record, and relies on the settled ids to keep finished
 * requests from returning. Sums go through Sum(), so that odd saved values cannot overflow.
 */
#include "social/gifts/RequestTrackedData.h"

#include "engine/util/Numbers.h"
#include "social/gifts/GiftDescription.h"

namespace Kestro::Facebook {

using namespace Tessarine;

namespace {

using Engine::Numbers::Saturate;

// Beyond this many the oldest id is forgotten, and a merge can then no longer filter that request
// out.
constexpr std::size_t SETTLED_REQUESTS_REMEMBERED = 2048;

/// Saved counts may be anything.
int Sum(double first, double second)
{
    // Added as doubles, so two large ints cannot overflow before the result is made an int again.
    return Saturate(first + second);
}

Engine::DateTime EndOfPeriod(const ResetTimeSpan& period)
{
    // Negative months and days count as 0.
    const Engine::DateTime target =
        Engine::Clock::LocalNow().AddMonths(std::max(period.months, 0)).AddDays(std::max(period.days, 0));
    // Without hours the period ends at the start of the target day: with 1 day, at 15:30, that is
    // the coming midnight.
    Engine::DateTime end = target.Date();
    // With hours, the end is the first step from that midnight that reaches the target: 0 days and
    // 6 hours at 15:30 tries 0:00, 6:00 and 12:00, and ends at 18:00. The test for hours above 0
    // also keeps the loop from running forever.
    while (period.hours > 0 && end < target) {
        end = end.AddHours(period.hours);
    }
    return end;
}

std::string Listed(const GiftRestrictions::Counts& counts)
{
    std::string text;
    for (const auto& [id, count] : counts) {
        // Each entry ends in a comma, the last one too: "[a:2],[b:1],".
        text += fmt::format("[{}:{}],", id, count);
    }
    return text;
}

template <class Entry>
void AppendNew(std::vector<Entry>& list, const std::vector<Entry>& more)
{
    for (const Entry& entry : more) {
        // Compares with the growing list, so repeats within `more` are dropped as well. Entries
        // already there keep their place.
        if (std::ranges::count(list, entry) == 0) {
            list.push_back(entry);
        }
    }
}

void TakePending(RequestTrackedData& merged, const RequestTrackedData& copy)
{
    for (const auto& [key, gifts] : copy.PendingGifts) {
        AppendNew(merged.PendingGifts[key], gifts);
    }
    AppendNew(merged.PendingRequests, copy.PendingRequests);
    // The later of the two times wins, whichever copy is taken first.
    merged.GiftsWaitedUntil = std::max(merged.GiftsWaitedUntil, copy.GiftsWaitedUntil);
    AppendNew(merged.TakenRequestIds, copy.TakenRequestIds);
    for (const std::string& id : copy.SettledRequestIds) {
        // Goes through RememberSettled() to keep the list free of repeats and within its bound.
        // Ids of the copy taken last are the newest, so those of the first are dropped before
        // them.
        merged.RememberSettled(id);
    }
}

} // namespace

std::int64_t WallClockSeconds()
{
    // Reset times are made from the same local clock, so the two can be compared.
    return Engine::Clock::LocalNow().ToUnixSeconds();
}

void ReceivedRequest::Describe(Engine::Fields<ReceivedRequest>& fields)
{
    fields.Add("GiftKey", &ReceivedRequest::GiftKey);
    fields.Add("RequestId", &ReceivedRequest::RequestId);
    fields.Add("Uid", &ReceivedRequest::Uid);
    fields.Add("CharmMessage", &ReceivedRequest::CharmMessage);
    fields.Add("SentDate", &ReceivedRequest::SentDate);
}

void GiftObject::Describe(Engine::Fields<GiftObject>& fields)
{
    fields.Base<ReceivedRequest>();
    fields.Add("FacebookObjectID", &GiftObject::FacebookObjectID);
}

std::vector<std::string> GiftObject::GetCharmMessage() const
{
    std::vector<std::string> keys = Engine::Text::Split(CharmMessage, ',', Engine::Text::Empties::Remove);
    // "a,,b" gives a and b. The min() matters for short lists, which resize() would otherwise fill
    // up with empty keys.
    keys.resize(std::min(keys.size(), SocialData::MOST_CHARMS));
    return keys;
}

void RequestObject::Describe(Engine::Fields<RequestObject>& fields)
{
    fields.Base<ReceivedRequest>();
    fields.Add("FaceBookObjectID", &RequestObject::FaceBookObjectID);
}

void GiftRestrictions::Describe(Engine::Fields<GiftRestrictions>& fields)
{
    fields.Add("resetTime", &GiftRestrictions::resetTime);
    fields.Add("friendsSentGifts", &GiftRestrictions::friendsSentGifts);
    fields.Add("friendsAskedForGifts", &GiftRestrictions::friendsAskedForGifts);
    fields.Add("totalGiftAmount", &GiftRestrictions::totalGiftAmount);
    fields.Add("totalRequestAmount", &GiftRestrictions::totalRequestAmount);
}

void GiftRestrictions::Initialize(const GiftDescription& gift)
{
    // Other restrictions have no period here, so their counters are not cleared by time.
    if (gift.Restriction != GiftRestrictionType::TimeSpan) {
        return;
    }
    // Has to come before resetTime is set again, since that is the value it tests.
    if (IsPeriodOver(gift)) {
        *this = {};
    }
    resetTime = EndOfPeriod(gift.resetTimeSpan).ToUnixSeconds();
}

bool GiftRestrictions::IsPeriodOver(const GiftDescription& gift) const
{
    // An end further away than a period begun now would reach cannot be right, as after the clock
    // was set back or the gift's span was shortened. It counts as over, or the counters could stay
    // locked for a long time.
    return resetTime < WallClockSeconds() || resetTime > EndOfPeriod(gift.resetTimeSpan).ToUnixSeconds();
}

void GiftRestrictions::Count(RequestType type, const FriendIds& ids, int step)
{
    Counts* counts = GetRequestCountMap(type);
    if (!counts) {
        return;
    }
    // The total moves once per id: 3 friends and a step of 1 add 3. A repeated id is counted each
    // time, and a negative step takes counts back.
    for (const std::string& id : ids) {
        (*counts)[id] = Sum(counts->ValueOr(id), step);
        ModifyRequestTotal(step, type);
    }
}

int GiftRestrictions::AmountPastLimitPerPeriod(RequestType type, int count, int limit) const
{
    // Above 0 is the number that is too many: a total of 8, 5 more and a limit of 10 give 3. At 0
    // or below all fit. A limit below 1 has no special meaning here, so callers must deal with "no
    // limit" first.
    return Sum(GetRequestTotal(type), count - limit);
}

FriendIds GiftRestrictions::GetIdsAtLimit(RequestType type, const FriendIds& ids, int limit)
{
    FriendIds atLimit;
    // A limit below 1 means none, so nobody is at it. The same goes for types without counters.
    if (Counts* counts = GetRequestCountMap(type); counts && limit > 0) {
        std::ranges::copy_if(ids, std::back_inserter(atLimit), [&](const auto& id) { return (*counts)[id] >= limit; });
    }
    return atLimit;
}

int GiftRestrictions::GetRequestTotal(RequestType type) const
{
    if (type == RequestType::Gift) {
        return totalGiftAmount;
    }
    return type == RequestType::Ask ? totalRequestAmount : 0;
}

GiftRestrictions::Counts* GiftRestrictions::GetRequestCountMap(RequestType type)
{
    if (type == RequestType::Gift) {
        return &friendsSentGifts;
    }
    return type == RequestType::Ask ? &friendsAskedForGifts : nullptr;
}

void GiftRestrictions::ModifyRequestTotal(int amount, RequestType type)
{
    if (type == RequestType::Gift) {
        totalGiftAmount = Sum(totalGiftAmount, amount);
    } else if (type == RequestType::Ask) {
        totalRequestAmount = Sum(totalRequestAmount, amount);
    }
}

std::string GiftRestrictions::ToString() const
{
    return "[Sent]\n" + Listed(friendsSentGifts) + "\n[Asked]\n" + Listed(friendsAskedForGifts);
}

void RequestTrackedData::Describe(Engine::Fields<RequestTrackedData>& fields)
{
    fields.Add("PendingGifts", &RequestTrackedData::PendingGifts);
    fields.Add("PendingRequests", &RequestTrackedData::PendingRequests);
    fields.Add("GiftRestrictions", &RequestTrackedData::GiftRestrictions);
    fields.Add("FacebookId", &RequestTrackedData::FacebookId);
    fields.Add("GiftsWaitedUntil", &RequestTrackedData::GiftsWaitedUntil);
    fields.Add("TakenRequestIds", &RequestTrackedData::TakenRequestIds);
    fields.Add("SettledRequestIds", &RequestTrackedData::SettledRequestIds);
}

RequestTrackedData RequestTrackedData::Merge(const RequestTrackedData& /*last*/, const RequestTrackedData& local,
                                             const RequestTrackedData& server)
{
    RequestTrackedData merged;
    // The local account wins. If it is empty the server's is taken, and the test below then lets
    // the server's data in as well.
    merged.FacebookId = local.FacebookId.empty() ? server.FacebookId : local.FacebookId;
    merged.GiftRestrictions = local.GiftRestrictions;
    TakePending(merged, local);
    // Pending requests of another account are left out. For the same account the server's counters
    // replace the local ones as a whole; they are not added up, which would count the same sends
    // twice.
    if (merged.FacebookId == server.FacebookId) {
        TakePending(merged, server);
        merged.GiftRestrictions = server.GiftRestrictions;
    }
    // Asks both records, not the merged list: that one may have dropped old ids at its bound, and
    // lacks the server's when the accounts differ.
    const auto isSettled = [&](const ReceivedRequest& request) {
        return local.HasSettled(request.RequestId) || server.HasSettled(request.RequestId);
    };
    for (auto& [key, gifts] : merged.PendingGifts) {
        std::erase_if(gifts, isSettled);
    }
    std::erase_if(merged.PendingRequests, isSettled);
    return merged;
}

void RequestTrackedData::SetRestrictionData(const GiftDescription& gift, Facebook::GiftRestrictions counters)
{
    // Replaces the gift's counters entirely, so pass a changed copy of the current ones, not just
    // a difference.
    GiftRestrictions.insert_or_assign(gift.Key(), std::move(counters));
}

bool RequestTrackedData::HasSettled(const std::string& requestId) const
{
    return std::ranges::count(SettledRequestIds, requestId) > 0;
}

void RequestTrackedData::RememberSettled(const std::string& requestId)
{
    if (!HasSettled(requestId)) {
        SettledRequestIds.push_back(requestId);
    }
    // At most one id is added per call, so dropping one from the front, the oldest, is enough.
    if (SettledRequestIds.size() > SETTLED_REQUESTS_REMEMBERED) {
        SettledRequestIds.erase(SettledRequestIds.begin());
    }
}

std::string RequestTrackedData::ToString() const
{
    std::string text = "[RequestTrackedData]\n";
    for (const auto& [key, counters] : GiftRestrictions) {
        text += key + " " + counters.ToString() + "\n----\n";
    }
    return text;
}

void AbsentPlayersMail::Describe(Engine::Fields<AbsentPlayersMail>& fields)
{
    fields.Add("Records", &AbsentPlayersMail::Records);
}

} // namespace Kestro::Facebook
