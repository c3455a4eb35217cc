#pragma once

#include "engine/scene/SceneObject.h"

#include <optional>

namespace Tessarine {

/// The row of charms that a player wears next to their name. A tap opens the keyboard, to write the local player's.
class CharmTagDisplay : public Engine::Component {
public:
    static void Describe(Engine::Fields<CharmTagDisplay>& fields);

    /// Without an id it shows the local player's tag.
    void SetPlayerID(std::optional<std::string> id, bool isLocal);
    /// False for a friend who has no tag.
    bool ShouldShowTags() const { return isLocalPlayer || !tagObjects.empty(); }
    void UpdateTag();
    void OnClick();

private:
    void OnFirstRun() override;
    std::vector<std::string> ShownTag() const;

    ObjectHandle charmGrid;
    ObjectHandle charmPrefab;
    ObjectHandle keyboardPrefab;
    /// The prompt in an empty tag; it may be absent.
    ObjectHandle editText;

    std::optional<std::string> playerID;
    bool isLocalPlayer = false;
    std::vector<ObjectHandle> tagObjects;
    ObjectHandle keyboard;
};

} // namespace Tessarine
