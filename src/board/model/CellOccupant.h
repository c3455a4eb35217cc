#pragma once

#include "board/model/processors/IPostMoveProcessor.h"
#include "board/model/scheduling/Reservation.h"
#include "content/descriptors/DescriptorSet.h"

#include <string>

namespace Tessarine::Model {

/// A piece or a fixture: something that sits in a cell and is what its descriptors say.
class CellOccupant : public IViewActionSource, public IPostMoveProcessTarget {
public:
    CellOccupant() = default;
    CellOccupant(const CellOccupant&) = delete;
    CellOccupant& operator=(const CellOccupant&) = delete;

    bool HasDescriptor(const Descriptor* descriptor) const { return BehaviorDescriptors.Contains(descriptor); }
    bool HasAnyDescriptor(const DescriptorArray& descriptors) const
    {
        return BehaviorDescriptors.Intersects(descriptors);
    }

    /// Kept by the cell's attach and detach operations; null once the occupant has left the board.
    ModelCell* Owner = nullptr;
    std::string Name = "unnamed";
    /// Changed only by the occupant itself, which caches flags from it.
    DescriptorSet BehaviorDescriptors;
};

} // namespace Tessarine::Model
