/*
 * Counts down a shared number as initialisers report back, and calls onInitialized when it reaches
 * 0.
 */
#include "app/BulkInitializer.h"

namespace Tessarine {

BulkInitializer::BulkInitializer(std::function<void()> onInitialized, const std::vector<IInitialize*>& initializers)
    : initializerCount(std::make_shared<std::size_t>(initializers.size()))
{
    // With no initialisers nothing would ever count down, so the callback is made here.
    if (initializers.empty() && onInitialized) {
        onInitialized();
    }
    // The lambda holds its own share of the counter and a copy of the callback, so reports may
    // arrive after this object is gone. Each initialiser must report exactly once.
    const auto countOne = [outstanding = initializerCount, onInitialized] {
        if (--*outstanding == 0 && onInitialized) {
            onInitialized();
        }
    };
    for (IInitialize* initializer : initializers) {
        initializer->Initialize(countOne);
    }
}

} // namespace Tessarine
