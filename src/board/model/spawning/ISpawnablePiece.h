#pragma once

#include "board/model/ModelFwd.h"

#include <memory>

namespace Tessarine::Model {

class FixtureDefinition;
class IModelSequencer;

/// What the board builds a piece from. Whoever hands one out keeps it alive for the rest of the level.
class ISpawnablePiece {
public:
    virtual ~ISpawnablePiece() = default;

    virtual const DescriptorArray& MatchDescriptors() const = 0;
    virtual const DescriptorArray& BehaviorDescriptors() const = 0;
    virtual const ISpawnableFixture* ReplacementFixture() const = 0;
    /// A new countdown for a bomb; null for other pieces.
    virtual std::unique_ptr<IModelSequencer> CreateSequencer() const = 0;
    virtual const IDamagePattern* DetonationDamagePattern() const = 0;
    virtual const IEffectPrefab* DetonationEffectPrefab() const = 0;
    /// The kind of piece, which names the template that shows it.
    virtual const PieceDefinition& Prefab() const = 0;
};

/// What the board builds a fixture from.
class ISpawnableFixture {
public:
    virtual ~ISpawnableFixture() = default;

    virtual const DescriptorArray& GetDescriptors() const = 0;
    virtual int GetHitPoints() const = 0;
    virtual const Descriptor* GetDamageAffinity() const = 0;
    /// The kind of fixture, which names the template that shows it.
    virtual const FixtureDefinition& GetPrefab() const = 0;
};

} // namespace Tessarine::Model
