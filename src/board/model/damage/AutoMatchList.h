#pragma once

#include "board/model/damage/ISwapEvaluator.h"
#include "content/descriptors/DescriptorSet.h"
#include "engine/assets/Asset.h"

#include <string_view>

namespace Tessarine {
class AutoMatchDescription;
}

namespace Tessarine::Model {

/// The special swaps in order of priority: the first that fits a pair, either way round, is the one that goes off.
class AutoMatchList : public Engine::Asset, public ISwapEvaluator {
public:
    static constexpr std::string_view ResourceFile = "AutoMatchPrioritizedList";

    static void Describe(Engine::Fields<AutoMatchList>& fields);
    void OnLoaded() override;

    IAutoSwapMatch* Evaluate(ModelCell* swappedCell, ModelCell* swapPartner) const override;
    bool Combines(const ModelPiece& swapped, const ModelPiece& partner) const override;

    std::vector<AutoMatchDescription*> PrioritizedList;

private:
    class AutoSwapMatch;

    const AutoMatchDescription* Find(const ModelPiece& swapped, const ModelPiece& partner) const;

    /// The first descriptors of all combinations. Of each pair that combines, one piece has one of them.
    DescriptorSet leaders;
};

} // namespace Tessarine::Model
