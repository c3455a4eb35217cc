/*
 * Fills two labels on their objects' first run: one with the player's ID, the other with the build
 * number and its timestamp. Both look for a Label on their own object and do nothing without one.
 * The ID is formatted in place, while the build text goes through the localizer.
 */
#include "app/ui/settings/SettingsLabels.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "engine/assets/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/util/Text.h"
#include "profile/save/GamePersistableManager.h"
#include "profile/save/ID.h"

namespace Tessarine {

void UILabelPlayerID::OnFirstRun()
{
    // TODO(social): Refresh on the Facebook manager's OnSocialNetworkDataLoaded.
    Refresh();
}

void UILabelPlayerID::Refresh()
{
    // Reads the ID anew at each call, so calling Refresh again is enough to show a changed one.
    if (const auto label = Owner().Find<Engine::Label>()) {
        label->SetText(Engine::Text::Format("ID {0}", GamePersistableManager::PlayerID().StringValue()));
    }
}

void UILabelBuildNumber::OnFirstRun()
{
    const auto* number = Engine::Resources::Load<Engine::TextAsset>("BuildNumber");
    const auto* timestamp = Engine::Resources::Load<Engine::TextAsset>("BuildTimestamp");
    const auto label = Owner().Find<Engine::Label>();
    // Both assets are needed, since the localized string takes both values. If either is absent,
    // the label keeps the text it had.
    if (number && timestamp && label) {
        const Replacements values{{ILocalizer::VERSION, number->text}, {ILocalizer::TIMESTAMP, timestamp->text}};
        App::Localizer().UpdateTextWithLocalizedString(*label, "BuildStringWithTimeStamp", values);
    }
}

} // namespace Tessarine
