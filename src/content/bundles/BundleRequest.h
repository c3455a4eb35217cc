#pragma once

#include "engine/core/Event.h"

#include <memory>
#include <string>

namespace Tessarine::Bundles {

class IBundle;

/// One load of one bundle, shared by every request that needs it.
class BundleRequest : public Engine::Tracked, public std::enable_shared_from_this<BundleRequest> {
public:
    using Continuation = std::function<void(const std::shared_ptr<BundleRequest>&)>;

    BundleRequest(std::string bundleName, bool unloadImmediately);

    /// Takes methods of the owner, or lambdas that live as long as it does.
    template <class Owner, class OnProgress, class OnComplete>
    void AddListener(Owner* owner, OnProgress onProgress, OnComplete onComplete)
    {
        ProgressEvent.Add(owner, onProgress);
        CompleteEvent.Add(owner, onComplete);
    }

    /// Continues once all of them have ended. By then `HaveDependenciesFailed` tells whether any has brought nothing.
    void WaitForDependencies(const std::vector<std::shared_ptr<BundleRequest>>& dependencies, Continuation onLoaded);

    void UpdateProgress(float progress);
    void Complete(IBundle& bundle);
    void Fail();

    const std::string& ToString() const { return bundleName; }

    const std::string bundleName;
    /// Whether the bundle is unloaded as soon as the listeners have been served.
    const bool unloadImmediately;
    bool IsPackaged = false;
    float Progress = 0;
    bool HaveDependenciesFailed = false;

    /// The bundle is null on failure, and valid only during the call.
    Engine::Event<const std::string&, IBundle*> CompleteEvent;
    Engine::Event<const std::string&, float> ProgressEvent;

private:
    void OnDependencyComplete(const std::string& dependencyName, IBundle* bundle);
    void Finish(IBundle* bundle);

    int dependencyCounter = 0;
    Continuation onDependenciesLoaded;
};

} // namespace Tessarine::Bundles
