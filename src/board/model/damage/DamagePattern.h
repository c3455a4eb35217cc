#pragma once

#include "board/model/Collections.h"
#include "board/model/damage/IDamagePattern.h"
#include "engine/assets/Asset.h"

namespace Tessarine::Model {

/// The base of the pattern assets, which pieces and special swaps name.
class DamagePattern : public Engine::Asset, public IDamagePattern {
public:
    /// The cells of several patterns, each once, in the order met.
    template <class Patterns>
    static CellList Unite(const Patterns& patterns, const ICellCollection& collection, const PatternAnchors& anchors)
    {
        CellSet united;
        for (const DamagePattern* pattern : patterns) {
            united.AddRange(pattern->FilterCells(collection, anchors));
        }
        return united.Items();
    }

    /// Whether a special swap that begins with this pattern hits the fixtures in its area.
    virtual bool DealFixtureDamage() const { return true; }
};

} // namespace Tessarine::Model
