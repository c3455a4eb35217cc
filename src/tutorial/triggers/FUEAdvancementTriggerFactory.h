#pragma once

#include "tutorial/DialogElement.h"
#include "tutorial/triggers/BaseFUEAdvancementTrigger.h"

namespace Tessarine::FUEAdvancementTriggerFactory {

/// Not yet initialised. Null for ExternallyControlled, and for a value that names no trigger.
std::shared_ptr<BaseFUEAdvancementTrigger> CreateTrigger(AdvancementTrigger triggerType);

} // namespace Tessarine::FUEAdvancementTriggerFactory
