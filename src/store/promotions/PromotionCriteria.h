#pragma once

#include <string>

#include "engine/assets/Asset.h"
#include "ui/widgets/ICountdownProvider.h"

// When a promotion runs, and in which levels.

namespace Tessarine {

class LevelDescription;

/// A condition that every promotion must meet to run.
class PromotionActivationCriterion : public Engine::Asset {
public:
    virtual bool IsMet(const std::string& eventName) const = 0;
};

/// A condition that a level must meet for a promotion to act in it.
class PromotionLevelCriterion : public Engine::Asset {
public:
    virtual bool IsValidLevel(const std::string& eventName, const LevelDescription* level) const = 0;
};

/// Goes by the highest level that the player has completed in the main campaign.
class LevelRangeActivationCriterion final : public PromotionActivationCriterion {
public:
    enum class RangeOperator { BeforeLevel, AfterLevel, BetweenLevels };

    struct LevelRange {
        static void Describe(Engine::Fields<LevelRange>& fields);

        /// A range holds its lower end and not its upper one.
        bool Contains(int level) const;

        RangeOperator range = RangeOperator::BeforeLevel;
        int value1 = 0;
        int value2 = 0;
    };

    static void Describe(Engine::Fields<LevelRangeActivationCriterion>& fields);

    bool IsMet(const std::string& eventName) const override;

private:
    LevelRange levelRange;
};

/// Goes by two dates of the server. Each is the tunable whose name is a prefix followed by the event's name.
class ServerSettingActivationCriterion final : public PromotionActivationCriterion {
public:
    static void Describe(Engine::Fields<ServerSettingActivationCriterion>& fields);

    bool IsMet(const std::string& eventName) const override;
    /// After the end it is negative, and asking sends PromotionCriteriaChanged.
    Engine::TimeSpan GetTimeRemaining(const std::string& eventName) const;

private:
    Engine::DateTime EndOf(const std::string& eventName) const;

    std::string eventStartPrefix;
    std::string eventEndPrefix;
};

/// Lets each level count for an event until it has been won for it.
class OncePerLevelCriterion final : public PromotionLevelCriterion {
public:
    bool IsValidLevel(const std::string& eventName, const LevelDescription* level) const override;
};

/// The time that a promotion has left, as the source of a TimerDisplay.
class PromotionTimerWrapper final : public Engine::Asset, public ICountdownProvider {
public:
    static void Describe(Engine::Fields<PromotionTimerWrapper>& fields);

    Engine::TimeSpan GetTimeRemaining() const override;
    bool ShouldOverrideDisplayToUseHours() const override { return OverrideDisplayToAlwaysUseHours; }
    void SetPromotionKey(std::string key) { promotionKey = std::move(key); }

private:
    std::string promotionKey;
    const ServerSettingActivationCriterion* promotionCriterion = nullptr;
    bool OverrideDisplayToAlwaysUseHours = false;
};

} // namespace Tessarine
