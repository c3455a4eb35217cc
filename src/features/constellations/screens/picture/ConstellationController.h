#pragma once

#include "engine/core/Event.h"
#include "features/constellations/ConstellationDescription.h"
#include "features/constellations/screens/picture/SubConstellationController.h"

namespace Tessarine {

class SubConstellationEditorStar;

/// The picture of one constellation. It shows and animates what the panel tells it, and keeps no progress itself.
class ConstellationController : public Engine::Component {
public:
    using Callback = std::function<void()>;
    using RingList = std::vector<Engine::Handle<SubConstellationController>>;

    static void Describe(Engine::Fields<ConstellationController>& fields);

    /// Builds the rings, one in each frame, and shows the progress. Nothing else may be asked before it has reported.
    void Initialize(const ConstellationDescription& description, bool showBackground, int subConstellationIndex,
                    int subConstellationStarCount, Callback onComplete);
    /// Makes the rings' objects and placeholders, unless the template has its own.
    void LayOutFigure(const std::vector<StarRing>& figure);
    void InstatiateSubConstellations(Callback onComplete) { InstantiateFrom(0, std::move(onComplete)); }
    std::vector<int> CalculateSubConstellationStarCountsFromPrefab() const;

    /// Stops early when the current ring is full. While a fill runs, its callback included, another is ignored.
    void StartStarFillAnimation(int pendingStarCount, Callback onComplete);
    void ShowNewStarsPopulating(int subConstellationIndex, int starsPending, Callback constellationPopulatedAction);
    void ShowCompleteSubConstellation(Callback constellationCompleteAction);
    void ShowCompleteConstellation(Callback constellationCompleteAction);
    /// Shows the completed art, and dims the lines across it. Tells whether it was not showing before.
    bool ActivateCompletedBackground();

    /// Of the current ring.
    int CurrentStarCount() const;
    int CurrentStarTotal() const;
    const RingList& SubConstellationControllers() const { return subConstellationControllers; }
    Engine::Handle<SubConstellationEditorStar> BigStarPlaceholderPrefab() const { return bigStarPlaceholderPrefab; }
    Engine::Handle<SubConstellationStar> LittleStarPrefab() const { return littleStarPrefab; }

    /// A star has begun to fill, and counts already.
    Engine::Event<> StarCountChanged;

private:
    struct CurrentFillData {
        Callback onStarFillComplete;
        int starsLeftToFill = 0;
        float secondsPerStar = 0;
    };

    Engine::Handle<SubConstellationController> Ring(int index) const;
    Engine::Handle<SubConstellationController> LayOutRing(const StarRing& corners);
    void InstantiateFrom(int index, Callback onComplete);
    void ShowProgress(int subConstellationStarCount);
    Engine::Routine BeginFillAfterDelay();
    void FillNextStar();
    void EndFill();
    Engine::Routine ShowCompleteSubConstellationCoroutine(Callback constellationCompleteAction);
    Engine::Routine ShowCompleteConstellationCoroutine(Callback constellationCompleteAction);

    RingList subConstellationControllers;
    Engine::Handle<Engine::SceneObject> completeBackground;
    /// Optional: what the completed art takes the place of.
    Engine::Handle<Engine::SceneObject> incompleteBackground;
    Engine::Handle<Engine::SceneObject> constellationCompleteEffect;
    float initialTimeDelay = 0.5f;
    /// Shared out over the stars of one fill.
    float totalStarFillTime = 2;
    float constellationCompleteDelay = 1;
    float constellationCompleteEffectWaitTime = 2;
    float holdOnCompletedBackgroundTime = 1;
    /// A ring's rectangle is what the panel zooms to, so this limits the zoom.
    float smallestRingSize = 420;
    Engine::Handle<StarConnection> starConnectionPrefab;
    Engine::Handle<SubConstellationEditorStar> bigStarPlaceholderPrefab;
    Engine::Handle<SubConstellationStar> bigStarPrefab;
    Engine::Handle<SubConstellationStar> littleStarPrefab;

    const ConstellationDescription* constellationDescription = nullptr;
    int currentRing = 0;
    std::optional<CurrentFillData> currentFillData;
};

} // namespace Tessarine
