#pragma once

namespace Tessarine::Cheats {

class CheatList;

/// Whoever has a list for the cheat menu.
class ICheater {
public:
    virtual ~ICheater() = default;

    virtual CheatList* DefaultCheats() const = 0;
};

/// The metagame's supplier of cheats.
class CheatEventHandlers : public ICheater {
public:
    /// The shipped list, unless `Cheats` names another.
    CheatList* DefaultCheats() const override;

    CheatList* Cheats = nullptr;
};

/// The root gives it a turn in each frame. No key or gesture opens the menu, so that no player stumbles on it.
class CheatMenuToggler {
public:
    void Update() {}
};

} // namespace Tessarine::Cheats
