#pragma once

#include "content/items/ItemInterfaces.h"
#include "engine/assets/Asset.h"

#include <string>

namespace Tessarine {

class DialogSequence;

/// A benefit that lasts for a time, such as infinite lives.
class TemporalItem : public Engine::Asset, public ITemporalItem, public IIconItem {
public:
    static void Describe(Engine::Fields<TemporalItem>& fields);

    const std::string& Key() const override { return key.empty() ? Name() : key; }
    Engine::TimeSpan DefaultInitialDuration() const override;
    int NormalizedValuePerHour() const override { return normalizedValuePerHour; }
    Engine::Sprite* GetIcon() const override { return SupplementalSprite; }

    /// Not localized.
    std::string DisplayName() const override { return displayName; }

    int DefaultDurationInMinutes = 0;
    Engine::Sprite* SupplementalSprite = nullptr;

    /// Played when the item is first received.
    DialogSequence* TutorialSequence = nullptr;

private:
    std::string key;
    int normalizedValuePerHour = 100;
    std::string displayName;
};

/// A timed item that multiplies, such as the score bonus.
class TemporalMultiplierItem : public TemporalItem, public IMultiplier {
public:
    static void Describe(Engine::Fields<TemporalMultiplierItem>& fields);

    float Multiplier() const override { return multiplier; }

private:
    float multiplier = 1.0f;
};

} // namespace Tessarine
