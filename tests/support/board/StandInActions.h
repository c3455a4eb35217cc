#pragma once

#include "board/model/ModelCell.h"
#include "board/model/recording/ActionRecords.h"
#include "board/model/scheduling/ViewAction.h"
#include "support/board/ShadowView.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Testing {

/// Lets a board that hangs say why.
class StandInReport {
public:
    virtual ~StandInReport() = default;

    /// What the action waits for; empty when that is only other actions.
    virtual std::string Obstacle() const = 0;

    std::string_view Kind;
};

/// An action that shows nothing, but reserves and waits like the real one. It ends as it starts, or some frames later.
template <typename Interface = Tessarine::IViewAction>
class StandInAction : public Tessarine::ViewAction<Interface>, public StandInReport {
public:
    StandInAction(Tessarine::ActionScheduler& scheduler, const Tessarine::IBoardEvent* fence, ShadowView& shadow,
                  int frames)
        : Tessarine::ViewAction<Interface>(scheduler, fence), shadow(shadow), framesLeft(frames)
    {
    }

    /// Joins the queues of model objects and lists of them; nulls are skipped.
    template <typename... Things>
    StandInAction* Reserve(const Things&... things)
    {
        (ReserveOne(things), ...);
        return this;
    }

    bool ViewIsReady() const override
    {
        const auto isFree = [this](const auto* source) {
            return source->IsReadyForAction(this) && !shadow.IsRetired(source);
        };
        const auto isShown = [this](const auto* piece) { return shadow.IsShown(piece); };
        return std::ranges::all_of(sources, isFree) && std::ranges::all_of(shownPieces, isShown);
    }

    std::string Obstacle() const override
    {
        if (std::ranges::any_of(sources, [this](const auto* source) { return shadow.IsRetired(source); })) {
            return "a fixture whose view is gone";
        }
        const auto isGone = [this](const auto* piece) {
            return !shadow.IsShown(piece) && piece->IsReadyForAction(this);
        };
        return std::ranges::any_of(shownPieces, isGone) ? "a piece whose view is gone" : "";
    }

    std::function<void()> WhenStarted;
    std::function<void()> WhenFinished;

protected:
    void ActivateView() override { this->ActivateInPlace(sources); }

    void OnStart() override
    {
        if (WhenStarted) {
            WhenStarted();
        }
        OnUpdate(0);
    }

    void OnUpdate(float) override
    {
        if (framesLeft-- == 0) {
            this->FinishAction();
        }
    }

    void OnFinish() override
    {
        if (WhenFinished) {
            WhenFinished();
        }
    }

    ShadowView& shadow;
    int framesLeft;

private:
    void ReserveOne(Tessarine::IViewActionSource* source)
    {
        if (source) {
            sources.push_back(this->Prepare(source));
        }
    }

    void ReserveOne(Model::ModelPiece* piece)
    {
        ReserveOne(static_cast<Tessarine::IViewActionSource*>(piece));
        if (piece && shadow.IsEnabled()) {
            shownPieces.push_back(piece);
        }
    }

    template <typename T>
    void ReserveOne(const std::vector<T*>& list)
    {
        sources.reserve(sources.size() + list.size());
        for (T* item : list) {
            ReserveOne(item);
        }
    }

    std::pmr::vector<Tessarine::IViewActionSource*> sources{this->Memory()};
    std::pmr::vector<Model::ModelPiece*> shownPieces{this->Memory()};
};

/// Its damage shows as it starts.
class StandInDamage final : public StandInAction<Tessarine::IDamageAction> {
public:
    using StandInAction::StandInAction;

    Tessarine::IBoardEvent* SplosionTrigger() override { return &started; }

private:
    Tessarine::HasStartedEvent started{this};
};

/// A new piece above a spawner.
class StandInSpawn final : public StandInAction<Tessarine::ISpawnAction> {
public:
    using StandInAction::StandInAction;

    void PatchPiece(const Model::ISpawnablePiece*) override {}
};

/// Takes the cells of its route one by one, each when it is free and shows no other piece.
class StandInFall final : public StandInAction<Tessarine::IFallAction> {
public:
    StandInFall(Tessarine::ActionScheduler& scheduler, const Tessarine::IBoardEvent* fence, ShadowView& shadow,
                int frames, Model::ModelPiece* piece, Model::ModelCell* from);

    void SpawnAt(Model::ModelCell*, int) override {}
    void RouteTo(Model::ModelCell* cell) override;
    void DelayBy(float) override {}
    std::string Obstacle() const override;

private:
    struct Stop {
        Model::ModelCell* Cell;
        /// A real fall waits for ever at a cell that stays frozen.
        bool IsFrozen;
    };

    void OnStart() override;
    void OnUpdate(float deltaTime) override;

    bool IsOpen(const Stop& stop) const;

    Model::ModelPiece* piece;
    Model::ModelCell* from;
    std::pmr::vector<Stop> route{Memory()};
    std::size_t reached = 0;
};

/// A cannon's shot: passes one cell of its records at a time.
class StandInShot final : public StandInAction<> {
public:
    StandInShot(Tessarine::ActionScheduler& scheduler, const Tessarine::IBoardEvent* fence, ShadowView& shadow,
                Model::ModelPiece* fired, const std::vector<Tessarine::CannonRecord>& records);

    bool ViewIsReady() const override;

private:
    void ActivateView() override;
    void OnUpdate(float deltaTime) override;

    Model::ModelPiece* fired;
    const std::vector<Tessarine::CannonRecord>& records;
    std::size_t passed = 0;
};

} // namespace Testing
