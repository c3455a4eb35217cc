#pragma once

#include "engine/time/DateTime.h"
#include "profile/save/Persistable.h"

namespace Tessarine {

/// The saved record of the surprise chicken. The free treat's timer is a timed item of the profile.
class SurpriseChickenData : public Persistence::BundledPersistable<SurpriseChickenData> {
public:
    static constexpr std::string_view TypeName = "SurpriseChickenData";
    static constexpr int CURRENT_DATA_VERSION = 2;

    static void Describe(Engine::Fields<SurpriseChickenData>& fields);

    static int GetUseableTreatCount(const SurpriseChickenData& data);
    /// The later use of a free treat wins, then a change that only one side has made. Of two changes, it keeps the
    /// copy with more treats to use; else the one fed less; else the server's. A record that starts afresh never wins.
    static SurpriseChickenData OnResolve(const SurpriseChickenData& lastSuccessfulSave,
                                         const SurpriseChickenData& dataSent, const SurpriseChickenData& dataOnServer);
    bool IsReceipt() const override { return true; }
    BundledResolveCallback GetBundledResolveCallback() const override { return OnResolve; }

    /// When a free treat was last used, in UTC; the earliest date for never, or not known.
    Engine::DateTime LastFreeFeed() const { return isLastFeedKnown ? mostRecentDay : Engine::DateTime::MinValue(); }
    void NoteFreeFeed(Engine::DateTime utcNow);

    void Reset();

    int numFreeTreats = 0;
    /// Since the last free treat was granted. Feeding that one does not count.
    int numTimesFed = 0;

    /// An older game hands the date on as it is when it has fed a free treat itself, but loses what says that it holds.
    Engine::DateTime mostRecentDay;
    bool isLastFeedKnown = false;

    /// Reserved.
    std::string activeDayString;
    Engine::DateTime activeDay;
};

} // namespace Tessarine
