#include "social/SocialFactory.h"

#include "engine/scene/Lasting.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "social/SocialFacebookManager.h"
#include "tutorial/FUEHelper.h"
#include "ui/NetworkConnectionTester.h"

namespace Tessarine {
namespace {

/// Serves the networks that have no manager of their own.
class NullSocialManager : public Engine::Component, public ISocial {};

std::map<SocialNetwork, Engine::Handle<Engine::Component>>& SocialNetworks()
{
    static std::map<SocialNetwork, Engine::Handle<Engine::Component>> managers;
    return managers;
}

template <class Manager>
ISocial* LastingManager(SocialNetwork network)
{
    Engine::Handle<Engine::Component>& manager = SocialNetworks()[network];
    if (!manager) {
        manager = Engine::CreateLasting<Manager>(Engine::EnumName(network));
    }
    return static_cast<Manager*>(manager.Get());
}

const IUnlockableItem* SocialFeatureUnlock()
{
    return ConstellationUnlockables::SocialFeatureUnlock();
}

} // namespace

ISocial* SocialFactory::GetSocialNetworkManager(SocialNetwork network)
{
    switch (network) {
    case SocialNetwork::Facebook:
        return LastingManager<SocialFacebookManager>(network);
    case SocialNetwork::GoogleGameService:
        return LastingManager<NullSocialManager>(network);
    case SocialNetwork::Null:
    case SocialNetwork::AppleGameCenter:
        return LastingManager<NullSocialManager>(SocialNetwork::Null);
    default:
        return nullptr;
    }
}

bool SocialFactory::DestroySocialNetworkManager(SocialNetwork network)
{
    const Engine::Handle<Engine::Component> manager = std::exchange(SocialNetworks()[network], {});
    if (manager) {
        Destroy(manager->Owner());
    }
    return static_cast<bool>(manager);
}

bool SocialFactory::SocialFeaturesEnabled()
{
    return Inventory().IsUnlocked(SocialFeatureUnlock());
}

void SocialFactory::SetSocialFeaturesEnabled(bool enabled)
{
    Meta::IPlayerInventory& inventory = Inventory();
    if (enabled == SocialFeaturesEnabled()) {
        return;
    }
    if (enabled) {
        inventory.Unlock(SocialFeatureUnlock());
    } else {
        inventory.Lock(SocialFeatureUnlock());
    }
}

bool SocialFactory::CanAttemptSocialNetworkLogin(bool doQualityOfServiceTest)
{
    return NetworkConnectionTester::IsConnectedToInternet(doQualityOfServiceTest, !FUEHelper::IsTutorialShowing());
}

} // namespace Tessarine
