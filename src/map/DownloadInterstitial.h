#pragma once

namespace Tessarine::Map {

/// One claim on the download spinner, which counts its requests: however often this is asked, it begins and ends once.
class DownloadInterstitial {
public:
    void Begin();
    void End();
    bool IsPending() const { return isPending; }

private:
    bool isPending = false;
};

} // namespace Tessarine::Map
