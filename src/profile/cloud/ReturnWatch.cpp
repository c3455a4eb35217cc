#include "profile/cloud/ReturnWatch.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "engine/input/Input.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/player/InventoryData.h"
#include "profile/save/GamePersistableManager.h"
#include "ui/NetworkConnectionTester.h"

namespace Tessarine::Persistence {

namespace {

constexpr double ABSENCE_SECONDS = 60;

} // namespace

void ReturnWatch::OnUpdate()
{
    if (!IsHandOnPointer()) {
        return;
    }
    const Engine::DateTime now = Engine::Clock::UtcNow();
    const bool wasAway = (now - lastSeen).TotalSeconds() >= ABSENCE_SECONDS;
    // Leaving a level saves anyway.
    const bool mustAsk = wasAway && !App::GameState().IsConnected();
    // A machine that has just woken up may need a moment to find its network. Until then, the player is not back.
    if (mustAsk && !NetworkConnectionTester::IsConnectedToInternet(false, false)) {
        return;
    }
    lastSeen = now;
    if (mustAsk) {
        // If no answer comes, the timed saves go on asking.
        GamePersistableManager::GetPersistable<Meta::InventoryData>()->MarkDirty();
        VarnokStorage::Instance().DoNetworkSavesImmediately(true);
    }
}

bool ReturnWatch::IsHandOnPointer()
{
    const Engine::Input& input = Engine::Input::Instance();
    const Engine::Vec2 position = input.PointerPosition();
    return std::exchange(lastPointerPosition, position) != position || input.TouchOnScreen();
}

} // namespace Tessarine::Persistence
