#pragma once

#include <string>

namespace Tessarine {

/// Where a platform keeps the player's ids.
class IDPersistor {
public:
    virtual ~IDPersistor() = default;

    /// The id that the player last used.
    virtual std::string GetLocalUID() = 0;
    /// The id of this installation, made when it is first needed.
    virtual std::string GetGeneratedGUID() = 0;
};

/// Keeps the installation's id in the phone's key-value store.
class MobileIDPersistor final : public IDPersistor {
public:
    std::string GetLocalUID() override;
    std::string GetGeneratedGUID() override;
};

} // namespace Tessarine
