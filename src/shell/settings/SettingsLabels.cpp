/*
 * Fills two labels of the settings screen. The player's id is written at the start and again when
 * the social network reports loaded data or a changed login, while the build text is set just
 * once, from two text assets.
 */
#include "shell/settings/SettingsLabels.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "engine/assets/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/util/Text.h"
#include "profile/save/GamePersistableManager.h"
#include "profile/save/ID.h"
#include "social/SocialFactory.h"

namespace Tessarine {

void UILabelPlayerID::OnFirstRun()
{
    SocialFactory::Facebook().OnSocialNetworkDataLoaded.Add(this, [this](SocialNetwork) { Refresh(); });
    // Refresh reads the id anew when it runs, so the label gets the id of that moment and not one
    // captured with the event.
    SocialFactory::Facebook().OnSocialNetworkLoginChanged.Add(
        this, [this](auto, auto) { CallAfter(0, [this] { Refresh(); }); });
    Refresh();
}

void UILabelPlayerID::Refresh()
{
    if (const auto label = Owner().Find<Engine::Label>()) {
        label->SetText(Engine::Text::Format("ID {0}", Persistence::GamePersistableManager::PlayerID().StringValue()));
    }
}

void UILabelBuildNumber::OnFirstRun()
{
    const auto* number = Engine::Resources::Load<Engine::TextAsset>("BuildNumber");
    const auto* timestamp = Engine::Resources::Load<Engine::TextAsset>("BuildTimestamp");
    const auto label = Owner().Find<Engine::Label>();
    // All three are needed; if an asset or the label is missing, the text stays as it was.
    if (number && timestamp && label) {
        const Replacements values{{ILocalizer::VERSION, number->text}, {ILocalizer::TIMESTAMP, timestamp->text}};
        App::Localizer().UpdateTextWithLocalizedString(*label, "BuildStringWithTimeStamp", values);
    }
}

} // namespace Tessarine
