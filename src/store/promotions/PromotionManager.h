#pragma once

#include <string>
#include <vector>

#include "app/IInitialize.h"
#include "engine/scene/Component.h"
#include "engine/util/OrderedMap.h"

namespace Engine {
class TextAsset;
}

namespace Tessarine {

class PromotionActivationCriterion;
class PromotionData;

/// Decides which live events run, and loads, starts, stops and unloads them.
///
/// The board, the map and their dialogs point into a promotion's bundle. So nothing starts or stops in a level, nothing
/// stops while the map is busy, and a bundle is unloaded only once a map has come that never knew its promotion.
class PromotionManager final : public Engine::Component, public IInitialize {
public:
    enum class ActivationOverride { UseCriteria, ForceActive, ForceInactive };

    /// The tunable that lists the concept ids of the server's promotions.
    static constexpr const char* SstPromotionsListKey = "AdditionalPromotions";
    static constexpr char SstPromotionsDelimiter = ',';

    static void Describe(Engine::Fields<PromotionManager>& fields);

    void Initialize(std::function<void()> onInitialized) override;

    bool IsRunning(const std::string& conceptID) const { return activePromotions.contains(conceptID); }

private:
    void OnUpdate() override;

    void OnTunablesChanged();
    void OnCriteriaChanged();
    void OnMapLoadStart();
    void UnloadRetired();

    /// Both tell whether a promotion has started to load or was stopped.
    bool EvaluateAll();
    bool Evaluate(const std::string& conceptID);
    bool AreCriteriaMet(const std::string& conceptID) const;

    void Load(const std::string& conceptID);
    void OnPromotionLoaded(const std::string& conceptID, Engine::Handle<PromotionData> promotion);
    void ReportWhenInitialized();

    ActivationOverride activationOverride = ActivationOverride::UseCriteria;
    std::vector<PromotionActivationCriterion*> activationCriteria;
    /// What runs under ForceActive.
    std::vector<std::string> fixedPromotionConceptIds;

    std::vector<std::string> sstPromotionConceptIds;
    Engine::OrderedMap<std::string, Engine::Handle<PromotionData>> activePromotions;
    /// Concept ids that wait to be unloaded, once for each load: those let go of since this map began to load, and
    /// those from before.
    std::vector<std::string> retired;
    std::vector<std::string> unloadable;
    int promotionsInitializing = 0;
    bool isEvaluationDue = false;
    std::function<void()> OnInitialized;
};

} // namespace Tessarine
