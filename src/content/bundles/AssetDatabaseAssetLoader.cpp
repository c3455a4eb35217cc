/*
 * Can hold a load back for a random time, reporting progress frame by frame, before its completion
 * runs, and registers the delay's bounds and switch as fields.
 */
#include "content/bundles/AssetDatabaseAssetLoader.h"

#include "engine/scene/Time.h"
#include "engine/util/Random.h"

namespace Tessarine::Bundles {

void AssetDatabaseAssetLoader::Describe(Engine::Fields<AssetDatabaseAssetLoader>& fields)
{
    fields.Add("conceptToAssetPaths", &AssetDatabaseAssetLoader::conceptToAssetPaths);
    fields.Add("artificialDelayMax", &AssetDatabaseAssetLoader::artificialDelayMax);
    fields.Add("artificialDelayMin", &AssetDatabaseAssetLoader::artificialDelayMin);
    fields.Add("enabledArtificalDelays", &AssetDatabaseAssetLoader::enabledArtificalDelays);
}

Engine::Routine AssetDatabaseAssetLoader::DelayLoading(std::string conceptID, std::function<void()> onComplete,
                                                       AssetDowloadProgressDelegate onProgress)
{
    if (enabledArtificalDelays) {
        const float delay = Engine::Random::Range(artificialDelayMin, artificialDelayMax);
        // With a delay of 0.1 s and frames of 0.04 s, progress is 0.4, then 0.8, and at 0.12 the
        // loop ends. A delay no longer than the first frame's time brings no wait.
        for (float elapsed = Engine::Time::Delta(); elapsed < delay; elapsed += Engine::Time::Delta()) {
            onProgress(conceptID, elapsed / delay);
            co_await Engine::NextFrame();
        }
        onProgress(conceptID, 1);
    }
    onComplete();
}

} // namespace Tessarine::Bundles
