/*
 * Loads assets by concept id from bundles that ship with the game or come from a server. Two
 * concept files say which bundle holds what, and the remote one is preferred where it lists the
 * item. A request for an asset becomes a shared request for its bundle; GetBundle settles the
 * dependencies and the source, LoadBundle does the transfer with retries, and Serve stores the
 * result and informs the listeners. Reference counts in loadedBundles decide when a bundle may go.
 * Initialize has to run first, since it sets the manager and starts reading the concept files.
 */
#include "content/bundles/AssetBundleAssetLoader.h"

#include "app/IApplication.h"
#include "app/events/EventManager.h"
#include "app/events/PlatformEvents.h"
#include "app/platform/IPlugIns.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/bundles/BundleRequest.h"
#include "content/bundles/IBundle.h"
#include "engine/bundles/BundleDownload.h"
#include "engine/net/Http.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "profile/files/Cache.h"
#include "shell/loading/FatalErrorScreen.h"

namespace Tessarine::Bundles {

namespace {

constexpr const char* TIMEOUT_ERROR = "Timeout";
// Each finite timer is below infinity, so a wait with this limit ends when the transfer is done
// and not before.
constexpr float NO_TIME_LIMIT = std::numeric_limits<float>::infinity();

std::string PackagedUrl()
{
    return "file://" + ConceptFile::StreamingAssetsFullPath();
}

/// Waits for a request or a download, for at most `limit` seconds of game time, and fewer for its first byte.
template <class Transfer>
Engine::Routine Await(Transfer* transfer, float limit, BundleRequest* watcher = nullptr,
                      float firstByteLimit = NO_TIME_LIMIT)
{
    // The shorter limit applies while nothing has arrived. With a limit of 30 and a first-byte
    // limit of 5, a silent transfer is given up after 5 seconds, but one that has made some
    // progress by then may go on to 30.
    const auto isInTime = [&](float timer) {
        return timer < limit && (timer < firstByteLimit || transfer->Progress() > 0);
    };
    // The loop does not tell its caller why it ended; IsDone on the transfer does. A transfer that
    // is done at the start costs no frame.
    for (float timer = 0; !transfer->IsDone() && isInTime(timer); timer += Engine::Time::Delta()) {
        if (watcher) {
            watcher->UpdateProgress(transfer->Progress());
        }
        co_await Engine::NextFrame();
    }
}

std::string ErrorOf(const auto& transfer)
{
    // A transfer that is not done after its wait has run out of time, and an empty text means
    // success. Callers ask this before they cancel the transfer, while its state still shows how
    // the wait ended.
    return transfer.IsDone() ? transfer.Error() : TIMEOUT_ERROR;
}

void LoadSceneFromBundle(const std::string& conceptID, Engine::Handle<Engine::Scene> scene)
{
    // An empty handle is how a failed load arrives here, and the current scene then simply stays.
    if (scene) {
        Engine::World::Instance().LoadScene(*scene);
    } else {
        Engine::Log::Error("The scene of the concept {} could not be loaded", conceptID);
    }
}

} // namespace

void AssetBundleAssetLoader::Initialize(IApplication& app, AssetBundleManager& owningManager, const std::string&,
                                        const std::string&)
{
    manager = owningManager;
    // Read before the routine starts, because DownloadRemoteConcept decides by this status whether
    // to ask the server or the cache.
    currentNetworkStatus = app.PlugIns().GetNetworkStatus(true);
    app.EventManager().RegisterListenerForEvent<Events::NetworkMonitorEvent>(
        this, &AssetBundleAssetLoader::OnNetworkStatusChanged);
    StartRoutine(ReadConceptFiles());
}

bool AssetBundleAssetLoader::ConnectedToInternet() const
{
    return currentNetworkStatus == NetworkMonitorStatus::Wifi || currentNetworkStatus == NetworkMonitorStatus::Data3G;
}

void AssetBundleAssetLoader::OnNetworkStatusChanged(const Events::NetworkMonitorEvent& event)
{
    // A repeated event with the same status must not start another download of the concept file.
    if (event.currentStatus == currentNetworkStatus) {
        return;
    }
    currentNetworkStatus = event.currentStatus;
    // The silence was observed on the previous network and says nothing about the new one, so
    // downloads get their full time again.
    isServerSilent = false;
    if (ConnectedToInternet() && !remoteConceptFile) {
        StartRoutine(DownloadRemoteConcept());
    }
}

Engine::Routine AssetBundleAssetLoader::ReadConceptFiles()
{
    const Engine::HttpRequestPtr request = Engine::Http::Get(PackagedUrl() + ConceptFile::FileName);
    // The file is local, so no time limit is set.
    co_await Await(request.get(), NO_TIME_LIMIT);
    try {
        packagedConceptFile.emplace(request->Body());
    } catch (const std::exception& failure) {
        // A failed read also makes the parser fail, so the read error is preferred as the real
        // cause, and the parser's message is used when there was none.
        const std::string reason = request->Error().empty() ? failure.what() : request->Error();
        Engine::Log::Error("The packaged concept file is unusable: {}", reason);
        Loading::FatalErrorScreen::Show();
        // Without the packaged file nothing else is started, as later steps compare against it.
        co_return;
    }
    // This must follow the packaged file, since RestoreCachedConceptFile dereferences it.
    co_await DownloadRemoteConcept();
}

Engine::Routine AssetBundleAssetLoader::DownloadRemoteConcept()
{
    if (!ConnectedToInternet()) {
        RestoreCachedConceptFile();
        co_return;
    }
    const std::string url = URL() + ConceptFile::FileName;
    AssetBundleDownloadData record("Concept File", false);
    std::string error;
    // The first try is number 0 and the bound is inclusive, so with RetryAttempts at 3 there are
    // up to four requests.
    for (int attempt = 0; attempt <= RetryAttempts; ++attempt) {
        const Engine::HttpRequestPtr request = Engine::Http::Get(url);
        co_await Await(request.get(), Timeout);
        error = ErrorOf(*request);
        request->Cancel();
        if (error.empty()) {
            // Text that arrives but cannot be used is not requested again, because the transfer
            // itself succeeded. The routine ends here in either case, and the success is reported
            // for an accepted file.
            if (AcceptRemoteConceptFile(request->Body())) {
                Report(record, error, attempt);
            }
            co_return;
        }
        const std::string message = "Error downloading concept file from " + url + " : " + error;
        Engine::Log::Warning("{}", message);
        co_await Engine::Seconds(RetryDelay);
    }
    Report(record, error, RetryAttempts);
}

void AssetBundleAssetLoader::RestoreCachedConceptFile()
{
    if (const auto text = Cache::Instance().GetObject<std::string>(ConceptFileCacheKey)) {
        // Text from the cache may be unreadable, in which case it is ignored and the packaged file
        // serves alone.
        try {
            ConceptFile cached(*text);
            // An update of the game brings newer content than the server had before it.
            if (!cached.IsOlderThan(*packagedConceptFile)) {
                // From here on the cached file stands in for the server's, and the lookups below
                // do not distinguish the two.
                remoteConceptFile = std::move(cached);
            }
        } catch (const std::exception& failure) {
            Engine::Log::Warning("The cached concept file is ignored: {}", failure.what());
        }
    }
}

bool AssetBundleAssetLoader::AcceptRemoteConceptFile(const std::string& text)
{
    try {
        // The new file is constructed before it is assigned, so faulty text leaves an earlier
        // remote file in place.
        remoteConceptFile = ConceptFile(text);
    } catch (const std::exception& failure) {
        Engine::Log::Warning("The server's concept file is ignored: {}", failure.what());
        return false;
    }
    Cache::Instance().AddObject(ConceptFileCacheKey, remoteConceptFile->ToString(), remoteConceptFile->DateHash());
    return true;
}

const ConceptFile* AssetBundleAssetLoader::FileWithConcept(const std::string& conceptID) const
{
    // The server's file comes first because it can move a concept to another bundle. The packaged
    // file answers for concepts the server does not list, and null means that neither knows the
    // id.
    if (remoteConceptFile && remoteConceptFile->ContainsConceptID(conceptID)) {
        return &*remoteConceptFile;
    }
    return packagedConceptFile && packagedConceptFile->ContainsConceptID(conceptID) ? &*packagedConceptFile : nullptr;
}

const ConceptFile* AssetBundleAssetLoader::FileWithBundle(const std::string& bundleName) const
{
    // The same preference as for concepts, but by bundle name. The two lookups are separate and
    // can end in different files.
    if (remoteConceptFile && remoteConceptFile->ContainsBundle(bundleName)) {
        return &*remoteConceptFile;
    }
    return HasPackagedCopy(bundleName) ? &*packagedConceptFile : nullptr;
}

bool AssetBundleAssetLoader::HasPackagedCopy(const std::string& bundleName) const
{
    return packagedConceptFile && packagedConceptFile->ContainsBundle(bundleName);
}

std::string AssetBundleAssetLoader::GetBundleName(const std::string& conceptID) const
{
    return GetAssetBundleMap(conceptID).value_or(Asset()).bundleName;
}

bool AssetBundleAssetLoader::IsBundlePackaged(const std::string& conceptID) const
{
    // Once a remote file is present, a concept that it lists does not count as packaged, even if a
    // copy came with the game.
    return remoteConceptFile ? !remoteConceptFile->ContainsConceptID(conceptID) : AvailableConceptID(conceptID);
}

std::vector<Asset> AssetBundleAssetLoader::GetAssetBundleMaps(const std::string& conceptID) const
{
    const ConceptFile* file = FileWithConcept(conceptID);
    return file ? file->GetAssets(conceptID) : std::vector<Asset>();
}

std::optional<Asset> AssetBundleAssetLoader::GetAssetBundleMap(const std::string& conceptID) const
{
    const std::vector<Asset> assets = GetAssetBundleMaps(conceptID);
    // A concept may list several assets; the first one stands for it wherever a single asset is
    // asked for.
    return assets.empty() ? std::nullopt : std::optional(assets.front());
}

NameSet AssetBundleAssetLoader::GetBundleDependencies(const std::string& bundleName) const
{
    const ConceptFile* file = FileWithBundle(bundleName);
    return file ? file->GetBundleDependencies(bundleName) : NameSet();
}

int AssetBundleAssetLoader::GetBundleVersion(const std::string& bundleName, bool packaged) const
{
    // Throws when the chosen file has not been read, so callers make sure of that file beforehand,
    // for example through HasPackagedCopy.
    return (packaged ? packagedConceptFile : remoteConceptFile).value().GetBundleVersion(bundleName);
}

void AssetBundleAssetLoader::LoadAssetOfType(const std::string& conceptID, Engine::TypeTest type,
                                             CompleteDelegate onComplete, AssetDowloadProgressDelegate onProgress)
{
    RequestAsset(conceptID, type, false, std::move(onComplete), std::move(onProgress));
}

void AssetBundleAssetLoader::LoadAssetsOfType(const std::string& conceptID, Engine::TypeTest type,
                                              BatchCompleteDelegate onComplete, AssetDowloadProgressDelegate onProgress)
{
    RequestBatch(conceptID, type, false, std::move(onComplete), std::move(onProgress));
}

void AssetBundleAssetLoader::LoadScene(const std::string& conceptID)
{
    LoadAsset<Engine::Scene>(conceptID, LoadSceneFromBundle);
}

void AssetBundleAssetLoader::RequestAsset(const std::string& conceptID, Engine::TypeTest type, bool unloadImmediately,
                                          CompleteDelegate onComplete, AssetDowloadProgressDelegate onProgress)
{
    // A second caller for the same concept joins the request under way. The type and the unload
    // flag of the first caller then stay in force.
    if (const auto pending = assetRequests.find(conceptID); pending != assetRequests.end()) {
        AddCaller(*pending->second, GetBundleName(conceptID), std::move(onComplete), std::move(onProgress));
        return;
    }
    const std::optional<Asset> asset = GetAssetBundleMap(conceptID);
    if (!asset) {
        // An unknown concept is answered with an empty result before this function returns, so
        // callers must be ready for an immediate callback.
        onComplete(conceptID, {});
        return;
    }

    // The local pointer keeps the request alive to the end of this function, even if it completes
    // inside the last call and its listener erases the map entry.
    const auto request = std::make_shared<AssetRequest>(conceptID, *asset, type);
    assetRequests.emplace(conceptID, request);
    // Everything is registered before the bundle is requested, because a bundle that is already
    // loaded completes the request at once. The erasing listener lets a later call begin a new
    // request.
    request->AddListener({}, {this, [this](const std::string& id, const auto&) { assetRequests.erase(id); }});
    AddCaller(*request, asset->bundleName, std::move(onComplete), std::move(onProgress));
    CreateAndSendBundleRequest(asset->bundleName, unloadImmediately, request.get());
}

void AssetBundleAssetLoader::AddCaller(AssetRequest& request, const std::string& bundleName,
                                       CompleteDelegate onComplete, AssetDowloadProgressDelegate onProgress)
{
    // The bundle name is captured by value, as the listener may run long after this function has
    // returned. A failed load gives back the usage reference taken below, so that it does not hold
    // the bundle.
    const auto releaseFailure = [this, bundleName](const std::string& id, Engine::Handle<Object> result) {
        if (!result) {
            Release(bundleName, id);
        }
    };
    // Taken when the caller joins and not when the bundle arrives, so the bundle is already in use
    // at the moment it is stored.
    loadedBundles.AddUsageReference(bundleName, request.ToString());
    request.AddListener({}, {this, releaseFailure});
    request.AddListener(std::move(onProgress), std::move(onComplete));
}

void AssetBundleAssetLoader::RequestBatch(const std::string& conceptID, Engine::TypeTest type, bool unloadImmediately,
                                          BatchCompleteDelegate onComplete, AssetDowloadProgressDelegate onProgress)
{
    // Batches have a map of their own, so a single request and a batch for the same concept can
    // run side by side. They still share the bundle requests underneath.
    if (const auto pending = assetBatchRequests.find(conceptID); pending != assetBatchRequests.end()) {
        pending->second->AddListener(std::move(onProgress), std::move(onComplete));
        return;
    }
    const std::vector<Asset> assets = GetAssetBundleMaps(conceptID);
    if (assets.empty()) {
        onComplete(conceptID, {});
        return;
    }

    const auto request = std::make_shared<AssetBatchRequest>(conceptID, assets, type);
    assetBatchRequests.emplace(conceptID, request);
    request->AddListener({}, {this, [this](const std::string& id, const auto&) { assetBatchRequests.erase(id); }});
    request->AddListener(std::move(onProgress), std::move(onComplete));
    loadedBundles.AddUsageReference(assets.front().bundleName, conceptID);
    // The loop runs over a copy, because a bundle that is already loaded can complete during the
    // call and change the batch's own set.
    for (const std::string& bundleName : NameSet(request->RemainingBundles())) {
        CreateAndSendBundleRequest(bundleName, unloadImmediately, request.get());
    }
}

AssetBundleAssetLoader::BundleRequestPtr
AssetBundleAssetLoader::CreateAndSendBundleRequest(const std::string& bundleName, bool unloadImmediately,
                                                   IAssetRequest* listener)
{
    // One request exists per bundle name, however many assets wait for it. For a name already in
    // the map, the stored request is used and the new listener is attached to it.
    const auto [entry, isNew] = bundleRequests.try_emplace(bundleName);
    if (isNew) {
        entry->second = std::make_shared<BundleRequest>(bundleName, unloadImmediately);
        entry->second->CompleteEvent.Add(this,
                                         [this](const std::string& name, IBundle*) { bundleRequests.erase(name); });
    }
    // Copied from the map, because completion erases the entry and a reference to it would then be
    // invalid.
    const BundleRequestPtr request = entry->second;
    // The listener has to be attached before GetBundle, which may complete or fail the request
    // immediately.
    if (listener) {
        listener->RegisterToBundleRequest(request);
    }
    if (isNew) {
        GetBundle(request);
    }
    return request;
}

// Decides how a request is served, and runs again for the same request once its dependencies have
// ended. The order of the tests matters: loaded bundles first, then the outcome of the
// dependencies, and the choice of source last.
void AssetBundleAssetLoader::GetBundle(const BundleRequestPtr& request)
{
    const std::string& name = request->bundleName;
    if (loadedBundles.ContainsBundle(name)) {
        OrreryBundle bundle(loadedBundles.Item(name));
        request->Complete(bundle);
    } else if (request->HaveDependenciesFailed && HasPackagedCopy(name)) {
        // A copy that came with the game is tried even though a dependency failed; without such a
        // copy the request fails in the next branch.
        StartPackagedLoad(request);
    } else if (request->HaveDependenciesFailed) {
        request->Fail();
    } else if (const auto missing = RequestDependencies(*request); !missing.empty()) {
        // The request is parked and this method is called again later. By then the dependencies
        // are loaded, or HaveDependenciesFailed leads to one of the branches above.
        request->WaitForDependencies(missing, [this](const BundleRequestPtr& waiting) { GetBundle(waiting); });
    } else if (const ConceptFile* file = FileWithBundle(name); !file) {
        request->Fail();
    } else if (HasPackagedCopy(name) && GetBundleVersion(name, true) == file->GetBundleVersion(name)) {
        // Equal versions make a download pointless. With version 7 in the package, a concept file
        // that says 7 uses the local copy, and one that says 8 leads to the server. If just the
        // packaged file lists the bundle, the comparison is of that file with itself and holds.
        StartPackagedLoad(request);
    } else {
        StartRemoteLoad(request);
    }
}

/// None of the requests ends before this returns: a concept file lists every dependency, and a load takes a frame.
std::vector<AssetBundleAssetLoader::BundleRequestPtr>
AssetBundleAssetLoader::RequestDependencies(const BundleRequest& request)
{
    std::vector<BundleRequestPtr> missing;
    for (const std::string& dependency : GetBundleDependencies(request.bundleName)) {
        // The reference is added for loaded dependencies too, so that they are not unloaded while
        // the bundle above them is on its way.
        loadedBundles.AddDependencyReference(dependency, request.bundleName);
        if (!loadedBundles.ContainsBundle(dependency)) {
            // The unload flag is passed down, and no asset listener is attached, since it is the
            // waiting bundle that cares about the outcome.
            missing.push_back(CreateAndSendBundleRequest(dependency, request.unloadImmediately, nullptr));
        }
    }
    return missing;
}

void AssetBundleAssetLoader::StartPackagedLoad(const BundleRequestPtr& request)
{
    // Set before the routine starts, because LoadBundle reads it to choose limits and fallback.
    // Packaged loads are not held back by MaxRequests, though they count towards openRequests and
    // so can delay remote ones.
    request->IsPackaged = true;
    StartRoutine(LoadBundle(request, PackagedUrl(), GetBundleVersion(request->bundleName, true)));
}

void AssetBundleAssetLoader::StartRemoteLoad(const BundleRequestPtr& request)
{
    request->IsPackaged = false;
    // Checked again here because a request may have spent time in the queue since GetBundle chose
    // the server.
    if (!remoteConceptFile->ContainsBundle(request->bundleName)) {
        // A newer concept file has dropped the bundle while it stood in the queue.
        GetBundle(request);
        // The dropped request has used no slot, so no finishing download would wake the next one
        // in its place.
        StartNextWaiting();
    } else if (openRequests < MaxRequests) {
        StartRoutine(LoadBundle(request, URL(), GetBundleVersion(request->bundleName, false)));
    } else {
        // LoadBundle calls StartNextWaiting when it ends, which brings the request back to this
        // method.
        waitingQueue.push_back(request);
    }
}

// The parameters are values because the routine goes on after its caller has returned. Holding the
// request this way also keeps the name below valid once the map entry is erased.
Engine::Routine AssetBundleAssetLoader::LoadBundle(BundleRequestPtr request, std::string baseUrl, int version)
{
    const std::string& name = request->bundleName;
    AssetBundleDownloadData record(name, request->IsPackaged);
    // The loop has no condition of its own; it is left by falling back to the packaged copy or by
    // serving the final outcome.
    for (int attempt = 0;; ++attempt) {
        ++openRequests;
        Engine::BundleDownload download(baseUrl + name, version, LoadedDependencies(name));
        // After the server has once stayed silent, remote loads with a packaged copy wait just a
        // short time for a first byte. Bundles without such a copy keep the full time, as they
        // have nothing to fall back on.
        const bool isInHurry = isServerSilent && !request->IsPackaged && HasPackagedCopy(name);
        co_await Await(&download, request->IsPackaged ? NO_TIME_LIMIT : Timeout, request.get(),
                       isInHurry ? SilentTimeout : NO_TIME_LIMIT);
        const std::string error = ErrorOf(download);
        // Set when a wait ran out without any progress, and kept until the network status changes.
        // A download that was slow but had begun does not count as silence.
        isServerSilent |= !download.IsDone() && download.Progress() == 0;
        download.Cancel();
        --openRequests;

        // With a packaged copy at hand, a remote failure is not retried. The local load runs as a
        // routine of its own, and this one ends without completing the request.
        if (!error.empty() && !request->IsPackaged && HasPackagedCopy(name)) {
            // It serves at once, and the next load asks the server again.
            Report(record, error, attempt);
            StartPackagedLoad(request);
            break;
        }
        // Success and final failure share this branch. With RetryAttempts at 3, attempts 0 to 3
        // are made, and the fourth failure is served as the result.
        if (error.empty() || attempt == RetryAttempts || !CanDownload()) {
            Report(record, error, attempt);
            Serve(*request, download.Result());
            break;
        }
        co_await Engine::Seconds(RetryDelay);
    }
    // Both ways out of the loop lead here, so a finished load gives a waiting one its turn.
    StartNextWaiting();
}

std::vector<Engine::Bundle*> AssetBundleAssetLoader::LoadedDependencies(const std::string& bundleName) const
{
    std::vector<Engine::Bundle*> bundles;
    for (const std::string& dependency : GetBundleDependencies(bundleName)) {
        // Dependencies that failed are left out, which matters when a packaged copy is loaded
        // without them.
        if (loadedBundles.ContainsBundle(dependency)) {
            bundles.push_back(&loadedBundles.Item(dependency));
        }
    }
    return bundles;
}

void AssetBundleAssetLoader::Report(AssetBundleDownloadData& record, const std::string& error, int retries)
{
    if (!error.empty()) {
        Engine::Log::Warning("{} could not be loaded: {}", record.BundleName(), error);
    }
    // Both outcomes are recorded, and the warning above is for failures alone. The count is that
    // of repeats, so success at the first try reports 0.
    record.Complete(error, currentNetworkStatus, static_cast<unsigned>(retries));
    manager->CompleteBundleDownload(record);
}

void AssetBundleAssetLoader::Serve(BundleRequest& request, Engine::Bundle* bundle)
{
    // A missing bundle is how a failed download ends, and the request then informs its listeners
    // of the failure.
    if (!bundle) {
        request.Fail();
        return;
    }
    // Stored before the request completes, so listeners that ask for another asset of this bundle
    // find it loaded.
    loadedBundles.AddBundle(request.bundleName, *bundle);
    OrreryBundle served(*bundle);
    request.Complete(served);
    // Done after Complete, so that the listeners have had the bundle before it goes.
    if (request.unloadImmediately) {
        RemoveBundle(request.bundleName);
    }
}

void AssetBundleAssetLoader::StartNextWaiting()
{
    if (!waitingQueue.empty()) {
        const BundleRequestPtr next = waitingQueue.front();
        // Removed before it is started, because StartRemoteLoad puts the request back at the end
        // of the queue when no slot is free.
        waitingQueue.pop_front();
        StartRemoteLoad(next);
    }
}

void AssetBundleAssetLoader::PrepareLoadAsset(const std::string& conceptID)
{
    const std::string bundleName = GetBundleName(conceptID);
    for (const std::string& dependency : GetBundleDependencies(bundleName)) {
        // Loads nothing. It merely reserves the dependencies, so that releasing another bundle
        // does not unload them before this concept is requested.
        loadedBundles.AddDependencyReference(dependency, bundleName);
    }
}

void AssetBundleAssetLoader::UnloadAsset(const std::string& conceptID)
{
    // A bundle that is still on its way is left alone here; a caller who no longer waits for it
    // uses UnregisterRequest.
    if (const std::string bundleName = GetBundleName(conceptID); loadedBundles.ContainsBundle(bundleName)) {
        Release(bundleName, conceptID);
    }
}

void AssetBundleAssetLoader::UnregisterRequest(const std::string& conceptID, const CompleteDelegate& onComplete,
                                               const AssetDowloadProgressDelegate& onProgress)
{
    if (const auto pending = assetRequests.find(conceptID); pending != assetRequests.end()) {
        // The caller's listener and its usage reference are withdrawn, while the request stays in
        // the map and the load continues for others who wait.
        pending->second->RemoveListener(onProgress, onComplete);
        loadedBundles.RemoveUsageReference(GetBundleName(conceptID), conceptID);
    }
}

void AssetBundleAssetLoader::UnregisterBatchRequest(const std::string& conceptID,
                                                    const BatchCompleteDelegate& onComplete,
                                                    const AssetDowloadProgressDelegate& onProgress)
{
    if (const auto pending = assetBatchRequests.find(conceptID); pending != assetBatchRequests.end()) {
        pending->second->RemoveListener(onProgress, onComplete);
        loadedBundles.RemoveUsageReference(GetBundleName(conceptID), conceptID);
    }
}

void AssetBundleAssetLoader::Release(const std::string& bundleName, const std::string& conceptID)
{
    loadedBundles.RemoveUsageReference(bundleName, conceptID);
    // With two concepts using a bundle, the first release leaves it loaded and the second unloads
    // it, provided that no other bundle depends on it.
    if (!loadedBundles.HasReferences(bundleName)) {
        RemoveBundle(bundleName);
    }
}

void AssetBundleAssetLoader::RemoveBundle(const std::string& bundleName)
{
    loadedBundles.UnloadBundle(bundleName);
    // Unloading goes down the chain. If A needs B and B needs C, removing A also removes B when
    // nothing else holds it, and then C in the same way. A dependency shared with another loaded
    // bundle keeps its reference and stays.
    for (const std::string& dependency : GetBundleDependencies(bundleName)) {
        loadedBundles.RemoveDependencyReference(dependency, bundleName);
        if (!loadedBundles.HasReferences(dependency)) {
            RemoveBundle(dependency);
        }
    }
}

} // namespace Tessarine::Bundles
