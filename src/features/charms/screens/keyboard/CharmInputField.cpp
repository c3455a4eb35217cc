/*
 * Keeps the row as two parallel lists, the slot objects on screen and their descriptions, in which
 * null stands for a blank. Tapped charms, blanks and preset rows all pass through AddCharm, which
 * enforces the limit. Removal passes through OnBackspaceClicked, so the two lists keep the same
 * length and order.
 */
#include "features/charms/screens/keyboard/CharmInputField.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "audio/AudioRTPCList.h"
#include "features/charms/CharmList.h"
#include "features/charms/CharmWidget.h"

namespace Tessarine {

void CharmInputField::Describe(Engine::Fields<CharmInputField>& fields)
{
    fields.Add("maxCharmsDisplayed", &CharmInputField::maxCharmsDisplayed);
    fields.Add("displayGrid", &CharmInputField::displayGrid);
    fields.Add("charmPrefab", &CharmInputField::charmPrefab);
    fields.Method("OnBackspaceClicked", &CharmInputField::OnBackspaceClicked);
    fields.Method("OnSpaceClicked", &CharmInputField::OnSpaceClicked);
}

void CharmInputField::OnFirstRun()
{
    App::EventManager().RegisterListenerForEvent<Events::CharmClicked>(this, &CharmInputField::OnCharmClicked);
}

void CharmInputField::OnCharmClicked(const Events::CharmClicked& event)
{
    // AddCharm returns without adding when the row is full, and back() would then greet an older
    // charm, or read an empty list if the limit is 0.
    if (charmCount() < maxCharmsDisplayed) {
        AddCharm(event.description, true);
        displayedCharms.back()->FindInChildren<CharmWidget>()->Greet();
    }
}

void CharmInputField::AddCharm(const CharmDescription* charm, bool playSound)
{
    if (charmCount() >= maxCharmsDisplayed) {
        return;
    }
    const auto slot = Instantiate(charmPrefab, displayGrid);
    const auto widget = slot->FindInChildren<CharmWidget>();
    if (charm) {
        widget->SetCharm(charm);
    } else {
        widget->SetCharm(std::string(CharmDescription::SPACE_ID));
    }
    displayedCharms.push_back(slot);
    displayedCharmDescriptions.push_back(charm);

    // A row in an inactive hierarchy still takes the charm, but without sound.
    if (playSound && Owner().IsActiveInHierarchy()) {
        widget->PlaySoundEvent(CharmSelectedAudioEvent);
        widget->SetCharmAudioAux(Kestro::Audio::AudioCharmsAuxSends::CHARMS_AUX_KEYBOARDSELECT);
        widget->SendCharmToAudioAux(true);
    }
}

void CharmInputField::OnBackspaceClicked()
{
    if (charmCount() > 0) {
        Destroy(displayedCharms.back());
        displayedCharms.pop_back();
        displayedCharmDescriptions.pop_back();
    }
}

void CharmInputField::Clear()
{
    while (charmCount() > 0) {
        OnBackspaceClicked();
    }
}

// Appends to what is there already; call Clear first to replace it. Charms past the limit are
// dropped: with a limit of 6 and 4 in the row, a list of 3 adds only its first 2.
void CharmInputField::SetDisplayedCharms(const Charms& charms)
{
    for (const CharmDescription* charm : charms) {
        AddCharm(charm, false);
    }
}

void CharmInputField::SetDisplayedCharms(const std::vector<std::string>& charmKeys)
{
    for (const std::string& key : charmKeys) {
        AddCharm(CharmList::GetCharmDescription(key), true);
    }
}

} // namespace Tessarine
