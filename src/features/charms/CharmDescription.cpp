#include "features/charms/CharmDescription.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "app/events/EventManager.h"
#include "app/localization/ILocalizer.h"
#include "content/maps/Counters.h"
#include "features/charms/CharmList.h"
#include "features/charms/CharmSetDescription.h"
#include "profile/IPlayerProfile.h"

namespace Tessarine {

using AwardType = Events::CharmAwarded::Type;

void CharmDescription::Describe(Engine::Fields<CharmDescription>& fields)
{
    fields.Base<InventoryItem>();
    fields.Add("largeConceptID", &CharmDescription::largeConceptID);
    fields.Add("initiallyLocked", &CharmDescription::initiallyLocked).Tunable();
    fields.Add("llamaReaction", &CharmDescription::llamaReaction);
}

std::string CharmDescription::NamePlural() const
{
    return App::Localizer().HasString(GeneratePluralStringID()) ? InventoryItem::NamePlural() : NameSingular();
}

void CharmDescription::AwardThisCharm(int quantity, AwardType awardType, const IOffer* offer) const
{
    Meta::IPlayerProfile& profile = App::LocalPlayer().Profile();
    Meta::IPlayerInventory& inventory = profile.GetInventory();

    const bool firstUnlock = !inventory.IsUnlocked(this);
    if (firstUnlock) {
        inventory.Unlock(this);
        profile.GetCounters().Increment(Counters::CharmsCollected());
        if (awardType != AwardType::SetCompletion && awardType != AwardType::Cheat) {
            profile.AddRecentlyUnlockedCharm(Name());
        }
    } else if (awardType != AwardType::PurchasedChest) {
        profile.GetCounters().Increment(Counters::DuplicateCharmsCollected());
    }
    inventory.AddInventory(this, quantity);
    App::EventManager().SendEvent(Events::CharmAwarded{this, quantity, firstUnlock, awardType, offer});
}

const CharmSetDescription* CharmDescription::setDescription() const
{
    if (!set) {
        set = CharmList::Instance()->allCharmSets->GetSetForCharm(*this);
    }
    return set;
}

void CharmDescription::SetCharmSet(const CharmSetDescription* newSet, int newIndex)
{
    set = newSet;
    index = newIndex;
}

} // namespace Tessarine
