#pragma once

#include "board/view/ViewFwd.h"
#include "engine/scene/Component.h"

namespace Tessarine::View {

/// Shows the scenery that belongs to the level's place in the campaign.
class LevelBackgroundSelector : public Engine::Component {
public:
    struct BackgroundSection {
        static void Describe(Engine::Fields<BackgroundSection>& fields);

        ObjectHandle prefab;
        int minLevel = 0;
        /// 0 or less for no upper bound.
        int maxLevel = 0;
    };

    static void Describe(Engine::Fields<LevelBackgroundSelector>& fields);

    /// That of the last section which holds the index, or else of the first.
    ObjectHandle GetBackground(int levelIndex) const;

protected:
    void OnEnable() override { LoadBackground(); }
    void OnDisable() override;

private:
    void LoadBackground();

    std::vector<BackgroundSection> backgrounds;
    ObjectHandle currentBackground;
};

} // namespace Tessarine::View
