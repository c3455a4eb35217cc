#include "sdk/tracking/CorvelBridge_Tracking.h"

namespace Tessarine {

bool CorvelBridge_Tracking::IsEventTypeMemberOfSet(const Text& event, const TextList& eventTypeSet)
{
    // Unlike the other entries, this one wants an array even for an empty list.
    std::vector<const char*> types(eventTypeSet.size() + 1);
    std::ranges::transform(eventTypeSet, types.begin(), &Text::c_str);
    return Core::Call<"CorvelBridge_Tracking_isEventTypeMemberOfSet", bool>(event, types.data());
}

} // namespace Tessarine
