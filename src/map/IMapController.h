#pragma once

#include "engine/core/Handle.h"

namespace Tessarine {
class CampaignDescription;
class CampaignList;
} // namespace Tessarine

namespace Tessarine::Map {

/// The saga map, which shows one island at a time. An island is one chunk of the active campaign.
class IMapController : public Engine::Tracked {
public:
    /// The seconds that a change of island takes.
    static constexpr float TransitionTime = 0.5f;

    virtual ~IMapController() = default;

    /// The island of the player's current level.
    virtual int HighlightedIndex() const = 0;
    /// The island on show.
    virtual int CurrentIndex() const = 0;

    virtual void Initialize() = 0;
    virtual void Destroy() = 0;

    /// False when the map is busy: the switch then follows as soon as it can.
    virtual bool ChangeActiveCampaign(CampaignList* campaign) = 0;
    /// Follows as soon as it can, too.
    virtual void SwitchToCampaignChunk(CampaignDescription* chunk) = 0;
    virtual void SwitchToCampaignChunk(int index) = 0;
    /// Moves the index without loading an island.
    virtual void UpdateDataToCampaignIndex(int index) = 0;

    virtual bool BlockAllMapInput() const = 0;
};

} // namespace Tessarine::Map
