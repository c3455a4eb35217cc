#pragma once

#include "profile/save/Persistable.h"
#include "profile/save/PersistableValues.h"

namespace Tessarine::Meta {

/// The saved record of the constellations: how far they are filled, and the stars that wait to be placed.
class ConstellationData : public Persistence::BundledPersistable<ConstellationData> {
public:
    static constexpr std::string_view TypeName = "ConstellationData";
    static constexpr int CURRENT_DATA_VERSION = 2;

    static void Describe(Engine::Fields<ConstellationData>& fields);

    /// -1, 0 or 1 as the left is behind, level with or ahead of the right.
    static int CompareCommitedProgress(const ConstellationData& left, const ConstellationData& right);
    /// Placed and pending.
    static int GetTotalStars(const ConstellationData& record);
    /// Keeps the copy that is further on, with enough pending stars added that neither copy's total is lost.
    static ConstellationData ConstellationPlayerDataResolve(const ConstellationData& lastSuccessfulSave,
                                                            const ConstellationData& dataSent,
                                                            const ConstellationData& dataOnServer);
    bool IsReceipt() const override { return true; }
    BundledResolveCallback GetBundledResolveCallback() const override { return ConstellationPlayerDataResolve; }

    bool AreConstellationsComplete = false;
    int CurrentConstellationIndex = 0;
    int CurrentSubConstellationIndex = 0;
    int CurrentStarCount = 0;
    int PendingStars = 0;
    Persistence::PersistableStringDictionary LevelOverrides;
};

} // namespace Tessarine::Meta
