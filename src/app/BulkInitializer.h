#pragma once

#include "app/IInitialize.h"

#include <memory>
#include <vector>

namespace Tessarine {

/// Starts several initialisers at once, and reports back when the last of them has. It need not outlive the wait.
class BulkInitializer {
public:
    BulkInitializer(std::function<void()> onInitialized, const std::vector<IInitialize*>& initializers);

    bool IsDone() const { return *initializerCount == 0; }

private:
    std::shared_ptr<std::size_t> initializerCount;
};

} // namespace Tessarine
