/*
 * Draws the halo gems of a level at its start, feeds them into the spawn sequence while pieces are
 * destroyed, and gives the player those that are collected. Connect subscribes to the board,
 * resets the state of the last level and fills the queue; each destroyed piece can then move one
 * gem from the queue to the sequence. Draws come from the board's own generator, so adding,
 * dropping or reordering one changes what later draws give. Board and sequence are held as plain
 * pointers, so Disconnect must run while both still exist.
 */
#include "profile/meta/IngredientDrops.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "board/model/IModelBoard.h"
#include "board/model/ModelPiece.h"
#include "board/model/Randoms.h"
#include "board/model/recording/IViewBlingActionFactory.h"
#include "board/model/spawning/PieceDefinition.h"
#include "board/model/spawning/SpawnPaletteSequence.h"
#include "content/descriptors/Descriptors.h"
#include "content/items/InventoryItem.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/Counters.h"
#include "content/meta/MetagameDescription.h"
#include "profile/IPlayerProfile.h"
#include "profile/LevelProgress.h"
#include "profile/ProfileEvents.h"

namespace Tessarine::Meta {

using Rarity = MetagameDescription::HaloGemRarity;

namespace {

/// With this many gems to drop, each falls with the chance that the content gives.
constexpr float USUAL_DROP_COUNT = 3;

/// More than any level can drop.
constexpr int MOST_HALO_GEMS = 999;

template <class T>
int DrawIndex(Model::IRandoms& randoms, const std::vector<T>& list)
{
    // The upper bound is exclusive: a list of 4 gives 0 to 3. The list must not be empty.
    return randoms.Range(0, static_cast<int>(list.size()));
}

} // namespace

void IngredientDrops::Connect(Model::IModelBoard& levelBoard, Model::SpawnPaletteSequence* sequence,
                              const LevelDescription& level)
{
    board = &levelBoard;
    spawnSequence = sequence;
    board->OnPieceDestroyed.Add(this, &IngredientDrops::HandleOnPieceDestroyed);
    board->OnDestroyPieceDescriptors.Add(this, &IngredientDrops::HandleOnDestroyPieceDescriptors);

    // Reset before the draw, because EnqueueSpawns adds to the queue and takes the modifier from
    // its length. The collected items are cleared here and not in Disconnect, so they can still be
    // read after the level.
    InjectionQueue.clear();
    DropChanceModifier = 1;
    IngredientsCollected.clear();
    if (!level.DisableIngredientDrops) {
        CreateIngredientDrop(level);
    }
}

void IngredientDrops::Disconnect()
{
    if (board) {
        board->OnPieceDestroyed.RemoveAll(this);
        board->OnDestroyPieceDescriptors.RemoveAll(this);
    }
    if (spawnSequence) {
        spawnSequence->SetReplacementPolicy(nullptr);
    }
    // Emptied last, since the calls above need them. A second Disconnect then does nothing.
    board = nullptr;
    spawnSequence = nullptr;
}

void IngredientDrops::CreateIngredientDrop(const LevelDescription& level)
{
    const std::vector<const Descriptor*> candidates = UnlockedCandidates();
    // Returns before the count is drawn, so the generator does not advance and no creation events
    // are sent.
    if (candidates.empty()) {
        return;
    }
    const auto& counts =
        WasAttemptedBefore(level) ? description.HaloGemCountsOnRepeatPlays : description.HaloGemCountsOnFirstPlay;
    // Tunables set the two one by one, and to any number.
    const auto [least, most] =
        std::minmax({std::min(counts.minCount, MOST_HALO_GEMS), std::min(counts.maxCount, MOST_HALO_GEMS)});
    std::vector<const Model::ISpawnablePiece*> pieces;
    // The bounds are sorted and the upper one is included: a minimum of 4 and a maximum of 2 draw
    // 2, 3 or 4. The cap keeps most + 1 from overflowing. A draw of zero or less gives no gems.
    for (int left = board->Randoms().Range(least, most + 1); left > 0; --left) {
        const Descriptor* gem = DrawHaloGem(candidates);
        // A draw without a gem, or a gem without a piece, is skipped and not repeated, so fewer
        // pieces than drawn may be queued.
        if (const Model::ISpawnablePiece* piece = gem ? description.ToPiece(gem) : nullptr) {
            pieces.push_back(piece);
        }
    }
    // Called for an empty list too, so that the finishing event is still sent, with a count of 0.
    EnqueueSpawns(pieces);
}

/// The halo gems that the player has unlocked, of the colours that the level spawns.
std::vector<const Descriptor*> IngredientDrops::UnlockedCandidates() const
{
    using D = Descriptors;
    // Each colour with its halo gem. The order carries over to the candidates, and so decides
    // which gem a drawn index means.
    const std::pair<const Descriptor*, const Descriptor*> haloGemOfColour[] = {
        {D::dBlue(), D::dCraftingBlue()},     {D::dGreen(), D::dCraftingGreen()}, {D::dRed(), D::dCraftingRed()},
        {D::dPurple(), D::dCraftingPurple()}, {D::dWhite(), D::dCraftingWhite()}, {D::dYellow(), D::dCraftingYellow()},
        {D::dOrange(), D::dCraftingOrange()},
    };
    const DescriptorSet spawnable = DescriptorsForSpawnablePieces();
    std::vector<const Descriptor*> candidates;
    for (const auto& [colour, haloGem] : haloGemOfColour) {
        if (spawnable.Contains(colour) && profile.GetInventory().IsUnlocked(description.ToUnlockable(haloGem))) {
            candidates.push_back(haloGem);
        }
    }
    return candidates;
}

DescriptorSet IngredientDrops::DescriptorsForSpawnablePieces() const
{
    DescriptorSet spawnable;
    // Without a sequence no colour counts as spawnable, so there are no candidates and nothing is
    // queued.
    if (!spawnSequence) {
        return spawnable;
    }
    for (const Model::SequencePair& step : spawnSequence->Sequence) {
        if (!step.Palette) {
            continue;
        }
        for (const Model::SpawnTemplate& entry : step.Palette->Palette) {
            // An entry without weight or prefab does not make its colours count as spawned.
            if (entry.ChanceWeight > 0 && entry.Prefab) {
                spawnable.UnionWith(entry.Prefab->MatchDescriptors());
            }
        }
    }
    return spawnable;
}

bool IngredientDrops::WasAttemptedBefore(const LevelDescription& level) const
{
    const LevelProgress& progress = profile.GetLevelProgress();
    // Daily challenges share one count of attempts, whatever the scene. In both cases an attempt
    // that is already recorded when Connect runs makes this a repeat play.
    if (level.levelType == LevelType::DailyChallenge) {
        return progress.GetDailyChallengeAttempts() > 0;
    }
    return progress.GetTotalAttemptsForLevel(level.SceneFilename) > 0;
}

/// Null when neither the rarity drawn nor the common one has a candidate.
const Descriptor* IngredientDrops::DrawHaloGem(const std::vector<const Descriptor*>& candidates) const
{
    const float roll = board->Randoms().Range(0.0f, 1.0f);
    const auto& rates = description.HaloGemDropRatesPerRarity;
    // The rates act as rising limits, and the first above the roll wins. With 0.1, 0.4 and 1.0, a
    // roll of 0.25 takes the second, whose real share is 0.3. If no rate is above the roll, the
    // gem is common.
    const auto drawn = std::ranges::find_if(rates, [roll](const auto& rate) { return rate.dropRate > roll; });

    // The second pass falls back to common gems when the drawn rarity has no candidate. Each pass
    // filters its own copy of the candidates.
    for (const Rarity rarity : {drawn != rates.end() ? drawn->TheRarity : Rarity::COMMON, Rarity::COMMON}) {
        std::vector<const Descriptor*> pool = candidates;
        std::erase_if(pool, [&](const Descriptor* gem) { return description.ToRarity(gem) != rarity; });
        if (!pool.empty()) {
            return pool[DrawIndex(board->Randoms(), pool)];
        }
    }
    return nullptr;
}

void IngredientDrops::EnqueueSpawns(const std::vector<const Model::ISpawnablePiece*>& pieces)
{
    InjectionQueue.insert(InjectionQueue.end(), pieces.begin(), pieces.end());
    for (const Model::ISpawnablePiece* piece : pieces) {
        App::EventManager().SendEvent(Events::IngredientCreated{description.ToDescriptor(piece)});
    }
    App::EventManager().SendEvent(Events::IngredientCreationFinished{static_cast<int>(pieces.size())});
    // Taken from the whole queue, not just the new pieces: 6 gems give 2, which doubles the
    // chance. It is not lowered as the queue empties, so the last gem is as likely to fall as the
    // first.
    DropChanceModifier = static_cast<float>(InjectionQueue.size()) / USUAL_DROP_COUNT;
}

void IngredientDrops::HandleOnPieceDestroyed(Model::ModelPiece* piece, Model::ModelCell* /*cell*/, IBoardEvent* /*why*/)
{
    MaybeInject();
    CountDestroyed(*piece);
}

void IngredientDrops::MaybeInject()
{
    // Checked before the roll, so that an empty queue uses up no random number.
    if (InjectionQueue.empty() || !spawnSequence) {
        return;
    }
    // With a chance of 0.1 and a modifier of 2 the limit is 0.2: a roll of 0.15 drops a gem, and
    // one of 0.2 does not.
    if (board->Randoms().Range(0.0f, 1.0f) >= description.ChanceOfIngredientDrop * DropChanceModifier) {
        return;
    }
    const auto drawn = InjectionQueue.begin() + DrawIndex(board->Randoms(), InjectionQueue);
    // Copied out first, because the erase makes the iterator invalid.
    const Model::ISpawnablePiece* piece = *drawn;
    InjectionQueue.erase(drawn);
    spawnSequence->EnqueuePiece(piece);
    App::EventManager().SendEvent(Events::IngredientDropped{description.ToDescriptor(piece)});
}

void IngredientDrops::CountDestroyed(const Model::ModelPiece& piece)
{
    const std::pair<const Descriptor*, const ICounter*> counterOfKind[] = {
        {Descriptors::dTakesMatchDamage(), Counters::GemsCollected()},
        {Descriptors::dStarGem(), Counters::StarGemsDetonated()},
        {Descriptors::dFlameGem(), Counters::FlameGemsDetonated()},
        {Descriptors::dHyperCube(), Counters::HypercubesDetonated()},
        {Descriptors::dDarkCube(), Counters::DarkcubesDetonated()},
    };
    // There is no break, as a piece can have several of these descriptors and then counts once for
    // each.
    for (const auto& [kind, counter] : counterOfKind) {
        if (piece.HasDescriptor(kind)) {
            profile.GetCounters().Increment(counter);
        }
    }
}

void IngredientDrops::HandleOnDestroyPieceDescriptors(Model::ModelCell* cell, const DescriptorSet& descriptors,
                                                      Model::ModelPiece* /*piece*/, IBoardEvent* why)
{
    // A copy, since IntersectWith narrows the set and the content's own list must stay whole.
    DescriptorSet haloGems = description.CraftingGemDescriptors;
    haloGems.IntersectWith(descriptors);
    for (const Descriptor* gem : haloGems) {
        // A gem without an inventory item is passed over entirely, with no effect or event.
        if (InventoryItem* item = description.ToInventory(gem)) {
            // One entry for each gem, so an item collected three times is listed three times.
            IngredientsCollected.push_back(item);
            profile.GetInventory().AddInventory(item, 1);
            board->BlingActionFactory().CreateHaloGemCollectBlingAction(why, cell, description.ToPiece(gem));
            // MaybeInject sends the same event without an item when a gem enters the sequence.
            // Here the item is added, by which listeners can tell a collected gem.
            App::EventManager().SendEvent(Events::IngredientDropped{description.ToDescriptor(item), item});
        }
    }
}

} // namespace Tessarine::Meta
