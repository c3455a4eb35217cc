/*
 * Turns taps into page requests to its hub, once Initialize has given it the hub and an index, and
 * shows through its animator whether its page is the chosen one.
 */
#include "features/rewards/screens/hub/LiveHubNavButton.h"

#include "features/rewards/screens/hub/LiveHub.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {

void LiveHubNavButton::Describe(Engine::Fields<LiveHubNavButton>& fields)
{
    fields.Add("animator", &LiveHubNavButton::animator);
    fields.Method("OnClick", &LiveHubNavButton::OnClick);
}

void LiveHubNavButton::Initialize(LiveHub& hub, int index)
{
    liveHub = hub;
    pageIndex = index;
    canClick = true;
}

void LiveHubNavButton::OnClick()
{
    if (canClick) {
        liveHub->GotoPage(pageIndex, false);
        FUEHelper::Instance()->DeactivateLiveHub(pageIndex);
    }
}

void LiveHubNavButton::SetAsActiveNav(bool active)
{
    // A call that comes before the animator is ready is dropped, not kept for later.
    if (animator && animator->IsInitialized()) {
        animator->SetBool("NavActive", active);
    }
}

} // namespace Tessarine
