/*
 * Sets up a portal's art once, on first run: it places the container by the portal's direction and
 * shows either the destination or the source art. Later changes to IsDestination or Direction have
 * no effect on what is shown.
 */
#include "board/elements/portals/PortalVisualization.h"

#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

void PortalVisualization::ContentSettings::Describe(Engine::Fields<ContentSettings>& fields)
{
    fields.Add("artContainer", &ContentSettings::artContainer);
    fields.Add("destinationArt", &ContentSettings::destinationArt);
    fields.Add("sourceArt", &ContentSettings::sourceArt);
    fields.Add("upPos", &ContentSettings::upPos);
    fields.Add("rightPos", &ContentSettings::rightPos);
    fields.Add("downPos", &ContentSettings::downPos);
    fields.Add("leftPos", &ContentSettings::leftPos);
}

void PortalVisualization::Describe(Engine::Fields<PortalVisualization>& fields)
{
    fields.Add("isDestination", &PortalVisualization::IsDestination);
    fields.Add("direction", &PortalVisualization::Direction);
    fields.Add("contentSettings", &PortalVisualization::contentSettings);
}

void PortalVisualization::OnFirstRun()
{
    // Only the container is tested, so settings that have one must also have both pieces of art
    // and a position for the direction in use.
    if (contentSettings.artContainer) {
        contentSettings.artContainer->CopyPlacementFrom(*Placement());
        contentSettings.destinationArt->SetActive(IsDestination);
        contentSettings.sourceArt->SetActive(!IsDestination);
    }
}

ObjectHandle PortalVisualization::Placement() const
{
    switch (Direction) {
    case PortalDirection::Up:
        return contentSettings.upPos;
    case PortalDirection::Right:
        return contentSettings.rightPos;
    case PortalDirection::Down:
        return contentSettings.downPos;
    case PortalDirection::Left:
        return contentSettings.leftPos;
    }
    // Reached only by a value outside the four directions; the art then takes the portal's own
    // placement.
    return Owner();
}

} // namespace Tessarine::View
