/*
 * Builds the rows of the cheat menu and turns presses into changes. Each Create clones its prefab
 * into the dialog's panel, lets InitPinned tie the row to its entry, fills in the look and adds
 * the handler. Cheat rows switch their cheat directly, while pins and navigation go back to the
 * dialog, which then replaces its rows, the pressed one included.
 */
#include "devtools/cheats/CheatDialogItems.h"

#include "devtools/cheats/CheatDialog.h"
#include "devtools/cheats/CheatList.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/util/Text.h"

namespace Tessarine::Cheats {

using ObjectHandle = CheatDialogItem::ObjectHandle;

namespace {

constexpr Engine::Color SUB_MENU_COLOR{0.772f, 0.949f, 0.713f, 1};
constexpr Engine::Color BACK_COLOR{0.701f, 0.701f, 0.701f, 1};

// Null without a prefab, or if the new object has no Row; each Create then returns null itself.
template <class Row>
Engine::Handle<Row> AddRow(ObjectHandle prefab, const CheatDialog& dialog)
{
    return prefab ? Instantiate(prefab, dialog.Panel)->Find<Row>() : nullptr;
}

// Goes by the cheat's own state, not by the control's: off becomes on, and on becomes off. The
// checkbox can therefore ignore the bool it is given.
void UpdateCheatState(CheatItem& cheat)
{
    cheat.SetState(!cheat.GetCurrentState());
}

} // namespace

void CheatDialogItem::Describe(Engine::Fields<CheatDialogItem>& fields)
{
    fields.Add("Pinned", &CheatDialogItem::Pinned);
}

void CheatDialogItem::InitPinned(const ICheatItem* entry, CheatDialog& owner)
{
    dialog = &owner;
    cheatKey = entry ? entry->CheatKey() : "Back";
    // Only the last part of the key names the row: "Boosts/Add/Hammer" becomes "Hammer".
    Owner().SetName(Engine::Text::Split(cheatKey, '/').back());
    Pinned->Owner().SetActive(entry != nullptr);
    // Set before the handler is added: a ValueChanged here would pin again and rebuild the menu
    // while it is being built.
    Pinned->SetOnQuietly(CheatList::IsPinned(cheatKey));
    Pinned->ValueChanged.Add(this, &CheatDialogItem::OnPinCheatValueChanged);
}

void CheatDialogItem::OnPinCheatValueChanged(bool pin)
{
    CheatList::PinCheat(pin, cheatKey);
    dialog->RefreshCheatMenu();
}

void CheatDialogButton::Describe(Engine::Fields<CheatDialogButton>& fields)
{
    fields.Base<CheatDialogItem>();
    fields.Add("buttonObject", &CheatDialogButton::buttonObject);
    fields.Add("backgroundObject", &CheatDialogButton::backgroundObject);
    fields.Add("buttonText", &CheatDialogButton::buttonText);
}

ObjectHandle CheatDialogCheatButton::Create(ObjectHandle prefab, CheatItem& cheat, CheatDialog& owner)
{
    const auto row = AddRow<CheatDialogCheatButton>(prefab, owner);
    if (!row) {
        return nullptr;
    }
    row->InitPinned(&cheat, owner);
    row->buttonText->SetText(cheat.PrettyName());
    // The cheat is held by reference, so it must outlive the row.
    row->buttonObject->Clicked.Add(row.Get(), [&cheat] { UpdateCheatState(cheat); });
    return row->Owner();
}

void CheatDialogNavigationButton::Describe(Engine::Fields<CheatDialogNavigationButton>& fields)
{
    fields.Base<CheatDialogButton>();
    fields.Add("forwardArrow", &CheatDialogNavigationButton::forwardArrow);
    fields.Add("backArrow", &CheatDialogNavigationButton::backArrow);
}

ObjectHandle CheatDialogNavigationButton::Create(ObjectHandle prefab, CheatItemContainer::Pointer container,
                                                 CheatDialog& owner)
{
    const auto row = AddRow<CheatDialogNavigationButton>(prefab, owner);
    if (!row) {
        return nullptr;
    }
    row->InitPinned(container.get(), owner);
    row->buttonText->SetText(container ? container->PrettyName() : "Back");
    row->backgroundObject->SetColor(container ? SUB_MENU_COLOR : BACK_COLOR);
    row->forwardArrow->SetActive(container != nullptr);
    row->backArrow->SetActive(container == nullptr);
    row->buttonObject->Clicked.Add(row.Get(), &CheatDialogNavigationButton::Navigate);
    // Moved last, since the lines above still read the container.
    row->subMenu = std::move(container);
    return row->Owner();
}

void CheatDialogNavigationButton::Navigate()
{
    if (subMenu) {
        dialog->PushSubCheatMenu(subMenu);
    } else {
        dialog->PopSubCheatMenu();
    }
}

void CheatDialogCheckbox::Describe(Engine::Fields<CheatDialogCheckbox>& fields)
{
    fields.Base<CheatDialogItem>();
    fields.Add("toggleObject", &CheatDialogCheckbox::toggleObject);
}

ObjectHandle CheatDialogCheckbox::Create(ObjectHandle prefab, CheatItem& cheat, CheatDialog& owner)
{
    const auto row = AddRow<CheatDialogCheckbox>(prefab, owner);
    if (!row) {
        return nullptr;
    }
    row->InitPinned(&cheat, owner);
    row->Owner().FindInChildren<Engine::Label>()->SetText(cheat.PrettyName());
    // Set quietly and before the handler is added, because showing a cheat that is on would
    // otherwise switch it off.
    row->toggleObject->SetOnQuietly(cheat.GetCurrentState());
    row->toggleObject->ValueChanged.Add(row.Get(), [&cheat](bool) { UpdateCheatState(cheat); });
    return row->Owner();
}

} // namespace Tessarine::Cheats
