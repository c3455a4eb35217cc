#pragma once

#include "board/model/ModelFwd.h"
#include "engine/core/Handle.h"

#include <vector>

namespace Tessarine {
class InventoryItem;
class MetagameDescription;

namespace Model {
class IModelBoard;
class SpawnPaletteSequence;
} // namespace Model
} // namespace Tessarine

namespace Tessarine::Meta {

class IPlayerProfile;

/// Watches the board of a level for the metagame: drops halo gems into it, collects them, and counts what is destroyed.
class IngredientDrops : public Engine::Tracked {
public:
    IngredientDrops(const MetagameDescription& content, IPlayerProfile& player) : description(content), profile(player)
    {
    }

    /// Draws the level's halo gems from the board's generator. `sequence` is the spawn sequence in use, if any.
    void Connect(Model::IModelBoard& levelBoard, Model::SpawnPaletteSequence* sequence, const LevelDescription& level);
    void Disconnect();

    void EnqueueSpawns(const std::vector<const Model::ISpawnablePiece*>& pieces);
    const std::vector<InventoryItem*>& Collected() const { return IngredientsCollected; }

private:
    void CreateIngredientDrop(const LevelDescription& level);
    std::vector<const Descriptor*> UnlockedCandidates() const;
    DescriptorSet DescriptorsForSpawnablePieces() const;
    bool WasAttemptedBefore(const LevelDescription& level) const;
    const Descriptor* DrawHaloGem(const std::vector<const Descriptor*>& candidates) const;

    void HandleOnPieceDestroyed(Model::ModelPiece* piece, Model::ModelCell* cell, IBoardEvent* why);
    void MaybeInject();
    void CountDestroyed(const Model::ModelPiece& piece);
    void HandleOnDestroyPieceDescriptors(Model::ModelCell* cell, const DescriptorSet& descriptors,
                                         Model::ModelPiece* piece, IBoardEvent* why);

    const MetagameDescription& description;
    IPlayerProfile& profile;

    /// Set between Connect and Disconnect.
    Model::IModelBoard* board = nullptr;
    Model::SpawnPaletteSequence* spawnSequence = nullptr;

    std::vector<const Model::ISpawnablePiece*> InjectionQueue;
    /// More gems to drop make each drop likelier, for the whole level.
    float DropChanceModifier = 1;
    std::vector<InventoryItem*> IngredientsCollected;
};

} // namespace Tessarine::Meta
