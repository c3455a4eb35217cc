#pragma once

namespace Tessarine {

/// The game's one check for an internet connection.
class NetworkConnectionTester {
public:
    static constexpr const char* NOT_CONNECTED_TO_INTERNET_TITLE = "StoreConfirmationDialogFailTitle";
    static constexpr const char* NOT_CONNECTED_TO_INTERNET_TEXT = "StoreConfirmationDialogFailNoNetwork";
    static constexpr const char* BUTTON_OK_TITLE = "ButtonOK";

    /// The quality-of-service test also asks the native SDK whether the backend can be reached.
    static bool IsConnectedToInternet(bool doQualityOfServiceTest, bool showErrorIfNotConnected);
};

} // namespace Tessarine
