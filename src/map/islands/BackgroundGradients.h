#pragma once

#include "engine/scene/SceneObject.h"

// The components through which scenes use the DynamicBackgroundGradient.
namespace Tessarine {

class GradientColorList;

namespace Events {
struct CurrentCampaignChunkChanged;
struct MapLoadStart;
} // namespace Events

/// Gives the background the colours of the island on show: at once when the map loads, blending when it changes.
class BackgroundGradientController : public Engine::Component {
public:
    static void Describe(Engine::Fields<BackgroundGradientController>& fields);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnMapLoadStart(const Events::MapLoadStart& event);
    void OnCurrentCampaignChunkChanged(const Events::CurrentCampaignChunkChanged& event);
    void LerpToGradient(int campaignIndex);
    Engine::Routine Blend();

    GradientColorList* islandGradients = nullptr;
    /// Shared by all running blends, so that two of them do not double the speed.
    double currentSeconds = 0;
};

/// Gives the background the first island's colours, for a level that is played before any map was shown.
class TutorialLevelGradient : public Engine::Component {
public:
    static void Describe(Engine::Fields<TutorialLevelGradient>& fields);

protected:
    void OnCreate() override;

private:
    GradientColorList* islandGradients = nullptr;
};

/// Shows the background gradient on the sprite renderer beside it.
class BackgroundGradientRenderer : public Engine::Component {
protected:
    void OnFirstRun() override;
};

} // namespace Tessarine
