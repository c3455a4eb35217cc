#pragma once

#include "profile/save/Persistable.h"
#include "profile/save/PersistableValues.h"

namespace Tessarine {

/// Whether the player is affiliated, by the partner's name in upper case. A merge keeps what either side has.
class PartnerAffiliationData : public Persistence::Persistable<PartnerAffiliationData> {
public:
    static constexpr std::string_view TypeName = "PartnerAffiliationData";

    static void Describe(Engine::Fields<PartnerAffiliationData>& fields);

    Persistence::NetworkSavePolicy GetNetworkSavePolicy() const override
    {
        return Persistence::NetworkSavePolicy::Independent;
    }
    ResolveCallback GetResolveCallback() const override;

    Persistence::PersistableBoolDictionary affiliations;
};

/// Remembers which partners' promotions have brought the player in, for the ad server and for telemetry.
class PartnerAffiliations : public Engine::Tracked, public Persistence::IPersistableConsumer {
public:
    static constexpr const char* Brightmug = "BRIGHTMUG";
    static constexpr const char* Tidewell = "TIDEWELL";
    static constexpr const char* Quartzel = "QUARTZEL";
    static constexpr const char* TzvDash = "TZVDASH";
    static constexpr const char* Cardwell = "CARDWELL";
    static constexpr const char* Lettergrid = "LETTERGRID";
    static constexpr const char* Social = "SOCIAL";

    enum class PromotionFlagType {
        Brightmug = 1,
        Tidewell = 2,
        Quartzel = 4,
        TzvDash = 8,
        Cardwell = 16,
        Lettergrid = 32,
        Social = 64,
    };

    static void Create();
    /// Null until start-up has made it.
    static PartnerAffiliations* Instance();

    /// The name may be in any case, and need not be one of those above.
    void AddOrUpdatePartner(const std::string& partnerName, bool affiliated);
    /// These two take the name in upper case.
    void RemovePartner(const std::string& partnerName);
    bool IsAffiliatedWithPartner(const std::string& partnerName) const;

    /// The sum of the partners' flags.
    int GetPartnerAffiliationsAsBinary() const;

    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;

private:
    void Initialize();
    void UpdateForPlatformAffiliationLinks();

    std::shared_ptr<PartnerAffiliationData> persistedData;
};

} // namespace Tessarine
