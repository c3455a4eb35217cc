/*
 * Collects a ring's placeholders and works out where the little stars after each one go, on a
 * straight line to the next. The positions are a snapshot: after a placeholder has moved or its
 * count has changed, they hold only once RefreshLittleStarsPosition has run again.
 */
#include "features/constellations/screens/picture/SubConstellationEditorStar.h"

namespace Tessarine {

void SubConstellationEditorStar::Describe(Engine::Fields<SubConstellationEditorStar>& fields)
{
    fields.Add("next", &SubConstellationEditorStar::next);
    fields.Add("_userSetStarCount", &SubConstellationEditorStar::userSetStarCount);
}

std::vector<Engine::Handle<SubConstellationEditorStar>>
SubConstellationEditorStar::ChildrenOf(const Engine::SceneObject& ring)
{
    std::vector<Engine::Handle<SubConstellationEditorStar>> placeholders;
    for (const auto& child : ring.ChildList()) {
        if (const auto placeholder = child->Find<SubConstellationEditorStar>()) {
            placeholders.push_back(placeholder);
        }
    }
    return placeholders;
}

void SubConstellationEditorStar::SetLittleStarCountTo(int newLittleStarCount)
{
    userSetStarCount = newLittleStarCount;
    RefreshLittleStarsPosition();
}

void SubConstellationEditorStar::RefreshLittleStarsPosition()
{
    const Engine::Vec2 from = Owner().AnchoredPosition();
    // Without a `next`, all the little stars land on the placeholder itself.
    const Engine::Vec2 to = next ? next->Owner().AnchoredPosition() : from;
    littleStarPositions.clear();
    for (int star = 1; star <= userSetStarCount; ++star) {
        // The extra 1 keeps both ends free for the big stars: 3 little stars between 0 and 100
        // stand at 25, 50 and 75.
        const float share = static_cast<float>(star) / static_cast<float>(userSetStarCount + 1);
        littleStarPositions.emplace_back(glm::mix(from, to, share), 0);
    }
}

} // namespace Tessarine
