#pragma once

#include "tutorial/triggers/BaseFUEAdvancementTrigger.h"

// The triggers that wait for nothing: on the next frame they choose the element to go on with.
namespace Tessarine {

/// Jumps to the index in the first parameter if its condition holds, and advances if not.
class SkipTrigger : public BaseFUEAdvancementTrigger {
    void Watch() override;
    virtual bool ShouldSkip() const = 0;
};

/// Skips for a player who is logged in, or may not log in.
class SkipToWhenConnectedToFBTrigger : public SkipTrigger {
public:
    std::string GetParameterUsageString() const override { return "0: int - index to jump to when connected to FB"; }

private:
    bool ShouldSkip() const override;
};

/// Skips for a player who may not log in.
class SkipToIndexWhenTooYoung : public SkipTrigger {
public:
    std::string GetParameterUsageString() const override { return "0: int - index to jump to when too young for FB"; }

private:
    bool ShouldSkip() const override;
};

/// Skips for a player who has enough of a boost.
class SkipToIndexIfPowerInInventory : public SkipTrigger {
public:
    std::string GetParameterUsageString() const override
    {
        return "0: int - index to to jump to if player has inventory\n 1: string - boostName\n2: int - amount in "
               "inventory";
    }

private:
    bool ShouldSkip() const override;
};

/// Skips once a boost is unlocked.
class SkipToIndexIfPowerUnlocked : public SkipTrigger {
public:
    std::string GetParameterUsageString() const override
    {
        return "0: int - index to jump to if the boost is unlocked\n1: string - boostName";
    }

private:
    bool ShouldSkip() const override;
};

/// Skips once a feature is unlocked.
class SkipToIndexIfFeatureUnlocked : public SkipTrigger {
public:
    std::string GetParameterUsageString() const override
    {
        return "0: int - index to to jump to if player has feature unlocked\n 1: string - feature Key";
    }

private:
    bool ShouldSkip() const override;
};

/// Skips anywhere but on the map.
class SkipToIndexIfInLevel : public SkipTrigger {
public:
    std::string GetParameterUsageString() const override
    {
        return "0: int - index to jump to if the system is in a level";
    }

private:
    bool ShouldSkip() const override;
};

/// Goes on at the element that an earlier run reached.
class ResumeInsteadOfRestartTrigger : public BaseFUEAdvancementTrigger {
    void Watch() override;
};

/// Jumps past the last element.
class SkipToEndTrigger : public BaseFUEAdvancementTrigger {
    void Watch() override;
};

/// Marks the sequence complete and advances, so that it is not told again if the player leaves.
class FinishInsteadOfRestartTrigger : public BaseFUEAdvancementTrigger {
    void Watch() override;
};

} // namespace Tessarine
