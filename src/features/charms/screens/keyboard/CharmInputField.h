#pragma once

#include "engine/scene/SceneObject.h"
#include "features/charms/CharmEvents.h"

namespace Tessarine {

/// The row of charms being written. Once it has been shown, it takes every charm that is tapped anywhere.
class CharmInputField : public Engine::Component {
public:
    /// Null is a blank.
    using Charms = std::vector<const CharmDescription*>;

    static constexpr const char* CharmSelectedAudioEvent = "Play_Charms_CharmKeyboard_SelectCharm";

    static void Describe(Engine::Fields<CharmInputField>& fields);

    /// Does nothing when the row is full.
    void AddCharm(const CharmDescription* charm, bool playSound);
    void OnSpaceClicked() { AddCharm(nullptr, true); }
    void OnBackspaceClicked();
    void Clear();

    const Charms& GetDisplayedCharms() const { return displayedCharmDescriptions; }
    /// Adds them silently.
    void SetDisplayedCharms(const Charms& charms);
    /// Adds them with their sounds. A key that is no charm's gives a blank.
    void SetDisplayedCharms(const std::vector<std::string>& charmKeys);

    int maxCharmsDisplayed = 1;

private:
    void OnFirstRun() override;
    void OnCharmClicked(const Events::CharmClicked& event);
    int charmCount() const { return static_cast<int>(displayedCharms.size()); }

    Engine::Handle<Engine::SceneObject> displayGrid;
    Engine::Handle<Engine::SceneObject> charmPrefab;

    std::vector<Engine::Handle<Engine::SceneObject>> displayedCharms;
    Charms displayedCharmDescriptions;
};

} // namespace Tessarine
