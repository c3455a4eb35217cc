/*
 * Starts and ends live events as the server's list and the activation criteria change. New
 * tunables only mark an evaluation as due, and OnUpdate carries it out when the player is neither
 * in a level nor busy on the map. An evaluation loads the bundles of promotions that should run,
 * which become active when their load answers, and deactivates those that should end. Ended
 * bundles wait in retired, then in unloadable, and are unloaded once a map has loaded.
 */
#include "store/promotions/PromotionManager.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/flow/ISceneNavigator.h"
#include "app/localization/ILocalizer.h"
#include "app/localization/Language.h"
#include "content/bundles/AssetBundleManager.h"
#include "engine/core/Json.h"
#include "engine/util/Text.h"
#include "map/MapUIController.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "store/StoreEvents.h"
#include "store/promotions/PromotionCriteria.h"
#include "store/promotions/PromotionData.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {
namespace {

using Bundles::AssetBundleManager;

std::string EventTextConceptId()
{
    return "event_" + App::Localizer().CurrentLanguage().LanguageFile;
}

void OnEventTextLoaded(const std::string& conceptID, Engine::Handle<Engine::TextAsset> table)
{
    // A missing table, or text that does not parse, leaves the localizer's strings as they were.
    if (const auto eventStringDictionary = table ? Engine::TryParseJson(table->text) : std::nullopt) {
        App::Localizer().UpdateDictionaryWithEventStrings(*eventStringDictionary);
    }
    // The localizer has its own copy, so the table need not keep any bundle loaded.
    if (table) {
        AssetBundleManager::Instance()->UnloadAsset(conceptID);
    }
}

bool IsInLevel()
{
    return App::SceneNavigator().CurrentLevel() != nullptr;
}

bool IsMapIdle()
{
    // The order matters: the map controller's instance is used only once there is a HUD.
    return Map::MapUIController::MapHUD() && !Map::MapUIController::Instance()->GlobalDisable() &&
           !Metagame().ArePostLevelSequencesActive() && !FUEHelper::IsTutorialShowing();
}

bool MayEvaluate()
{
    return App::SceneNavigator().IsOnMap() ? IsMapIdle() : !IsInLevel();
}

} // namespace

void PromotionManager::Describe(Engine::Fields<PromotionManager>& fields)
{
    fields.Add("activationOverride", &PromotionManager::activationOverride);
    fields.Add("activationCriteria", &PromotionManager::activationCriteria);
    fields.Add("fixedPromotionConceptIds", &PromotionManager::fixedPromotionConceptIds);
}

void PromotionManager::Initialize(std::function<void()> onInitialized)
{
    // Must be stored before EvaluateAll, which calls it at once if there is nothing to load.
    OnInitialized = std::move(onInitialized);
    ServerSideTunablesManager::Instance().changed.Add(this, &PromotionManager::OnTunablesChanged);
    IEventManager& events = App::EventManager();
    events.RegisterListenerForEvent<Events::PromotionCriteriaChanged>(this, [this](auto&) { OnCriteriaChanged(); });
    events.RegisterListenerForEvent<Events::MapLoadStart>(this, [this](auto&) { OnMapLoadStart(); });
    events.RegisterListenerForEvent<Events::MapLoadedComplete>(this, [this](auto&) { UnloadRetired(); });
    EvaluateAll();

    // The cached tunables may have been applied already. Start-up does not wait for the promotions that they name.
    OnTunablesChanged();
}

void PromotionManager::OnTunablesChanged()
{
    const std::string list =
        ServerSideTunablesManager::Instance().FindStringProperty(SstPromotionsListKey).value_or("");
    // Empty entries are dropped, so a missing property gives an empty list and not one nameless
    // promotion.
    sstPromotionConceptIds = Engine::Text::Split(list, SstPromotionsDelimiter, Engine::Text::Empties::Remove);
    isEvaluationDue = true;
}

void PromotionManager::OnUpdate()
{
    if (isEvaluationDue && MayEvaluate()) {
        EvaluateAll();
    }
}

/// A countdown that has run out asks again each second, so a busy map only delays this.
void PromotionManager::OnCriteriaChanged()
{
    // EvaluateAll stands last, so that it runs only on an idle map. The map is entered anew only
    // if a promotion ended or began to load.
    if (App::SceneNavigator().IsOnMap() && IsMapIdle() && EvaluateAll()) {
        App::SceneNavigator().GoToMap();
    }
}

void PromotionManager::OnMapLoadStart()
{
    EvaluateAll();
    // Comes after the evaluation, so that promotions ended just now are unloaded with this map
    // load. Those retired later, while the map loads, wait for the next one.
    std::ranges::move(std::exchange(retired, {}), std::back_inserter(unloadable));
}

void PromotionManager::UnloadRetired()
{
    for (const std::string& conceptID : std::exchange(unloadable, {})) {
        AssetBundleManager::Instance()->UnloadAsset(conceptID);
    }
}

bool PromotionManager::EvaluateAll()
{
    isEvaluationDue = false;
    bool hasChanged = false;
    if (activationOverride != ActivationOverride::ForceInactive) {
        const bool isForced = activationOverride == ActivationOverride::ForceActive;
        std::vector<std::string> candidates = isForced ? fixedPromotionConceptIds : sstPromotionConceptIds;
        // What runs must be able to end, also when the server no longer lists it.
        for (const auto& [conceptID, promotion] : activePromotions) {
            if (std::ranges::count(candidates, conceptID) == 0) {
                candidates.push_back(conceptID);
            }
        }
        // The whole batch is counted before the first candidate is evaluated, so the count cannot
        // reach zero while others still wait. With three candidates of which one must load, it
        // goes from 3 to 1 in the loop and to 0 when the load answers.
        promotionsInitializing += static_cast<int>(candidates.size());
        for (const std::string& conceptID : candidates) {
            // Evaluate stands to the left of the ||, so the remaining candidates are still
            // evaluated after a change.
            hasChanged = Evaluate(conceptID) || hasChanged;
        }
    }
    ReportWhenInitialized();
    return hasChanged;
}

bool PromotionManager::Evaluate(const std::string& conceptID)
{
    const bool isMet = AreCriteriaMet(conceptID);
    if (isMet && !IsRunning(conceptID)) {
        // This candidate stays counted until OnPromotionLoaded, and the others are counted off
        // below.
        Load(conceptID);
        return true;
    }
    --promotionsInitializing;
    if (isMet || !IsRunning(conceptID)) {
        return false;
    }
    activePromotions.at(conceptID)->Deactivate();
    // The id belongs to the caller's list of candidates and not to the map, so it is still valid
    // after the erase.
    activePromotions.erase(conceptID);
    retired.push_back(conceptID);
    return true;
}

bool PromotionManager::AreCriteriaMet(const std::string& conceptID) const
{
    if (activationOverride != ActivationOverride::UseCriteria) {
        return activationOverride == ActivationOverride::ForceActive;
    }
    // With no criteria this is true, and each listed promotion runs.
    return std::ranges::all_of(activationCriteria, [&](const auto* criterion) { return criterion->IsMet(conceptID); });
}

void PromotionManager::Load(const std::string& conceptID)
{
    AssetBundleManager& bundles = *AssetBundleManager::Instance();
    bundles.LoadAsset<Engine::TextAsset>(EventTextConceptId(), OnEventTextLoaded);
    bundles.LoadAsset<PromotionData>(conceptID, {this, &PromotionManager::OnPromotionLoaded});
}

void PromotionManager::OnPromotionLoaded(const std::string& conceptID, Engine::Handle<PromotionData> promotion)
{
    // A failed load is counted off as well, or start-up would wait for it forever. The conditions
    // are checked again because they may have changed during the load.
    --promotionsInitializing;
    if (promotion && !IsRunning(conceptID) && !IsInLevel() && AreCriteriaMet(conceptID)) {
        activePromotions.emplace(conceptID, promotion);
        promotion->Activate(conceptID);
    } else if (promotion) {
        // It was asked for twice while it loaded, has ended meanwhile, or has come during a level: then the next map
        // asks for it again, and finds its bundle loaded.
        retired.push_back(conceptID);
    }
    ReportWhenInitialized();
}

void PromotionManager::ReportWhenInitialized()
{
    if (promotionsInitializing == 0 && OnInitialized) {
        // The callback is taken out before it is called, so it runs once, even if it sets off
        // another evaluation.
        std::exchange(OnInitialized, nullptr)();
    }
}

} // namespace Tessarine
