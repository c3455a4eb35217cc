/*
 * Tallies destroyed pieces by colour from the board's own destroy event. The constructor hooks
 * onto the board at once if there is one, and otherwise waits for LevelLoaded and hooks onto the
 * board of each level that loads. Each destroyed piece then passes through one handler, which
 * updates the three public tallies that a view can read at any time.
 */
#include "devtools/performance/GemMetricsTracker.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "board/model/ModelPiece.h"
#include "board/model/game/ModelGame.h"
#include "board/view/ViewBoard.h"
#include "content/descriptors/Descriptors.h"

namespace Tessarine::Performance {
namespace {

using Colors = std::array<const Descriptor*, GemMetricsTracker::COLOR_COUNT>;

void Count(GemMetricsTracker::Counts& counts, const Colors& colors, const DescriptorSet& descriptors)
{
    for (size_t index = 0; index < colors.size(); ++index) {
        // Each colour is tested by itself, so a piece with two colour descriptors counts under
        // both.
        counts[index] += descriptors.Contains(colors[index]) ? 1 : 0;
    }
}

} // namespace

GemMetricsTracker::GemMetricsTracker()
{
    if (View::ViewBoard::Instance()) {
        RegisterListener();
    } else {
        App::EventManager().RegisterListenerForEvent<Events::LevelLoaded>(this, [this](auto&) { RegisterListener(); });
    }
}

void GemMetricsTracker::RegisterListener()
{
    View::ViewBoard::Instance()->Game().OnDestroyPieceDescriptors.Add(
        this, &GemMetricsTracker::HandleOnDestroyPieceDescriptors);
}

void GemMetricsTracker::HandleOnDestroyPieceDescriptors(Model::ModelCell*, const DescriptorSet& descriptors,
                                                        Model::ModelPiece* piece, IBoardEvent*)
{
    using D = Descriptors;
    // Both lists must keep the order of Counts, as a position is the only link between a colour
    // and its tally: red is index 3 in each.
    const Colors gems{D::dBlue(), D::dGreen(), D::dPurple(), D::dRed(), D::dWhite(), D::dYellow(), D::dOrange()};
    const Colors haloGems{D::dCraftingBlue(),  D::dCraftingGreen(),  D::dCraftingPurple(), D::dCraftingRed(),
                          D::dCraftingWhite(), D::dCraftingYellow(), D::dCraftingOrange()};
    Count(gemsDestroyed, gems, descriptors);
    Count(halogemsDestroyed, haloGems, descriptors);
    // Comes on top of the colour tallies, and the piece may be null.
    specialGemsDestroyed += piece && piece->IsDamageInitiator() ? 1 : 0;
}

} // namespace Tessarine::Performance
