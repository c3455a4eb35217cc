/*
 * Shows a sparkle by keeping one copy of a prefab, made at the first Begin and reused until the
 * component is enabled or disabled, which destroys it. Begin puts the copy under one of two
 * position objects, and End starts a timed hide.
 */
#include "ui/widgets/TabSparkle.h"

#include "ui/widgets/UIUtils.h"

namespace Tessarine::Ui {

void TabSparkle::Describe(Engine::Fields<TabSparkle>& fields)
{
    fields.Add("sparklePrefab", &TabSparkle::sparklePrefab);
    fields.Add("sparklePositionBack", &TabSparkle::sparklePositionBack);
    fields.Add("sparklePositionOpen", &TabSparkle::sparklePositionOpen);
    fields.Add("sparkleLifetimeSeconds", &TabSparkle::sparkleLifetimeSeconds);
    fields.Method("Begin", &TabSparkle::Begin);
    fields.Method("End", &TabSparkle::End);
}

void TabSparkle::Begin(bool opening)
{
    if (!sparkleObject && sparklePrefab) {
        sparkleObject = Engine::Instantiate(sparklePrefab);
    }
    // Cancels the hide that an earlier End may have left waiting, which would otherwise switch the
    // sparkle off during the new movement.
    StopAllRoutines();
    if (sparkleObject) {
        sparkleObject->SetParent(opening ? sparklePositionOpen : sparklePositionBack, Engine::Keep::Local);
        sparkleObject->SetActive(true);
    }
}

void TabSparkle::End()
{
    if (sparkleObject) {
        StartRoutine(HideAfterLifetime());
    }
}

Engine::Routine TabSparkle::HideAfterLifetime()
{
    co_await Engine::Seconds(sparkleLifetimeSeconds);
    UIUtils::SafeSetActive(sparkleObject, false);
}

} // namespace Tessarine::Ui
