#pragma once

#include "content/items/ItemInterfaces.h"
#include "engine/assets/Asset.h"

namespace Tessarine {

class CharmColor;
class CharmDescription;

/// Charms of one colour that are collected together. The last is the bonus for owning the others.
class CharmSetDescription : public Engine::Asset, public IUnlockableItem {
public:
    static void Describe(Engine::Fields<CharmSetDescription>& fields);

    const std::string& Key() const override { return Name(); }
    /// The collection unlocks a time-locked set when it first shows it.
    bool InitiallyLocked() const override { return timeLocked; }
    std::string DisplayName() const override;
    std::string GenerateNameStringID() const { return "CharmSet_" + Name(); }

    /// A time-locked set is available between its dates, and afterwards for whoever owns one of its charms.
    bool IsCurrentlyAvailable() const;
    int UnlockedCharmCount() const;
    bool NoCharmsInThisSetAreUnlocked() const { return UnlockedCharmCount() == 0; }

    std::vector<CharmDescription*> charms;
    CharmColor* setColor = nullptr;
    /// Tells how the set's charms are won, when it is not from chests.
    std::string tooltipOverrideStringID;

    bool timeLocked = false;
    /// In local time, unless they name a time zone. The end may be empty.
    std::string availabilityDate;
    std::string availabilityEndDate;

    /// Notes for authors, read by nothing.
    std::string setName;
    std::string iconConceptID;
};

/// The asset that lists the sets.
class CharmSetListDescription : public Engine::Asset {
public:
    static void Describe(Engine::Fields<CharmSetListDescription>& fields);

    /// Null for a charm of no set.
    const CharmSetDescription* GetSetForCharm(const CharmDescription& charm) const;

    std::vector<CharmSetDescription*> setList;
};

} // namespace Tessarine
