/*
 * Fetches the charms' bundles ahead of need and reports one joint progress and one outcome.
 * DownloadAllCharms resets the shared BulkDownload, counts packaged bundles at once and requests
 * the others; OnProgress and OnAnswer then update it until the complete event or the first
 * failure. After a failure CharmWidget::SetCharm requests no templates until SkipDownloadingCharms
 * or a new start clears the flag.
 */
#include "features/charms/CharmWidget.h"

#include "content/bundles/AssetBundleManager.h"
#include "features/charms/CharmList.h"

// The download of every charm's bundle. It keeps no template: it only makes the bundles present.
namespace Tessarine {

using Bundles::AssetBundleManager;

namespace {

struct BulkDownload {
    /// Of the concepts that have reported so far.
    std::unordered_map<std::string, float> allCharmProgress;
    // Equals the sum of allCharmProgress, kept so that a report needs no pass over the map.
    double progressSum = 0;
    float currentProgress = 0;
    std::size_t charmAssetRequestSuccess = 0;
    bool isUnderWay = false;
    bool charmsDownloadFailure = false;
    bool charmsDownloadHappened = false;
};

BulkDownload& Download()
{
    static BulkDownload download;
    return download;
}

const CharmList::CharmsByName& AllCharms()
{
    return CharmList::Instance()->ItemsByName();
}

// The average runs over the concepts heard from so far, so a newcomer can lower it, and max keeps
// the published value from falling. If one stands at 0.5 and another first reports 0.1, the
// average is 0.3 but 0.5 stays.
void OnProgress(const std::string& conceptID, float progress)
{
    BulkDownload& download = Download();
    float& stored = download.allCharmProgress[conceptID];
    if (progress > stored) {
        download.progressSum += progress - std::exchange(stored, progress);
    }
    const double average = download.progressSum / static_cast<double>(download.allCharmProgress.size());
    download.currentProgress = std::max(download.currentProgress, static_cast<float>(average));
}

/// A bundle that was already here reports no progress of its own.
void CountSuccess(const std::string& conceptID)
{
    OnProgress(conceptID, 1);
    if (++Download().charmAssetRequestSuccess == AllCharms().size()) {
        Download().isUnderWay = false;
        CharmWidget::OnAllCharmsDownloadComplete()();
    }
}

void OnAnswer(const std::string& conceptID, Engine::Handle<Engine::Object> asset)
{
    if (Download().charmsDownloadFailure) {
        return;
    }
    if (asset) {
        CountSuccess(conceptID);
        return;
    }
    // Set first, so that answers arriving from here on are ignored. One null asset fails the whole
    // download, and the remaining requests are withdrawn.
    Download().charmsDownloadFailure = true;
    Download().isUnderWay = false;
    CharmWidget::OnAllCharmsDownloadFailure()();
    for (const auto& [name, charm] : AllCharms()) {
        AssetBundleManager::Instance()->UnregisterRequest(charm->largeConceptID, OnAnswer, OnProgress);
    }
}

} // namespace

void CharmWidget::DownloadAllCharms()
{
    Download() = {};
    Download().charmsDownloadHappened = true;
    Download().isUnderWay = true;

    AssetBundleManager& bundles = *AssetBundleManager::Instance();
    for (const auto& [name, charm] : AllCharms()) {
        // LoadAsset may answer before it returns, so an earlier turn of the loop can already have
        // failed.
        if (GetAllCharmsDownloadFailure()) {
            return;
        }
        if (bundles.IsBundlePackaged(charm->largeConceptID)) {
            CountSuccess(charm->largeConceptID);
        } else {
            bundles.LoadAsset<Engine::SceneObject>(charm->largeConceptID, OnAnswer, OnProgress);
        }
    }
}

void CharmWidget::SkipDownloadingCharms()
{
    // With the flag cleared, widgets request their charms one by one again. Listeners get the
    // complete event although bundles may still be absent.
    Download().charmsDownloadFailure = false;
    Download().isUnderWay = false;
    OnAllCharmsDownloadComplete()();
}

float CharmWidget::GetCurrentAllCharmsDownloadProgress()
{
    return Download().currentProgress;
}

bool CharmWidget::GetAllCharmsDownloadFailure()
{
    return Download().charmsDownloadFailure;
}

bool CharmWidget::HasCharmsDownloadHappened()
{
    return Download().charmsDownloadHappened;
}

bool CharmWidget::IsDownloadingAllCharms()
{
    return Download().isUnderWay;
}

Engine::Event<>& CharmWidget::OnAllCharmsDownloadComplete()
{
    static Engine::Event<> event;
    return event;
}

Engine::Event<>& CharmWidget::OnAllCharmsDownloadFailure()
{
    static Engine::Event<> event;
    return event;
}

} // namespace Tessarine
