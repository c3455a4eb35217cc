#pragma once

#include "content/maps/IContentItem.h"
#include "content/meta/ItemCount.h"
#include "engine/core/Math.h"

namespace Engine {
class SceneObject;
class Sprite;
} // namespace Engine

namespace Tessarine {

class DialogSequence;

/// What a finished sub-constellation or constellation pays.
struct RewardPack {
    static void Describe(Engine::Fields<RewardPack>& fields);

    std::vector<ItemCount> ItemCounts;
    /// Also pays the pending prize of the sub-constellations' loot table.
    bool IncludesSilverEgg = false;
};

/// A corner of a constellation's figure. Assets write it as [x, y, little stars], in design pixels from the centre.
struct BigStar {
    static BigStar FromJson(const Engine::Json& json, Engine::ReadContext& context);

    Engine::Vec2 position{};
    /// Spaced evenly on the line to the next big star.
    int NumberOfLittleStars = 0;
};

/// One sub-constellation: a closed ring, in the order in which it fills.
using StarRing = std::vector<BigStar>;

/// One constellation: its figure, and what filling it pays and unlocks.
class ConstellationDescription : public Engine::Asset, public IContentItem {
public:
    static void Describe(Engine::Fields<ConstellationDescription>& fields);

    const std::string& Key() const override { return key.empty() ? Name() : key; }
    std::string DisplayName() const;

    std::string GenerateNameStringID() const { return Name() + "_Name"; }
    std::string GenerateRiddleStringID() const { return Name() + "_Riddle"; }
    std::string GenerateDescriptionStringID() const { return Name() + "_Description"; }
    std::string GenerateIntroTitleStringID() const { return Name() + "_Intro_Title"; }
    std::string GenerateIntroTextStringID() const { return Name() + "_Intro_Text"; }
    std::string GenerateCompleteTitleStringID() const { return Name() + "_Complete_Title"; }
    std::string GenerateCompleteTextStringID() const { return Name() + "_Complete_Text"; }

    std::string BackgroundConceptId() const { return Key() + "_Background"; }
    std::string CompleteDialogConceptId() const { return Key() + "_CompleteDialog"; }

    int SubConstellationsCount() const { return static_cast<int>(subConstellationStarCounts.size()); }
    /// 0 for an index that has none.
    int GetSubConstellationStarCount(int index) const;
    int ConstellationStarCount() const { return constellationStarCount; }

    /// The picture is drawn from these rings and the star counts are taken from them, so the two always agree.
    std::vector<StarRing> Figure;
    Engine::Handle<Engine::SceneObject> ConstellationPrefab;
    Engine::Handle<Engine::SceneObject> CompleteDialogPrefab;

    /// Those that are an IUnlockableItem are unlocked at completion.
    std::vector<Engine::Asset*> UnlockableItems;
    std::vector<RewardPack> SubConstellationRewards;
    RewardPack ConstellationCompleteRewards;
    int SortOrderValue = 0;

    DialogSequence* FUEToTriggerOnComplete = nullptr;
    bool DoesFUEOnCompleteCloseConstellations = false;
    /// Entry k - 1 plays when sub-constellation k becomes the current one.
    std::vector<DialogSequence*> SubConstellationUnlockFUEs;

private:
    void OnLoaded() override { CacheStarCounts(); }
    void CacheStarCounts();

    std::string key;
    std::vector<int> subConstellationStarCounts;
    int constellationStarCount = 0;
};

} // namespace Tessarine
