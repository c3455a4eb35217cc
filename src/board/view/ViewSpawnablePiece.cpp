/*
 * Turns one piece into a special gem or cube by editing its own descriptor lists, while the other
 * queries still go to the shared kind.
 */
#include "board/view/ViewSpawnablePiece.h"

#include <algorithm>

#include "board/model/BombModelSequencer.h"
#include "content/descriptors/Descriptors.h"

namespace Tessarine::View {

// The lists are copied but the kind is kept by pointer, so it must outlive this object.
ViewSpawnablePiece::ViewSpawnablePiece(const Model::ISpawnablePiece& kind)
    : Piece(&kind), TheDescriptors(kind.BehaviorDescriptors()), TheMatchDescriptors(kind.MatchDescriptors())
{
}

std::unique_ptr<Model::IModelSequencer> ViewSpawnablePiece::CreateSequencer() const
{
    return Piece->CreateSequencer();
}

void ViewSpawnablePiece::MakeFlameGem()
{
    MakeSpecial(Descriptors::dFlameGem());
}

void ViewSpawnablePiece::MakeStarGem()
{
    MakeSpecial(Descriptors::dStarGem());
}

void ViewSpawnablePiece::MakeHyperCube()
{
    TheMatchDescriptors.clear();
    MakeSpecial(Descriptors::dHyperCube());
}

void ViewSpawnablePiece::MakeDarkCube()
{
    TheMatchDescriptors.clear();
    MakeSpecial(Descriptors::dDarkCube());
}

void ViewSpawnablePiece::MakeSpecial(const Descriptor* kind)
{
    // Only the base descriptor gives way. A flame gem made into a star gem carries both
    // descriptors, and repeating the same special adds nothing.
    std::erase(TheDescriptors, Descriptors::dBaseGem());
    if (std::ranges::count(TheDescriptors, kind) == 0) {
        TheDescriptors.push_back(kind);
    }
}

} // namespace Tessarine::View
