/*
 * Edits a ring's placeholders in place: links them into a closed loop, swaps them for fresh copies
 * of a prefab, and fits the ring's rectangle around its stars. The star count is only brought up
 * to date by RefreshStarConnections, so it has to run again after placeholders or their little
 * stars change.
 */
#include "features/constellations/screens/editing/SubConstellationEditController.h"

#include "features/constellations/screens/picture/SubConstellationEditorStar.h"
#include "features/constellations/screens/picture/SubConstellationStar.h"

namespace Tessarine {

using Engine::Vec2;
using Engine::Vec3;

void SubConstellationEditController::Describe(Engine::Fields<SubConstellationEditController>& fields)
{
    fields.Add("margin", &SubConstellationEditController::margin);
}

bool SubConstellationEditController::IsLittleStar(const SubConstellationStar& star)
{
    return !star.Owner().Find<SubConstellationEditorStar>();
}

void SubConstellationEditController::RefreshStarConnections()
{
    for (const auto& star : Owner().FindAllInChildren<SubConstellationStar>()) {
        if (IsLittleStar(*star)) {
            DestroyNow(star->Owner());
        }
    }
    numberOfStars = 0;
    const auto placeholders = Owner().FindAllInChildren<SubConstellationEditorStar>();
    // One placeholder cannot form a ring, so the count stays at 0.
    if (placeholders.size() < 2) {
        return;
    }
    for (std::size_t index = 0; index < placeholders.size(); ++index) {
        SubConstellationEditorStar& placeholder = *placeholders[index];
        placeholder.RefreshLittleStarsPosition();
        // The remainder closes the loop: of three placeholders, index 2 links to (2 + 1) % 3 = 0.
        placeholder.next = placeholders[(index + 1) % placeholders.size()];
        // The 1 is the placeholder's own big star: three placeholders with two little stars each
        // make 9.
        numberOfStars += placeholder.NumberOfLittleStars() + 1;
    }
}

void SubConstellationEditController::RevertBigStarsToPrefab(
    Engine::Handle<SubConstellationEditorStar> bigStarPlaceholder)
{
    if (!bigStarPlaceholder) {
        return;
    }
    for (const auto& old : SubConstellationEditorStar::ChildrenOf(Owner())) {
        const auto fresh = Instantiate(bigStarPlaceholder, Owner());
        fresh->Owner().SetLocalPosition(old->Owner().LocalPosition());
        // Position and little star count are all that is carried over; everything else comes from
        // the prefab.
        fresh->SetLittleStarCountTo(old->NumberOfLittleStars());
        DestroyNow(old->Owner());
    }
    // The old placeholders are gone, so the fresh ones need links among themselves and a new
    // count.
    RefreshStarConnections();
}

Engine::Rect SubConstellationEditController::CalculateBoundingBox(const ObjectList& stars) const
{
    // The extremes start reversed so that the first star replaces both. An empty list would leave
    // them so, which is why AutoAdjustBoundingBox returns early for one.
    Vec2 least(std::numeric_limits<float>::max());
    Vec2 most(std::numeric_limits<float>::lowest());
    for (const auto& star : stars) {
        least = glm::min(least, Vec2(star->LocalPosition()));
        most = glm::max(most, Vec2(star->LocalPosition()));
    }
    const Vec2 rim(static_cast<float>(margin));
    // Stars at x 0 and 200 with a margin of 100 give a box that starts at -50 and is 300 wide.
    return {least - rim / 2.0f, most - least + rim};
}

void SubConstellationEditController::AutoAdjustBoundingBox(const ObjectList& stars)
{
    if (stars.empty()) {
        return;
    }
    const Engine::Rect box = CalculateBoundingBox(stars);
    const Vec3 centre(box.min + box.size / 2.0f, 0);
    for (const auto& star : stars) {
        // Centres the stars on the ring's origin; moving the ring by the same amount the other
        // way, below, makes up for it. In the example above the centre is 100, so the stars go to
        // -100 and 100.
        star->SetLocalPosition(star->LocalPosition() - centre);
    }
    Owner().SetLocalPosition(Owner().LocalPosition() + centre);
    Owner().SetSize(box.size);
}

} // namespace Tessarine
