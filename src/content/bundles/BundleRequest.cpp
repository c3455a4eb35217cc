/*
 * Carries one bundle load from its dependencies to its listeners. WaitForDependencies subscribes
 * to the completion of other requests and continues after the last; the loader then ends this
 * request with Complete or Fail, which both raise CompleteEvent through Finish.
 */
#include "content/bundles/BundleRequest.h"

namespace Tessarine::Bundles {

BundleRequest::BundleRequest(std::string bundleName, bool unloadImmediately)
    : bundleName(std::move(bundleName)), unloadImmediately(unloadImmediately)
{
}

void BundleRequest::WaitForDependencies(const std::vector<std::shared_ptr<BundleRequest>>& dependencies,
                                        Continuation onLoaded)
{
    // Each completion counts down by one, so the list must not be empty: nothing would then run
    // the continuation.
    dependencyCounter += static_cast<int>(dependencies.size());
    onDependenciesLoaded = std::move(onLoaded);
    for (const auto& dependency : dependencies) {
        dependency->CompleteEvent.Add(this, &BundleRequest::OnDependencyComplete);
    }
}

void BundleRequest::UpdateProgress(float progress)
{
    // Stored before the event, because a batch listener reads Progress from inside it.
    Progress = progress;
    ProgressEvent(bundleName, progress);
}

void BundleRequest::Complete(IBundle& bundle)
{
    Finish(&bundle);
}

void BundleRequest::Fail()
{
    Finish(nullptr);
}

void BundleRequest::OnDependencyComplete(const std::string&, IBundle* bundle)
{
    // Once set, the flag stays set, whatever later dependencies bring.
    HaveDependenciesFailed |= bundle == nullptr;
    if (--dependencyCounter == 0) {
        // The member is emptied before the call, so the continuation and what it captured are
        // released once it has run.
        std::exchange(onDependenciesLoaded, {})(shared_from_this());
    }
}

void BundleRequest::Finish(IBundle* bundle)
{
    // The first listener drops the loader's reference to this request.
    const auto self = shared_from_this();
    CompleteEvent(bundleName, bundle);
}

} // namespace Tessarine::Bundles
