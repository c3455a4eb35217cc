/*
 * Keeps one shared record of partner affiliations in the player's saved data and turns it into a
 * bit sum. Create fills the slot that Instance reads, then fetches the saved record and adds the
 * partner the platform reports, if there is one. Later changes go through that same record, which
 * is swapped when network data arrives.
 */
#include "services/links/PartnerAffiliations.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "profile/save/GamePersistableManager.h"

namespace Tessarine {

namespace {

using Partners = PartnerAffiliations;
using Flag = Partners::PromotionFlagType;

// A partner outside this table can be stored and queried, but adds nothing to the sum.
constexpr std::pair<const char*, Flag> FLAGS[] = {
    {Partners::Brightmug, Flag::Brightmug}, {Partners::Tidewell, Flag::Tidewell},
    {Partners::Quartzel, Flag::Quartzel},   {Partners::TzvDash, Flag::TzvDash},
    {Partners::Cardwell, Flag::Cardwell},   {Partners::Lettergrid, Flag::Lettergrid},
    {Partners::Social, Flag::Social},
};

std::unique_ptr<PartnerAffiliations>& Slot()
{
    static std::unique_ptr<PartnerAffiliations> instance;
    return instance;
}

} // namespace

void PartnerAffiliationData::Describe(Engine::Fields<PartnerAffiliationData>& fields)
{
    fields.Add("affiliations", &PartnerAffiliationData::affiliations);
}

PartnerAffiliationData::ResolveCallback PartnerAffiliationData::GetResolveCallback() const
{
    using Data = PartnerAffiliationData;
    // True on either side wins: local false and server true give true. The last save is not
    // consulted, so an entry erased on one side returns if the other still has it.
    return [](const Data& /*lastSuccessfulSave*/, const Data& local, const Data& server) {
        Data merged;
        merged.affiliations = Persistence::Union(local.affiliations, server.affiliations, std::logical_or());
        return merged;
    };
}

void PartnerAffiliations::Create()
{
    Slot() = std::make_unique<PartnerAffiliations>();
    // The slot is filled first, so Instance() already answers while this runs.
    Slot()->Initialize();
}

PartnerAffiliations* PartnerAffiliations::Instance()
{
    return Slot().get();
}

void PartnerAffiliations::Initialize()
{
    persistedData = Persistence::GamePersistableManager::GetPersistable<PartnerAffiliationData>(this);
    // Must follow the line above, since adding a partner writes through persistedData.
    UpdateForPlatformAffiliationLinks();
}

void PartnerAffiliations::UpdateForPlatformAffiliationLinks()
{
    if (const std::optional<std::string> partner = App::PlugIns().GetPlatformPartnerAffiliations()) {
        AddOrUpdatePartner(*partner, true);
    }
}

void PartnerAffiliations::AddOrUpdatePartner(const std::string& partnerName, bool affiliated)
{
    persistedData->affiliations[Engine::Text::ToUpper(partnerName)] = affiliated;
    persistedData->OnDataChanged();
}

void PartnerAffiliations::RemovePartner(const std::string& partnerName)
{
    if (persistedData->affiliations.erase(partnerName) > 0) {
        persistedData->OnDataChanged();
    }
}

bool PartnerAffiliations::IsAffiliatedWithPartner(const std::string& partnerName) const
{
    return persistedData->affiliations.ValueOr(partnerName, false);
}

int PartnerAffiliations::GetPartnerAffiliationsAsBinary() const
{
    int sum = 0;
    for (const auto& [partner, flag] : FLAGS) {
        // The flags are distinct powers of two, so adding them never mixes partners: Tidewell and
        // Cardwell give 2 + 16 = 18.
        sum += IsAffiliatedWithPartner(partner) ? static_cast<int>(flag) : 0;
    }
    return sum;
}

void PartnerAffiliations::OnNetworkDataLoaded(const Persistence::PersistableType&,
                                              const std::shared_ptr<Persistence::IPersistable>& newData)
{
    // The cast is unchecked and relies on the data being of the type requested in Initialize.
    persistedData = std::static_pointer_cast<PartnerAffiliationData>(newData);
}

} // namespace Tessarine
