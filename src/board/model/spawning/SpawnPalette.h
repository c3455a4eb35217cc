#pragma once

#include "board/model/spawning/IPieceSpawner.h"
#include "content/maps/IContentItem.h"
#include "engine/assets/Asset.h"

#include <list>
#include <optional>

namespace Tessarine::Model {

class ReplacementMap;

/// A number that a palette gives to the pieces of one of its entries.
class IParameterObject {
public:
    virtual ~IParameterObject() = default;

    virtual int GetIntParameter() const = 0;
};

/// The count that a spawned bomb starts at.
class TimeBombParameters : public Engine::Asset, public IParameterObject {
public:
    static void Describe(Engine::Fields<TimeBombParameters>& fields);

    int GetIntParameter() const override { return detonationCount; }

    int detonationCount = 6;
};

/// One entry of a palette.
struct SpawnTemplate {
    static void Describe(Engine::Fields<SpawnTemplate>& fields);
    /// The short forms: "RedGem", or ["RedGem", weight].
    static SpawnTemplate FromJson(const Engine::Json& json, Engine::ReadContext& context);

    /// Null stands for the palette's default piece.
    const PieceDefinition* Prefab = nullptr;
    float ChanceWeight = 1;
    const TimeBombParameters* ParameterObject = nullptr;
};

/// Draws palette entries.
class IPrefabSpawner {
public:
    virtual ~IPrefabSpawner() = default;

    virtual std::optional<SpawnTemplate> GenerateTemplate(IRandoms& randoms) = 0;
};

/// A weighted list of the pieces that can fall into a board.
class SpawnPalette : public Engine::Asset, public IPrefabSpawner, public IPieceSpawner, public IContentItem {
public:
    using SpawnTemplate = Model::SpawnTemplate;

    /// A kind of piece together with the count that it starts at.
    class SpawnablePiece final : public ISpawnablePiece {
    public:
        SpawnablePiece(const PieceDefinition& piece, const IParameterObject& parameterObject);

        const DescriptorArray& MatchDescriptors() const override;
        const DescriptorArray& BehaviorDescriptors() const override;
        const ISpawnableFixture* ReplacementFixture() const override;
        std::unique_ptr<IModelSequencer> CreateSequencer() const override;
        const IDamagePattern* DetonationDamagePattern() const override;
        const IEffectPrefab* DetonationEffectPrefab() const override;
        const PieceDefinition& Prefab() const override { return *piece; }
        const IParameterObject& ParameterObject() const { return *parameterObject; }

    private:
        const PieceDefinition* piece;
        const IParameterObject* parameterObject;
    };

    static void Describe(Engine::Fields<SpawnPalette>& fields);

    std::optional<SpawnTemplate> GenerateTemplate(IRandoms& randoms) override;
    const ISpawnablePiece* GeneratePiece(IRandoms& randoms) override;
    const ISpawnablePiece* GenerateMatchingPiece(IRandoms& randoms, const DescriptorList& matchDescriptors) override;
    const std::string& Key() const override { return Name(); }

    const PieceDefinition* GetPrefab(const SpawnTemplate& entry) const;
    const ISpawnablePiece* GenerateSpawnablePiece(const std::optional<SpawnTemplate>& entry);
    void SetReplacementPolicy(ReplacementMap* replacements) { Replacements = replacements; }
    /// Gives the replacement map, if there is one, its full allowance for a new level.
    void ResetReplacements();

    const PieceDefinition* defaultPrefab = nullptr;
    std::vector<SpawnTemplate> Palette;
    ReplacementMap* Replacements = nullptr;

private:
    std::optional<SpawnTemplate> Draw(const std::vector<SpawnTemplate>& entries, IRandoms& randoms) const;

    /// One for each pair of piece and parameter that has been drawn; boards keep pointers to them.
    std::list<SpawnablePiece> spawnables;
};

/// Swaps a drawn piece for another, rarely and only a few times in a level.
class ReplacementMap : public Engine::Asset {
public:
    struct ReplacementPair {
        static void Describe(Engine::Fields<ReplacementPair>& fields);

        const PieceDefinition* OriginalPiece = nullptr;
        const PieceDefinition* ReplacementPiece = nullptr;
    };

    static void Describe(Engine::Fields<ReplacementMap>& fields);

    void Reset() { totalReplacements = 0; }
    /// Draws one number for as long as there are replacements left, whether or not the piece has one.
    const PieceDefinition* DoReplacement(const PieceDefinition* piece, IRandoms& randoms);

    std::vector<ReplacementPair> Map;
    int MaxReplacements = 1;
    float ChanceOfReplacement = 0.01f;

private:
    int totalReplacements = 0;
};

} // namespace Tessarine::Model
