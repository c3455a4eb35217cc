#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace Tessarine {

class DialogSequence;
class IStatistic;
class StatDescription;

/// Begins tutorials when the player's statistics reach their targets. None of them talks over the end of a level: it
/// stays due instead.
class FUEStatTracker : public Engine::Component {
public:
    struct FUEStatTriggerData {
        static void Describe(Engine::Fields<FUEStatTriggerData>& fields);

        StatDescription* statToTrack = nullptr;
        int targetValue = 0;
        bool allowAlreadySeenSequences = false;
        DialogSequence* dialogSequenceToTrigger = nullptr;
    };

    static void Describe(Engine::Fields<FUEStatTracker>& fields);

private:
    void OnFirstRun() override;
    void OnStatChanged(const IStatistic* statistic, int value);
    void FallSilent();

    std::vector<FUEStatTriggerData> FUETriggers;
};

} // namespace Tessarine
