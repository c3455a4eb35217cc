/*
 * Chooses the side buttons by concept ID, loads their prefabs from the bundles and shows them
 * together once each request has its answer. The server's list is used at once if online data is
 * there; otherwise the defaults load first and the list is looked up when the data arrives. The
 * requests hold both the order of the buttons and what is still awaited, so a new list replaces
 * the old one by replacing them.
 */
#include "map/hud/SideColumn.h"

#include "content/bundles/AssetBundleManager.h"
#include "engine/scene/SceneObject.h"
#include "engine/util/Text.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "social/SocialFactory.h"

#include <algorithm>

namespace Tessarine::Map {
namespace {

using Engine::Handle;

// Only the two social buttons depend on the compliance check; other IDs pass without it.
bool IsAllowed(const std::string& conceptID)
{
    const bool isSocial = conceptID == "MapHudMessagesButton" || conceptID == "MapHudFriendsButton";
    return !isSocial || SocialFactory::Facebook().IsCompliantForSocialFeatures();
}

} // namespace

void SideColumn::Initialize(Handle<Engine::SceneObject> listAnchor, std::vector<std::string> defaultConceptIDs,
                            MapHUDClickHandler handler)
{
    anchor = listAnchor;
    defaultIDs = std::move(defaultConceptIDs);
    clickHandler = std::move(handler);

    ServerSideTunablesManager& tunables = ServerSideTunablesManager::Instance();
    if (tunables.HasOnlineData()) {
        OnTunablesArrived(true);
    } else {
        tunables.OnAllClientsHaveOnlineData.Add(this, &SideColumn::OnTunablesArrived);
        LoadButtons(defaultIDs);
    }
}

void SideColumn::OnTunablesArrived(bool)
{
    ServerSideTunablesManager& tunables = ServerSideTunablesManager::Instance();
    tunables.OnAllClientsHaveOnlineData.Remove(this, &SideColumn::OnTunablesArrived);
    // A missing property and an empty one both end as an empty string, which selects the defaults.
    const std::string list = tunables.GetStringProperty("SideBarButtons", std::nullopt).value_or("");
    if (anchor) {
        LoadButtons(list.empty() ? defaultIDs : Engine::Text::Split(list, ','));
    }
}

void SideColumn::LoadButtons(std::vector<std::string> conceptIDs)
{
    // Answers for IDs that only the former list had will find no request and be dropped. The
    // buttons on show stay until the new set is complete.
    requests.clear();
    for (std::string& conceptID : conceptIDs) {
        // The list "A,,B,A" gives two requests, A and B. A repeated ID must not get a second one:
        // OnButtonLoaded fills the first match, so the second would wait forever and no button
        // would show.
        const bool isRepeated = std::ranges::count(requests, conceptID, &Request::conceptID) > 0;
        if (!conceptID.empty() && !isRepeated && IsAllowed(conceptID)) {
            requests.push_back({std::move(conceptID), std::nullopt});
        }
    }
    // With nothing to load no answer will come, so the old buttons are removed from here.
    if (requests.empty()) {
        ShowButtons();
    }
    // OnButtonLoaded fills requests but never adds or removes one, so this loop stays valid even
    // if an answer comes during LoadAsset.
    for (const Request& request : requests) {
        Bundles::AssetBundleManager::Instance()->LoadAsset<Engine::SceneObject>(request.conceptID,
                                                                                {this, &SideColumn::OnButtonLoaded});
    }
}

void SideColumn::OnButtonLoaded(const std::string& conceptID, Handle<Engine::SceneObject> prefab)
{
    const auto request = std::ranges::find(requests, conceptID, &Request::conceptID);
    if (request == requests.end() || !anchor) {
        return;
    }
    // A failed load is stored as an empty handle, which counts as an answer and does not hold up
    // the other buttons.
    request->prefab.emplace(prefab ? prefab->Find<MapHudSideBarButton>() : nullptr);
    if (std::ranges::all_of(requests, [](const Request& each) { return each.prefab.has_value(); })) {
        ShowButtons();
    }
}

void SideColumn::ShowButtons()
{
    for (const Handle<MapHudSideBarButton>& button : std::exchange(sideBarButtons, {})) {
        Destroy(button->Owner());
    }
    prefabs.clear();
    for (const Request& request : requests) {
        // Reading the optional is valid because this runs only when each request has been answered
        // or there are none. Failed ones are skipped, which keeps prefabs and sideBarButtons in
        // step.
        if (const Handle<MapHudSideBarButton> prefab = *request.prefab) {
            prefabs.push_back(prefab);
            sideBarButtons.push_back(Instantiate(prefab, anchor));
            sideBarButtons.back()->Owner().SetName(request.conceptID);
            sideBarButtons.back()->Initialize(clickHandler);
        }
    }
}

} // namespace Tessarine::Map
