/*
 * Sends an interface event when an object is enabled, with texts supplied by a gatherer on a
 * configured object. ReportMetricsOnShow finds that gatherer through the IMetricsDataGatherer
 * interface, so a new kind of gatherer needs no change to it. The Describe methods tie field names
 * to members, and those names must stay in step with the data that uses them.
 */
#include "telemetry/MetricsDataGatherers.h"

#include "app/events/PlayerEvents.h"
#include "content/items/StatDescription.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "profile/IPlayerProfile.h"
#include "telemetry/Reporting.h"

namespace Tessarine {

void GenericMetricsDataGatherer::Describe(Engine::Fields<GenericMetricsDataGatherer>& fields)
{
    fields.Add("source", &GenericMetricsDataGatherer::source);
    fields.Add("subtype", &GenericMetricsDataGatherer::subtype);
    fields.Add("subtype2", &GenericMetricsDataGatherer::subtype2);
    fields.Add("eventType", &GenericMetricsDataGatherer::eventType);
}

void EventCollectorMetricsReporter::Describe(Engine::Fields<EventCollectorMetricsReporter>& fields)
{
    fields.Add("sourceStat", &EventCollectorMetricsReporter::sourceStat);
    fields.Add("eventType", &EventCollectorMetricsReporter::eventType);
}

std::string EventCollectorMetricsReporter::Subtype2() const
{
    // The stat is read when the text is asked for, so the record carries the value at the moment
    // of showing.
    return std::to_string(Profile().GetStats().Value(sourceStat));
}

void ReportMetricsOnShow::Describe(Engine::Fields<ReportMetricsOnShow>& fields)
{
    fields.Add("DataGatherer", &ReportMetricsOnShow::DataGatherer);
}

void ReportMetricsOnShow::OnEnable()
{
    // An unset handle, or an object without a gatherer, means that no event is sent.
    if (const auto gatherer = DataGatherer ? DataGatherer->Find<IMetricsDataGatherer>() : nullptr) {
        App::EventManager().SendEvent(
            Events::UIBehavior{gatherer->Source(), gatherer->Subtype(), gatherer->Subtype2(), gatherer->EventType()});
    }
}

} // namespace Tessarine
