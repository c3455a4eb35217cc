#pragma once

#include "board/view/ViewFwd.h"
#include "store/promotions/PromotionBehavior.h"

namespace Tessarine::Events {
struct PlayerWonLevel;
struct PostGameDialogOpening;
} // namespace Tessarine::Events

// The behaviours that keep an event's books: its tokens, and the levels that were won for it.

namespace Tessarine {

class CounterDescription;
class StatDescription;

/// Counts the destroyed pieces that have a descriptor, also in levels that fail the promotion's criteria.
class IncrementCounterWhenDescriptorDestroyed final : public PromotionBehavior {
public:
    static void Describe(Engine::Fields<IncrementCounterWhenDescriptorDestroyed>& fields);

    void Activate(const std::string& eventName) override;
    void Deactivate() override;

private:
    void OnGameplayConnect(View::ViewBoard& connected);
    void OnGameplayExit();
    void OnPieceDestroyed(Model::ModelCell* cell, const DescriptorSet& descriptors, Model::ModelPiece* piece,
                          IBoardEvent* why);

    const Descriptor* descriptorToMatch = nullptr;
    const CounterDescription* counterToIncrement = nullptr;

    Engine::Handle<View::ViewBoard> viewboard;
};

/// Adds what was collected in a level to the event's total. It is saved with the win, but for what bursts after that.
class IncrementCounterOnVictory final : public PromotionBehavior {
public:
    static void Describe(Engine::Fields<IncrementCounterOnVictory>& fields);

    void Activate(const std::string& eventName) override;
    void Deactivate() override;

private:
    void OnPlayerWonLevel(const Events::PlayerWonLevel& win);
    void OnScoreFinalized(bool won, int score, int starsEarned);
    /// At the latest now, since the dialog shows what was awarded.
    void OnPostGameDialogOpening(const Events::PostGameDialogOpening&) { Award(); }
    /// The last gem has burst.
    void Award();
    /// Adds what is still missing from the total, and answers how much was collected.
    int AwardCollected();

    const StatDescription* sourceStat = nullptr;
    const CounterDescription* destinationCounter = nullptr;
    /// The source is multiplied too, so that the dialogs and the map show what was awarded.
    bool multiplyByStars = false;

    bool gameWon = false;
    int stars = 0;
    bool resultReady = false;
    /// What this win has added to the total so far.
    int awarded = 0;
};

/// Records each level of the main campaign that is won while the event runs.
class EventProgressTracker final : public PromotionBehavior {
public:
    void Activate(const std::string& name) override;
    void Deactivate() override;

private:
    void OnPlayerWonLevel(const Events::PlayerWonLevel&);

    std::string eventName;
};

} // namespace Tessarine
