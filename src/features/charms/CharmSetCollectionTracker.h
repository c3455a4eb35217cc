#pragma once

#include "engine/scene/Component.h"
#include "features/charms/CharmEvents.h"

namespace Tessarine {

class CharmColor;
class CharmSetListDescription;

/// Keeps the count of the most charms won in one set. Achievements' sets and bought chests do not count.
class CharmSetCollectionTracker : public Engine::Component {
public:
    static void Describe(Engine::Fields<CharmSetCollectionTracker>& fields);

private:
    void OnFirstRun() override;
    void OnCharmAwarded(const Events::CharmAwarded& event);

    CharmSetListDescription* allCharmSets = nullptr;
    CharmColor* achievementColor = nullptr;
};

} // namespace Tessarine
