#pragma once

#include "content/items/InventoryItem.h"
#include "features/charms/CharmEvents.h"

namespace Tessarine {

class CharmSetDescription;
class IAchievement;

enum class CharmMoodType { None, Neutral, Happy, Sad, Worried, Upset, Celebration };

/// A picture to collect and to write with. It has no effect on play. Its key is its asset name.
class CharmDescription : public InventoryItem, public IUnlockableItem {
public:
    /// The number of units in an event charm's countdown.
    static constexpr int TIME_FIELDS = 1;
    /// Stands for a blank among charm keys.
    static constexpr std::string_view SPACE_ID = " ";

    static void Describe(Engine::Fields<CharmDescription>& fields);

    const std::string& Key() const override { return InventoryItem::Key(); }
    bool InitiallyLocked() const override { return initiallyLocked; }
    std::string DisplayName() const override { return NameSingular(); }
    /// A charm's name is a title, which most have in one form only.
    std::string NamePlural() const override;
    bool Equals(const CharmDescription* other) const { return other && other->Name() == Name(); }

    /// The one way in which the local player is given a charm.
    void AwardThisCharm(int quantity, Events::CharmAwarded::Type awardType, const IOffer* offer = nullptr) const;

    /// How it is won. `rarity` is that of the chests that hold it; a bonus or achievement charm needs none.
    std::string GetTooltipText(int rarity) const;

    /// Null for a charm of no set.
    const CharmSetDescription* setDescription() const;

    /// The page that shows a set tells its charms these.
    void SetCharmSet(const CharmSetDescription* newSet, int newIndex);
    void SetAchievement(const IAchievement* newAchievement) { achievement = newAchievement; }
    int indexInSet() const { return index; }
    const IAchievement* associatedAchievement() const { return achievement; }
    bool IsAchievementCharm() const { return achievement != nullptr; }

    /// The concept id of its template.
    std::string largeConceptID;
    bool initiallyLocked = false;
    /// How the mascot of the day's question takes this charm as an answer.
    CharmMoodType llamaReaction = CharmMoodType::None;

private:
    mutable const CharmSetDescription* set = nullptr;
    int index = 0;
    const IAchievement* achievement = nullptr;
};

} // namespace Tessarine
