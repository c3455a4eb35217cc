/*
 * Resolves the first two parts of a tunable's path to an offer, and sets the member named by the
 * rest; a path that selects no offer is ignored.
 */
#include "store/purchase/MTXOfferInjector.h"

#include "engine/util/Numbers.h"
#include "services/tunables/SSTReflectionUtil.h"
#include "store/OfferDescription.h"
#include "store/purchase/MTXDecider.h"

namespace Tessarine {
namespace {

constexpr size_t SELECTOR_PARTS = 2;

OfferDescription* SelectOffer(const std::string& how, const std::string& which)
{
    if (how == "byKey") {
        return MTX::GetManager().GetOfferForKey(which);
    }
    const std::vector<OfferDescription*>& offers = MTXDecider::GetInstance()->GetAvailableOffers();
    // An unknown selector or an unreadable number becomes -1 and so selects nothing. With three
    // offers, "byIndex" and "2" give the last, and "3" gives null.
    const int index = how == "byIndex" ? Engine::Numbers::ParseInt(which).value_or(-1) : -1;
    return index >= 0 && index < std::ssize(offers) ? offers[index] : nullptr;
}

} // namespace

void MTXOfferInjector::Inject(const IValueProvider& valueProvider, const std::string& key, KeyPath path)
{
    if (OfferDescription* offer = path.size() > SELECTOR_PARTS ? SelectOffer(path[0], path[1]) : nullptr) {
        SSTReflectionUtil::SetPathThroughObject(valueProvider, key, path.subspan(SELECTOR_PARTS), *offer);
    }
}

} // namespace Tessarine
