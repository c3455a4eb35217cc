#pragma once

#include "engine/net/Http.h"
#include "engine/scene/Component.h"

#include <map>
#include <optional>

namespace Tessarine {

class LevelDescription;

/// Asks the advice service how to tune a saga level for this player. Without advice a level plays as it was made.
class DynamicDifficulty {
public:
    using StepCounts = std::map<std::string, int>;

    static DynamicDifficulty& Instance();
    static bool ShouldUseDynamicDifficulty();

    /// Answers are awaited only for as long as the component lives.
    void Initialize(Engine::Component& host) { routineHost = host; }

    /// Forgets the last advice and asks anew. An answer that takes over ten seconds is ignored.
    void LoadDynamicDifficulty(const LevelDescription* level);
    void Clear();

    /// These answer from the advice only when it has arrived and is for this level.
    bool GetIsActive(const LevelDescription* level) const { return advice && level == levelDescription; }
    std::optional<std::string> GetExperimentGroup(const LevelDescription* level) const
    {
        return AdviceFor(level).experimentGroup;
    }
    std::optional<int> GetSeed(const LevelDescription* level) const { return AdviceFor(level).seed; }
    StepCounts GetDropSequenceStepCounts(const LevelDescription* level) const
    {
        return AdviceFor(level).dropSequenceStepCounts;
    }

private:
    struct Advice {
        std::optional<std::string> experimentGroup;
        std::optional<int> seed;
        StepCounts dropSequenceStepCounts;
    };

    static std::string CreateJSON(const LevelDescription& level);
    static Advice ParseResponse(const std::string& text);

    Advice AdviceFor(const LevelDescription* level) const { return GetIsActive(level) ? *advice : Advice(); }
    void OnResponse(const Engine::HttpResponse& response);

    Engine::Handle<Engine::Component> routineHost;
    const LevelDescription* levelDescription = nullptr;
    Engine::HttpRequestPtr request;
    std::optional<Advice> advice;
};

} // namespace Tessarine
