#pragma once

#include <string>

#include "engine/assets/Asset.h"

namespace Tessarine {

/// One thing that a live event does to the game while it runs.
class PromotionBehavior : public Engine::Asset {
public:
    /// Installs the behaviour's hooks. The event's name is its promotion's concept id.
    virtual void Activate(const std::string& eventName) = 0;
    /// Removes them again.
    virtual void Deactivate() = 0;
};

/// Marks the behaviours that pause in a level which fails their promotion's level criteria.
class IPromotionBehaviorInLevel {
public:
    virtual ~IPromotionBehaviorInLevel() = default;
};

} // namespace Tessarine
