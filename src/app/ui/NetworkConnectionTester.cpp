#include "app/ui/NetworkConnectionTester.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "app/ui/dialogs/DialogManager.h"

namespace Tessarine {

bool NetworkConnectionTester::IsConnectedToInternet(bool /*doQualityOfServiceTest*/, bool showErrorIfNotConnected)
{
    const bool isConnected = App::PlugIns().IsNetworkReachable();
    // TODO(sdk): when connected and doQualityOfServiceTest is set, the SDK's network status must also be STATUS_OK.
    if (!isConnected && showErrorIfNotConnected) {
        DialogManager::Instance()->ShowLocalizedErrorDialog(NOT_CONNECTED_TO_INTERNET_TITLE,
                                                            NOT_CONNECTED_TO_INTERNET_TEXT, BUTTON_OK_TITLE);
    }
    return isConnected;
}

} // namespace Tessarine
