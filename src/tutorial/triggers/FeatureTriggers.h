#pragma once

#include "tutorial/triggers/SkipTriggers.h"

// The triggers of the tutorials about crafting, constellations and the live hub.
namespace Tessarine {

/// Lifts the constellations' panel, if there is one, until an event of its own.
class ConstellationsTrigger : public BaseFUEAdvancementTrigger {
public:
    void Abort() override;

protected:
    template <class Event>
    void LiftPanelUntil();

private:
    Engine::Handle<Engine::SceneObject> liftedPanel;
};

/// The constellations beginning to open.
class ConstellationsOpened : public ConstellationsTrigger {
    void Watch() override;
};

/// The constellations beginning to close.
class ConstellationsClosed : public ConstellationsTrigger {
    void Watch() override;
};

/// Lifts the crafting panel until its event, with only the tab or the close button left to touch.
class CraftingPanelTrigger : public BaseFUEAdvancementTrigger {
public:
    void Abort() override { LiftPanel(false); }

protected:
    template <class Event>
    void LiftPanelUntil();

private:
    static void LiftPanel(bool lift);
};

/// The crafting panel having opened.
class CraftingOpened : public CraftingPanelTrigger {
    void Watch() override;
};

/// The crafting panel closing.
class CraftingClosed : public CraftingPanelTrigger {
    void Watch() override;
};

/// Makes a recipe's hurry free, and advances.
class SetFreeHurryOfferTrigger : public BaseFUEAdvancementTrigger {
public:
    std::string GetParameterUsageString() const override
    {
        return "0: string - Key for the boost recipe that will be free";
    }

private:
    void Watch() override;
};

/// Skips while the lab is at work or has a result.
class SkipToIndexWhenAlreadyCraftingTrigger : public SkipTrigger {
public:
    std::string GetParameterUsageString() const override
    {
        return "0: int - index to jump to if the system is currently crafting";
    }

private:
    bool ShouldSkip() const override;
};

/// Skips while the lab has a result.
class SkipToIndexIfCraftComplete : public SkipTrigger {
public:
    std::string GetParameterUsageString() const override
    {
        return "0: int - index to jump to if the system is finished crafting (complete)";
    }

private:
    bool ShouldSkip() const override;
};

/// Skips while an egg waits to be opened.
class SkipToWhenEggIsWaiting : public SkipTrigger {
public:
    std::string GetParameterUsageString() const override
    {
        return "0: int - index to jump to when an egg is already waiting";
    }

private:
    bool ShouldSkip() const override;
};

/// Only advances: the live hub chooses its page by itself.
class SetLiveHubOpeningTabTrigger : public BaseFUEAdvancementTrigger {
public:
    std::string GetParameterUsageString() const override
    {
        return "0: int - index of the page to open when next the livehub button is tapped";
    }

private:
    void Watch() override { AdvanceAfter(0); }
};

} // namespace Tessarine
