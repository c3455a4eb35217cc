#pragma once

#include "devtools/cheats/CheatItems.h"

namespace Engine {
class Button;
class Image;
class Label;
class Toggle;
} // namespace Engine

// The rows of the cheat menu. Each Create adds one to the end of the dialog's page, named after its entry's key.

namespace Tessarine::Cheats {

/// A row, with the toggle that pins its entry.
class CheatDialogItem : public Engine::Component {
public:
    static void Describe(Engine::Fields<CheatDialogItem>& fields);

protected:
    /// Null for the way back.
    void InitPinned(const ICheatItem* entry, CheatDialog& owner);

    Engine::Handle<CheatDialog> dialog;

private:
    void OnPinCheatValueChanged(bool pin);

    Engine::Handle<Engine::Toggle> Pinned;
    std::string cheatKey;
};

/// A row that is pressed.
class CheatDialogButton : public CheatDialogItem {
public:
    static void Describe(Engine::Fields<CheatDialogButton>& fields);

protected:
    Engine::Handle<Engine::Button> buttonObject;
    Engine::Handle<Engine::Image> backgroundObject;
    Engine::Handle<Engine::Label> buttonText;
};

/// Switches its cheat with each press.
class CheatDialogCheatButton : public CheatDialogButton {
public:
    static ObjectHandle Create(ObjectHandle prefab, CheatItem& cheat, CheatDialog& owner);
};

/// Enters a sub-menu or, without one, leads back.
class CheatDialogNavigationButton : public CheatDialogButton {
public:
    static void Describe(Engine::Fields<CheatDialogNavigationButton>& fields);

    static ObjectHandle Create(ObjectHandle prefab, CheatItemContainer::Pointer container, CheatDialog& owner);
    static ObjectHandle CreateBackButton(ObjectHandle prefab, CheatDialog& owner) { return Create(prefab, {}, owner); }

private:
    void Navigate();

    ObjectHandle forwardArrow;
    ObjectHandle backArrow;
    CheatItemContainer::Pointer subMenu;
};

/// Shows its cheat's state, and switches it.
class CheatDialogCheckbox : public CheatDialogItem {
public:
    static void Describe(Engine::Fields<CheatDialogCheckbox>& fields);

    static ObjectHandle Create(ObjectHandle prefab, CheatItem& cheat, CheatDialog& owner);

private:
    Engine::Handle<Engine::Toggle> toggleObject;
};

} // namespace Tessarine::Cheats
