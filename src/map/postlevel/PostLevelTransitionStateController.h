#pragma once

#include "content/meta/MetagameDescription.h"
#include "map/postlevel/PostLevelTransitionState.h"

#include <vector>

namespace Tessarine::Map {

/// Runs the post-level states one after another, in the order that the metagame's description gives.
class PostLevelTransitionStateController : public Engine::Tracked {
public:
    using StateData = PostLevelTransitionState::StateData;

    struct PostLevelStateFactory {
        /// Null for a state that no feature supplies, which the run passes over.
        static std::shared_ptr<PostLevelTransitionState> CreateState(MetagameDescription::PostLevelStates state);
    };

    explicit PostLevelTransitionStateController(const MetagameDescription& description);

    /// Starts a run. If every state is skipped, it completes inside this call.
    void Initialize(std::optional<StateData> data, std::function<void()> completeCallback);
    /// Ends the run without calling back.
    void Abort();
    /// Ends the run, if there is one, as though its states were done.
    void SkipRemainingStates();

    bool IsActive() const { return isActive; }
    bool BlockAllMapInput() const { return currentState && currentState->BlocksAllMapInput(); }

private:
    void GoToNextState();
    void Complete();

    std::vector<MetagameDescription::PostLevelStates> stateOrder;
    std::optional<StateData> stateData;
    std::shared_ptr<PostLevelTransitionState> currentState;
    size_t nextStateIndex = 0;
    std::function<void()> onCompleteCallback;
    bool isActive = false;
};

} // namespace Tessarine::Map
