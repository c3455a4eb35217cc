#pragma once

#include "tutorial/triggers/BaseFUEAdvancementTrigger.h"

// The triggers that wait for a tap, a screen or the clock.
namespace Tessarine {

/// A tap anywhere, once the bubble has settled.
class TapTrigger : public BaseFUEAdvancementTrigger {
    void Watch() override;
};

/// A click on any button within the element's lifted objects.
class WhitelistedButtonTrigger : public BaseFUEAdvancementTrigger {
public:
    std::string GetParameterUsageString() const override
    {
        return "0: float - delay, in seconds, after click before advancing";
    }

private:
    void Watch() override;
    void OnButtonClicked();
};

/// The load of a scene, or of a level, of that name in any case. If the map is there and nothing loads, the lesson
/// ends: it comes again if something has barred the way.
class SceneLoadedTrigger : public BaseFUEAdvancementTrigger {
public:
    std::string GetParameterUsageString() const override
    {
        return "0: string - name of the scene that will be loaded\n1: float - second delay after scene load to advance";
    }

private:
    void Watch() override;
    void AwaitSceneLoad();
    void OnSceneLoaded();
    bool IsThere() const;
    void WatchForMap();
};

/// A click on a level's node: on any, whichever the parameter names.
class MapNodeClickedTrigger : public BaseFUEAdvancementTrigger {
public:
    std::string GetParameterUsageString() const override { return "0: int - level number to highlight"; }

private:
    void Watch() override;
};

/// The passing of game time.
class ChronoTrigger : public BaseFUEAdvancementTrigger {
public:
    void Abort() override;
    std::string GetParameterUsageString() const override { return "0: float - delay, in seconds"; }

private:
    void Watch() override;
};

/// A FueEvent with that identifier.
class FueAdvanceOnEvent : public BaseFUEAdvancementTrigger {
public:
    std::string GetParameterUsageString() const override { return "0: string - event identifier"; }

private:
    void Watch() override;
};

} // namespace Tessarine
