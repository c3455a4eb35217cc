#pragma once

#include "board/model/CellOccupant.h"

#include <functional>
#include <optional>

namespace Tessarine::Model {

/// What sits in a cell besides a piece, or instead of one: a blocker, a goal tile, a cannon, an accordion.
class ModelFixture final : public CellOccupant {
public:
    /// How an accordion opens, and when.
    struct AccordionConfig {
        int LeftExpansion = 0;
        int RightExpansion = 0;
        int UpExpansion = 0;
        int DownExpansion = 0;
        /// It opens and closes by itself.
        bool IsAutomagic = false;
        int MovesPerExpansion = 0;
        int MovesPerContraction = 0;
        /// Moves counted toward the next change.
        int MoveCount = 0;
        bool StateExpanded = false;
        /// When its last change has been seen; null before the first.
        IBoardEvent* LastChangeShown = nullptr;

        /// How many moves it stays open, or closed.
        int MovesInState(bool expanded) const { return expanded ? MovesPerContraction : MovesPerExpansion; }
    };

    /// The petals of a buttercup that can still catch a butterfly.
    struct ButtercupConfig {
        bool IsRightPetalActive = true;
        bool IsLeftPetalActive = true;
        bool IsUpPetalActive = true;
        bool IsDownPetalActive = true;
    };

    using OnDescriptorDamageDelegate = std::function<void(bool wasDestroyed)>;
    using OnDescriptorsChangeDelegate = std::function<void(const DescriptorSet& newDescriptors)>;

    ModelFixture(const DescriptorArray& descriptors, int hitPoints, const Descriptor* damageAffinity);
    explicit ModelFixture(const ISpawnableFixture& spawnable);

    void Init(IModelBoard& board, IBoardEvent* why) { InjectFeatures(board, why); }
    /// Gives a cannon or a slingshot its processor.
    void InjectFeatures(IModelBoard& board, IBoardEvent* why);
    void InitializeAccordion(const AccordionConfig& config) { AccordionState = config; }

    bool IsAccordion() const { return AccordionState.has_value(); }
    bool IsButtercup() const { return ButtercupState.has_value(); }
    static bool TestIsFrozen(const DescriptorArray& descriptors);

    /// Takes hits and says what they did through the callbacks, either of which may be empty.
    void Damage(IModelBoard& board, ICommandFactory& commandFactory, int hits,
                const OnDescriptorDamageDelegate& onDescriptorDamage,
                const OnDescriptorsChangeDelegate& onDescriptorsChange, IBoardEvent* why);
    /// Turns a goal toggle into a plain goal; does nothing to other fixtures.
    void RemoveGoalToggle(IModelBoard& board, const OnDescriptorsChangeDelegate& onDescriptorsChange, IBoardEvent* why);

    /// The command that opens an accordion which starts expanded; null for everything else.
    ICommand* CreatePreGameCommand(IModelBoard& board, ICommandFactory& commandFactory);
    void CreatePostMoveCommands(IModelBoard& board, ICommandFactory& commandFactory, CommandList& commands);

    int HitPoints = 0;
    /// Where a rocket, a cannon or a slingshot points: 0 up, 1 right, 2 down, 3 left.
    int Orientation = 0;
    /// When set, only damage brought by a piece with this descriptor counts.
    const Descriptor* DamageAffinity = nullptr;

    // Cached from the descriptors.
    bool IsFrozen = false;
    bool PreventGemFill = false;
    bool IsGoal = false;
    bool IsDamageBlocker = false;
    bool TakesMatchDamage = false;
    bool TakesMatchProximityDamage = false;
    bool TakesDetonationDamage = false;
    bool TakesDetonationProximityDamage = false;
    bool TogglesGoal = false;
    bool IsMatchBlocker = false;
    bool IsRocket = false;
    bool IsLitRocket = false;
    bool IsFuse = false;
    bool IsCocoon = false;
    bool IsCannon = false;
    bool IsSlingshot = false;

    std::optional<AccordionConfig> AccordionState;
    std::optional<ButtercupConfig> ButtercupState;

private:
    void CacheDescriptors();
    void LightRocket(ICommandFactory& commandFactory);
    void ToggleGoal();
    void ReportDescriptorsChanged(IModelBoard& board, const OnDescriptorsChangeDelegate& onDescriptorsChange,
                                  IBoardEvent* why);
};

} // namespace Tessarine::Model
