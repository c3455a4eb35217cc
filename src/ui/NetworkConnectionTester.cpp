/*
 * Combines the device's own report of a network with an optional check by the native SDK, and can
 * tell the player of a failure.
 */
#include "ui/NetworkConnectionTester.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "sdk/network/CorvelBridge_Network.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

bool NetworkConnectionTester::IsConnectedToInternet(bool doQualityOfServiceTest, bool showErrorIfNotConnected)
{
    bool isConnected = App::PlugIns().IsNetworkReachable();
    if (isConnected && doQualityOfServiceTest) {
        // Asked only if the device reports a network, so the SDK can turn a yes into a no but
        // never the reverse.
        isConnected = CorvelBridge_Network::GetComponent().GetNetworkStatus() == CorvelBridge_Network::STATUS_OK;
    }
    if (!isConnected && showErrorIfNotConnected) {
        DialogManager::Instance()->ShowLocalizedErrorDialog(NOT_CONNECTED_TO_INTERNET_TITLE,
                                                            NOT_CONNECTED_TO_INTERNET_TEXT, BUTTON_OK_TITLE);
    }
    return isConnected;
}

} // namespace Tessarine
