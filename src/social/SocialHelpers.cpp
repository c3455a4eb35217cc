#include "social/SocialHelpers.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "features/charms/CharmWidget.h"
#include "social/SocialFactory.h"

namespace Tessarine {

using ObjectHandle = Engine::Handle<Engine::SceneObject>;

std::string OwnUid()
{
    const std::optional<SocialProfile> self = SocialFactory::Facebook().GetProfile();
    return self ? self->uid : "";
}

std::string FirstNameOf(const ISocial::UserId& uid)
{
    const std::optional<SocialProfile> profile = SocialFactory::Facebook().GetProfile(uid);
    return profile ? profile->firstName : Localized("UnknownUserName");
}

bool GrantsFriends(const std::optional<ISocial::Permissions>& granted)
{
    return granted && std::ranges::count(*granted, FRIENDS_PERMISSION) > 0;
}

void LogInIfPossible()
{
    if (SocialFactory::CanAttemptSocialNetworkLogin()) {
        SocialFactory::Facebook().Login();
    }
}

void ReportUIBehavior(std::string source, std::string subtype, std::string subtype2, std::string eventType)
{
    App::EventManager().SendEvent(
        Events::UIBehavior{std::move(source), std::move(subtype), std::move(subtype2), std::move(eventType)});
}

void Discard(ObjectHandle object)
{
    if (object) {
        object->SetActive(false);
        Destroy(object);
    }
}

void DiscardChildren(const Engine::SceneObject& parent)
{
    std::ranges::for_each(parent.Children(), Discard);
}

void ShowCharms(const std::vector<std::string>& keys, ObjectHandle charmPrefab, ObjectHandle container,
                std::uint32_t audioAux)
{
    for (const std::string& key : keys) {
        const auto widget = Instantiate(charmPrefab, container)->Find<CharmWidget>();
        widget->SetCharmAudioAux(audioAux);
        widget->SetCharm(key);
    }
}

} // namespace Tessarine
