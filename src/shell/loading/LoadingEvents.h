#pragma once

namespace Tessarine::Events {

/// Asks for the download spinner. Pair each with one ShowDownloadInterstitialEnd.
struct ShowDownloadInterstitialBegin {
    /// Without it, a short download never shows the spinner.
    bool ShowImmediate = false;
};

/// Releases one request for the download spinner.
struct ShowDownloadInterstitialEnd {};

} // namespace Tessarine::Events
