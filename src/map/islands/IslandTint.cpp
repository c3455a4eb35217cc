/*
 * Tints its owner in the colour that belongs to an island's index: at once when a map load starts,
 * and over the event's own time when the chunk changes.
 */
#include "map/islands/IslandTint.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "engine/animation/Tween.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::Map {

void IslandTint::Describe(Engine::Fields<IslandTint>& fields)
{
    fields.Add("colors", &IslandTint::colors);
}

void IslandTint::OnCreate()
{
    using Events::CurrentCampaignChunkChanged;
    using Events::MapLoadStart;
    App::EventManager().RegisterListenerForEvent<MapLoadStart>(
        this, [this](const MapLoadStart& event) { BlendTo(event.campaignIndex, 0); });
    App::EventManager().RegisterListenerForEvent<CurrentCampaignChunkChanged>(
        this,
        [this](const CurrentCampaignChunkChanged& event) { BlendTo(event.campaignIndex, event.interpolationTime); });
}

void IslandTint::BlendTo(int islandIndex, float seconds)
{
    // With 3 colours, index 4 takes the second. The list must hold at least one colour, as the
    // remainder is taken by its size.
    Engine::Tween::Tint(Owner(), colors.at(static_cast<size_t>(islandIndex) % colors.size()), seconds);
}

} // namespace Tessarine::Map
