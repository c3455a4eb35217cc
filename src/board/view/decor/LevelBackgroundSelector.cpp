/*
 * Picks the scenery for the current level from a list of level ranges, and keeps one instance of
 * it under its owner while the component is enabled. Enabling looks up the level's index and
 * instantiates the match; disabling destroys it.
 */
#include "board/view/decor/LevelBackgroundSelector.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "engine/scene/SceneObject.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"

namespace Tessarine::View {

void LevelBackgroundSelector::BackgroundSection::Describe(Engine::Fields<BackgroundSection>& fields)
{
    fields.Add("prefab", &BackgroundSection::prefab);
    fields.Add("minLevel", &BackgroundSection::minLevel);
    fields.Add("maxLevel", &BackgroundSection::maxLevel);
}

void LevelBackgroundSelector::Describe(Engine::Fields<LevelBackgroundSelector>& fields)
{
    fields.Add("backgrounds", &LevelBackgroundSelector::backgrounds);
}

ObjectHandle LevelBackgroundSelector::GetBackground(int levelIndex) const
{
    // The list must have at least one section, since at() throws on an empty one.
    ObjectHandle chosen = backgrounds.at(0).prefab;
    for (const BackgroundSection& section : backgrounds) {
        // Later sections override earlier ones: with 0 to 10 followed by 5 to 0, index 7 gets the
        // second.
        if (levelIndex >= std::max(0, section.minLevel) && (section.maxLevel <= 0 || levelIndex <= section.maxLevel)) {
            chosen = section.prefab;
        }
    }
    return chosen;
}

void LevelBackgroundSelector::LoadBackground()
{
    const LevelDescription* level = App::SceneNavigator().CurrentLevel();
    // Without a current level, the scenery is that of index 0.
    const int index = level ? Metagame().IndexFromDescription(level, false) : 0;
    currentBackground = Instantiate(GetBackground(index), Owner());
}

void LevelBackgroundSelector::OnDisable()
{
    Destroy(std::exchange(currentBackground, {}));
}

} // namespace Tessarine::View
