#pragma once

#include "profile/save/Persistable.h"

namespace Tessarine {

/// How the ad server wants ranges of levels eased or hardened. In a cloud conflict the cloud's copy wins.
class DDAFennixData : public Persistence::Persistable<DDAFennixData> {
public:
    static constexpr std::string_view TypeName = "DDAFennixData";

    struct DDAFennixLevelData {
        static void Describe(Engine::Fields<DDAFennixLevelData>& fields);
        static void CopyLevel(DDAFennixLevelData& destination, const DDAFennixLevelData& source)
        {
            destination = source;
        }

        void ResetLevelToDefault() { *this = {}; }

        /// Indices in the active campaign, both included.
        int LevelMin = 0;
        int LevelMax = 0;
        float LuckGain = 0;
        bool IsEnabled = false;
        bool IsAdditionalStepsAutoCalculated = true;
        std::string SpawnPaletteSequenceOverride;
        /// These two have one entry for each step of that sequence.
        std::vector<int> AdditionalSteps;
        std::vector<std::string> SpawnPaletteOverride;
    };

    static void Describe(Engine::Fields<DDAFennixData>& fields);
    static void Copy(DDAFennixData& destination, const DDAFennixData& source)
    {
        destination.LevelData = source.LevelData;
    }

    Persistence::NetworkSavePolicy GetNetworkSavePolicy() const override
    {
        return Persistence::NetworkSavePolicy::Independent;
    }
    ResolveCallback GetResolveCallback() const override;

    void Reset() { LevelData.clear(); }
    std::string ToString() const;

    /// Where entries overlap, the earlier one counts.
    std::vector<DDAFennixLevelData> LevelData;
};

} // namespace Tessarine
