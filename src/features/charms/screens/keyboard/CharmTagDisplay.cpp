/*
 * Shows a player's charm tag from the social data and lets the keyboard write a new one. UpdateTag
 * rebuilds the whole row when a player is set and at each CharmTagUpdated event. Both the row and
 * the keyboard's starting charms come from ShownTag, so they agree. Accepted keys go to RecordTag,
 * which stores them and sends an event about their use.
 */
#include "features/charms/screens/keyboard/CharmTagDisplay.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "audio/AudioRTPCList.h"
#include "features/charms/CharmWidget.h"
#include "features/charms/screens/keyboard/CharmInputField.h"
#include "features/charms/screens/keyboard/CharmKeyboard.h"
#include "social/SocialTrackedData.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

namespace {

/// As many as the keyboard takes. A friend's tag comes from the server, and could be of any length.
constexpr size_t LONGEST_TAG = 6;

void RecordTag(const CharmKeyboard::CharmKeys& keys)
{
    using Used = Events::PlayerUsedCharms;
    SocialTrackedData::Instance().RecordNewCharmTag(keys);
    // Accepting an empty row is how a tag is cleared, so it is reported under its own subtype.
    const Used::SubType subType = keys.empty() ? Used::SubType::ClearTag : Used::SubType::Normal;
    App::EventManager().SendEvent(Used{Used::Type::SetTag, subType, keys, ""});
}

} // namespace

void CharmTagDisplay::Describe(Engine::Fields<CharmTagDisplay>& fields)
{
    fields.Add("charmGrid", &CharmTagDisplay::charmGrid);
    fields.Add("charmPrefab", &CharmTagDisplay::charmPrefab);
    fields.Add("keyboardPrefab", &CharmTagDisplay::keyboardPrefab);
    fields.Add("editText", &CharmTagDisplay::editText);
    fields.Method("OnClick", &CharmTagDisplay::OnClick);
}

void CharmTagDisplay::OnFirstRun()
{
    App::EventManager().RegisterListenerForEvent<Events::CharmTagUpdated>(this, [this](const auto&) { UpdateTag(); });
}

void CharmTagDisplay::SetPlayerID(std::optional<std::string> id, bool isLocal)
{
    playerID = std::move(id);
    isLocalPlayer = isLocal;
    UpdateTag();
}

std::vector<std::string> CharmTagDisplay::ShownTag() const
{
    auto tag = SocialTrackedData::Instance().GetCharmTag(playerID).value_or(std::vector<std::string>());
    // The minimum makes this a cut only: 9 keys become 6, and 4 stay 4, where a plain resize would
    // pad them with empty keys. A player without a tag gives an empty list.
    tag.resize(std::min(tag.size(), LONGEST_TAG));
    return tag;
}

void CharmTagDisplay::UpdateTag()
{
    for (const ObjectHandle& object : std::exchange(tagObjects, {})) {
        Destroy(object);
    }
    const std::vector<std::string> tag = ShownTag();
    UIUtils::SafeSetActive(editText, tag.empty());
    charmGrid->SetActive(!tag.empty());

    for (const std::string& key : tag) {
        tagObjects.push_back(Instantiate(charmPrefab, charmGrid));
        const auto widget = tagObjects.back()->Find<CharmWidget>();
        widget->SetCharmAudioAux(Kestro::Audio::AudioCharmsAuxSends::CHARMS_AUX_PROFILE);
        widget->SetCharm(key);
    }
}

void CharmTagDisplay::OnClick()
{
    // While the handle still holds a keyboard, further taps open no second one.
    if (keyboard) {
        return;
    }
    keyboard = DialogManager::Instance()->ShowDialog(keyboardPrefab);
    const auto writer = keyboard->Find<CharmKeyboard>();
    // No cancel callback is set; the keyboard's Finish skips an empty one, so cancelling leaves
    // the tag as it was.
    writer->SetKeyboardClosedCallback(RecordTag);
    writer->inputField->SetDisplayedCharms(ShownTag());
}

} // namespace Tessarine
