#pragma once

#include "content/maps/IContentItem.h"
#include "engine/assets/Asset.h"

namespace Tessarine {

class Descriptor;

/// The score of one kind of match or detonation.
class MatchScoreDescription : public Engine::Asset, public IContentItem {
public:
    static void Describe(Engine::Fields<MatchScoreDescription>& fields);

    const std::string& Key() const override { return Name(); }
    int Score(int affectedGems) const { return BaseScore + affectedGems * PerGemDestroyedScore; }

    int BaseScore = 0;
    int PerGemDestroyedScore = 0;

    /// The entry scores the detonation of a piece that carries `Detonator`.
    bool IsDetonationMatch = false;
    Descriptor* Detonator = nullptr;
};

} // namespace Tessarine
