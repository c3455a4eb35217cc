/*
 * Sends the spinner events only when isPending really changes, so a repeated Begin, or an End with
 * no Begin before it, sends nothing and the two stay paired.
 */
#include "map/DownloadInterstitial.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "shell/loading/LoadingEvents.h"

#include <utility>

namespace Tessarine::Map {

void DownloadInterstitial::Begin()
{
    if (!std::exchange(isPending, true)) {
        App::EventManager().SendEvent<Events::ShowDownloadInterstitialBegin>();
    }
}

void DownloadInterstitial::End()
{
    if (std::exchange(isPending, false)) {
        App::EventManager().SendEvent<Events::ShowDownloadInterstitialEnd>();
    }
}

} // namespace Tessarine::Map
